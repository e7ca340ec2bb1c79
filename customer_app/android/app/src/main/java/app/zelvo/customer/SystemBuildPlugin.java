package app.zelvo.customer;

import android.os.Build;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Which build of Android the phone has: the device plugin knows only its version. Called by toolkit/device.ts. */
@CapacitorPlugin(name = "SystemBuild")
public class SystemBuildPlugin extends Plugin {

    @PluginMethod
    public void get(PluginCall call) {
        call.resolve(new JSObject().put("id", Build.ID).put("codeName", Build.VERSION.CODENAME));
    }
}
