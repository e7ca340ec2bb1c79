package app.zelvo.customer;

import android.content.Intent;
import android.net.Uri;
import androidx.annotation.NonNull;
import com.google.firebase.messaging.RemoteMessage;
import io.capawesome.capacitorjs.plugins.firebase.messaging.MessagingService;
import java.util.Map;

/** The messaging plugin drops a message's picture. This puts its address among the data; toolkit/push.ts takes it out. */
public class PictureMessagingService extends MessagingService {

    /** Of a message that the system shows by itself, all data come back with the tap, and the seal among them. */
    @Override
    public void handleIntent(Intent intent) {
        super.handleIntent(OwnIntents.seal(this, intent));
    }

    @Override
    public void onMessageReceived(@NonNull RemoteMessage message) {
        Map<String, String> data = message.getData();
        data.remove(OwnIntents.SEAL);
        RemoteMessage.Notification shown = message.getNotification();
        Uri picture = shown == null ? null : shown.getImageUrl();
        if (picture != null) data.put("notification.picture", picture.toString());
        super.onMessageReceived(message);
    }
}
