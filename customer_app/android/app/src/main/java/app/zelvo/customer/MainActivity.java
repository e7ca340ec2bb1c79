package app.zelvo.customer;

import android.content.Intent;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        registerPlugin(DownloadsPlugin.class);
        registerPlugin(FacebookEventsPlugin.class);
        registerPlugin(ForeignPagePlugin.class);
        registerPlugin(LocalNotificationsPlugin.class);
        registerPlugin(SingleRequestPlugin.class);
        registerPlugin(SmsCodePlugin.class);
        // Android hands over the link or notification of the first start again: when it rebuilds the app that it had ended
        // behind the camera, say, and when the app is opened from the list of recent ones.
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromHistory) setIntent(new Intent());
        super.onCreate(savedInstanceState);
        // The screens keep their measures whatever the system's font size is. Without a web view there is no bridge.
        if (bridge != null) bridge.getWebView().getSettings().setTextZoom(100);
    }
}
