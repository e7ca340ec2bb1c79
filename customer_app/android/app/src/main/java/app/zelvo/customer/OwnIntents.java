package app.zelvo.customer;

import android.content.Context;
import android.content.Intent;
import android.content.SharedPreferences;
import android.net.Uri;
import java.util.UUID;

/** Tells the intents of the app's own notifications from those that any other app can send. */
final class OwnIntents {

    static final String SEAL = "app.seal";

    private OwnIntents() {}

    /** What such an intent carries is believed when it comes back. */
    static Intent seal(Context context, Intent intent) {
        return intent.putExtra(SEAL, secret(context));
    }

    /** The intent as it is when the app has sealed it. Of any other no more than the address that a link leads to. */
    static Intent opened(Context context, Intent intent) {
        if (secret(context).equals(sealOf(intent))) {
            Intent own = new Intent(intent);
            own.removeExtra(SEAL);
            return own;
        }
        Intent bare = new Intent(intent.getAction());
        if (isLink(context, intent.getData())) bare.setData(intent.getData());
        return bare;
    }

    private static boolean isLink(Context context, Uri address) {
        if (address == null) return false;
        if ("zxing".equals(address.getScheme())) return true;
        return "https".equals(address.getScheme()) && context.getString(R.string.link_host).equalsIgnoreCase(address.getHost());
    }

    private static String sealOf(Intent intent) {
        try {
            return intent.getStringExtra(SEAL);
        } catch (RuntimeException unreadable) {
            // Another app can put in what can't be unpacked here.
            return null;
        }
    }

    /** A notification may be tapped days after it was shown: the secret stays for the life of the installation. */
    private static synchronized String secret(Context context) {
        SharedPreferences store = context.getSharedPreferences("own_intents", Context.MODE_PRIVATE);
        String secret = store.getString(SEAL, null);
        if (secret == null) {
            secret = UUID.randomUUID().toString();
            store.edit().putString(SEAL, secret).commit();
        }
        return secret;
    }
}
