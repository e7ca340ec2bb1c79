package app.zelvo.customer;

import android.net.Uri;
import androidx.annotation.NonNull;
import com.google.firebase.messaging.RemoteMessage;
import io.capawesome.capacitorjs.plugins.firebase.messaging.MessagingService;

/** The messaging plugin drops a message's picture. This puts its address among the data; toolkit/push.ts takes it out. */
public class PictureMessagingService extends MessagingService {

    @Override
    public void onMessageReceived(@NonNull RemoteMessage message) {
        RemoteMessage.Notification shown = message.getNotification();
        Uri picture = shown == null ? null : shown.getImageUrl();
        if (picture != null) message.getData().put("notification.picture", picture.toString());
        super.onMessageReceived(message);
    }
}
