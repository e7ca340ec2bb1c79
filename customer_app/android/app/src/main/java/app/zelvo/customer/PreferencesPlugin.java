package app.zelvo.customer;

import android.content.Context;
import android.content.SharedPreferences;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Plain values by key. A change is on the disk when its call ends, and one that the disk doesn't take is rejected. */
@CapacitorPlugin(name = "Preferences")
public class PreferencesPlugin extends Plugin {

    private SharedPreferences store;

    @Override
    public void load() {
        store = getContext().getSharedPreferences("preferences", Context.MODE_PRIVATE);
    }

    @PluginMethod
    public void get(PluginCall call) {
        call.resolve(new JSObject().put("value", store.getString(call.getString("key"), null)));
    }

    /** Without a value the key goes. */
    @PluginMethod
    public void set(PluginCall call) {
        String key = call.getString("key");
        String before = store.getString(key, null);
        if (end(call, store.edit().putString(key, call.getString("value")))) return;
        // Android still has the new value in memory.
        store.edit().putString(key, before).apply();
    }

    /** All but the keys that begin with `except`. */
    @PluginMethod
    public void clear(PluginCall call) {
        SharedPreferences.Editor rest = store.edit();
        for (String key : store.getAll().keySet()) if (!key.startsWith(call.getString("except"))) rest.remove(key);
        end(call, rest);
    }

    private static boolean end(PluginCall call, SharedPreferences.Editor change) {
        boolean isWritten = change.commit();
        if (isWritten) call.resolve();
        else call.reject("The storage is full");
        return isWritten;
    }
}
