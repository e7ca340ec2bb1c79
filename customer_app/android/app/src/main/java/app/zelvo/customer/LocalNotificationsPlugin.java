package app.zelvo.customer;

import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.PendingIntent;
import android.content.Context;
import android.content.Intent;
import android.graphics.Bitmap;
import android.graphics.BitmapFactory;
import android.media.AudioAttributes;
import android.media.RingtoneManager;
import android.os.Build;
import android.util.Base64;
import androidx.core.app.NotificationCompat;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Notifications of the app's own, with a big picture. Called by toolkit/local_notifications.ts. */
@CapacitorPlugin(name = "LocalNotifications")
public class LocalNotificationsPlugin extends Plugin {

    private static final String PAYLOAD = "app.notification.payload";

    @PluginMethod
    public void createChannel(PluginCall call) {
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.O) {
            NotificationChannel channel = new NotificationChannel(
                call.getString("id"),
                call.getString("name"),
                NotificationManager.IMPORTANCE_MAX
            );
            channel.setDescription(call.getString("description"));
            channel.enableVibration(true);
            channel.enableLights(false);
            channel.setShowBadge(true);
            channel.setSound(
                RingtoneManager.getDefaultUri(RingtoneManager.TYPE_NOTIFICATION),
                new AudioAttributes.Builder().setUsage(AudioAttributes.USAGE_NOTIFICATION).build()
            );
            manager().createNotificationChannel(channel);
        }
        call.resolve();
    }

    @PluginMethod
    public void show(PluginCall call) {
        Intent tap = new Intent(getContext(), MainActivity.class)
            .addFlags(Intent.FLAG_ACTIVITY_SINGLE_TOP | Intent.FLAG_ACTIVITY_CLEAR_TOP)
            .putExtra(PAYLOAD, call.getString("payload"));
        OwnIntents.seal(getContext(), tap);
        int id = call.getInt("id", 0);
        NotificationCompat.Builder notification = new NotificationCompat.Builder(getContext(), call.getString("channel"))
            .setSmallIcon(R.drawable.ic_notification_new)
            .setContentTitle(call.getString("title"))
            .setContentText(call.getString("body"))
            .setTicker(call.getString("ticker"))
            .setPriority(NotificationCompat.PRIORITY_HIGH)
            .setDefaults(Notification.DEFAULT_ALL)
            .setAutoCancel(true)
            .setContentIntent(
                PendingIntent.getActivity(getContext(), id, tap, PendingIntent.FLAG_UPDATE_CURRENT | PendingIntent.FLAG_IMMUTABLE)
            );
        Bitmap picture = picture(call.getString("picture"));
        if (picture != null) notification.setStyle(new NotificationCompat.BigPictureStyle().bigPicture(picture));
        manager().notify(id, notification.build());
        call.resolve();
    }

    @PluginMethod
    public void removeAll(PluginCall call) {
        manager().cancelAll();
        call.resolve();
    }

    /** Also called with the intent that started the app; the tap waits until somebody listens. */
    @Override
    protected void handleOnNewIntent(Intent intent) {
        super.handleOnNewIntent(intent);
        String payload = intent.getStringExtra(PAYLOAD);
        if (payload == null) return;
        notifyListeners("tapped", new JSObject().put("payload", payload), true);
    }

    /** Null when there is none, or when the file is no picture. */
    private static Bitmap picture(String base64) {
        if (base64 == null) return null;
        try {
            byte[] file = Base64.decode(base64, Base64.DEFAULT);
            return BitmapFactory.decodeByteArray(file, 0, file.length);
        } catch (IllegalArgumentException noBase64) {
            return null;
        }
    }

    private NotificationManager manager() {
        return (NotificationManager) getContext().getSystemService(Context.NOTIFICATION_SERVICE);
    }
}
