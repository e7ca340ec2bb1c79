package app.zelvo.customer;

import android.content.Intent;
import android.os.Build;
import android.os.Bundle;
import android.view.WindowManager;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        registerPlugin(DownloadsPlugin.class);
        registerPlugin(FacebookEventsPlugin.class);
        registerPlugin(ForeignPagePlugin.class);
        registerPlugin(LocalNotificationsPlugin.class);
        registerPlugin(PreferencesPlugin.class);
        registerPlugin(SingleRequestPlugin.class);
        registerPlugin(SmsCodePlugin.class);
        registerPlugin(SystemBuildPlugin.class);
        // Android hands over the link or notification of the first start again: when it rebuilds the app that it had ended
        // behind the camera, say, and when the app is opened from the list of recent ones.
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromHistory) setIntent(new Intent());
        super.onCreate(savedInstanceState);
        // The list of recent apps would show balances.
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) setRecentsScreenshotEnabled(false);
        // The screens keep their measures whatever the system's font size is. Without a web view there is no bridge.
        if (bridge != null) bridge.getWebView().getSettings().setTextZoom(100);
    }

    /** Also called with the intent of the start. */
    @Override
    protected void onNewIntent(Intent intent) {
        super.onNewIntent(OwnIntents.opened(this, intent));
    }

    // Older phones take the picture for the list of recent apps after the pause. Customers may take pictures themselves.

    @Override
    public void onPause() {
        if (Build.VERSION.SDK_INT < Build.VERSION_CODES.TIRAMISU) getWindow().addFlags(WindowManager.LayoutParams.FLAG_SECURE);
        super.onPause();
    }

    @Override
    public void onResume() {
        super.onResume();
        getWindow().clearFlags(WindowManager.LayoutParams.FLAG_SECURE);
    }
}
