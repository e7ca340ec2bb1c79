package app.zelvo.customer;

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
        super.onCreate(savedInstanceState);
        // The screens keep their measures whatever the system's font size is. Without a web view there is no bridge.
        if (bridge != null) bridge.getWebView().getSettings().setTextZoom(100);
    }
}
