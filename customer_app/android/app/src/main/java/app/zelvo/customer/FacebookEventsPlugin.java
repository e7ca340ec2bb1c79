package app.zelvo.customer;

import android.os.Bundle;
import com.facebook.FacebookSdk;
import com.facebook.appevents.AppEventsLogger;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Iterator;

/** App events with a value and a user; the ready plugins know neither. Called by toolkit/analytics.ts. */
@CapacitorPlugin(name = "FacebookEvents")
public class FacebookEventsPlugin extends Plugin {

    private AppEventsLogger logger;

    @PluginMethod
    @SuppressWarnings("deprecation")
    public void start(PluginCall call) {
        if (logger == null) {
            String appId = call.getString("appId", "");
            String clientToken = call.getString("clientToken", "");
            // The service's own kit would end the app.
            if (appId.isEmpty() || clientToken.isEmpty()) {
                call.reject("The app's id or its token is missing");
                return;
            }
            FacebookSdk.setApplicationId(appId);
            FacebookSdk.setClientToken(clientToken);
            FacebookSdk.sdkInitialize(getContext().getApplicationContext());
            logger = AppEventsLogger.newLogger(getContext().getApplicationContext());
        }
        AppEventsLogger.setUserID(call.getString("userId"));
        FacebookSdk.setAdvertiserIDCollectionEnabled(true);
        call.resolve();
    }

    @PluginMethod
    public void logEvent(PluginCall call) {
        if (logger == null) {
            call.reject("Not started");
            return;
        }
        Bundle parameters = bundle(call.getObject("parameters", new JSObject()));
        Double valueToSum = call.getDouble("valueToSum");
        if (valueToSum == null) logger.logEvent(call.getString("name"), parameters);
        else logger.logEvent(call.getString("name"), valueToSum, parameters);
        call.resolve();
    }

    @PluginMethod
    public void clearUserData(PluginCall call) {
        if (logger != null) AppEventsLogger.clearUserData();
        call.resolve();
    }

    private static Bundle bundle(JSObject values) {
        Bundle bundle = new Bundle();
        for (Iterator<String> keys = values.keys(); keys.hasNext(); ) {
            String key = keys.next();
            Object value = values.opt(key);
            if (value instanceof Integer) bundle.putInt(key, (Integer) value);
            else if (value instanceof Number) bundle.putDouble(key, ((Number) value).doubleValue());
            else bundle.putString(key, String.valueOf(value));
        }
        return bundle;
    }
}
