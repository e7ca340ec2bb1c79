package app.zelvo.customer;

import android.Manifest;
import android.app.DownloadManager;
import android.content.ActivityNotFoundException;
import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.database.Cursor;
import android.net.Uri;
import android.os.Build;
import android.os.Environment;
import android.os.Handler;
import android.os.Looper;
import androidx.core.content.ContextCompat;
import com.getcapacitor.JSObject;
import com.getcapacitor.PermissionState;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import com.getcapacitor.annotation.PermissionCallback;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;

/** Saves files among the phone's downloads, and opens them with whatever app reads them. */
@CapacitorPlugin(
    name = "Downloads",
    permissions = @Permission(alias = "storage", strings = Manifest.permission.WRITE_EXTERNAL_STORAGE)
)
public class DownloadsPlugin extends Plugin {

    /** Without a connection the system waits for one, however long that takes. */
    private static final long PATIENCE_MS = 60_000;

    private final Handler clock = new Handler(Looper.getMainLooper());
    private final Map<Long, PluginCall> waiting = new ConcurrentHashMap<>();

    private final BroadcastReceiver receiver = new BroadcastReceiver() {
        @Override
        public void onReceive(Context context, Intent intent) {
            settle(intent.getLongExtra(DownloadManager.EXTRA_DOWNLOAD_ID, -1));
        }
    };

    @Override
    public void load() {
        IntentFilter complete = new IntentFilter(DownloadManager.ACTION_DOWNLOAD_COMPLETE);
        // The system's download service is another app.
        ContextCompat.registerReceiver(getContext(), receiver, complete, ContextCompat.RECEIVER_EXPORTED);
    }

    @Override
    protected void handleOnDestroy() {
        clock.removeCallbacksAndMessages(null);
        getContext().unregisterReceiver(receiver);
    }

    /** Ends when the file is there. Rejects when it can't be had within a minute. */
    @PluginMethod
    public void save(PluginCall call) {
        // From Android 10 on everybody may add to the downloads.
        boolean isFree = Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q;
        if (isFree || getPermissionState("storage") == PermissionState.GRANTED) start(call);
        else requestPermissionForAlias("storage", call, "onStorageAnswer");
    }

    @PermissionCallback
    private void onStorageAnswer(PluginCall call) {
        if (getPermissionState("storage") == PermissionState.GRANTED) start(call);
        else call.reject("Storage is not allowed");
    }

    private void start(PluginCall call) {
        try {
            DownloadManager.Request request = new DownloadManager.Request(Uri.parse(call.getString("url")))
                .setDestinationInExternalPublicDir(Environment.DIRECTORY_DOWNLOADS, call.getString("name"))
                .setNotificationVisibility(DownloadManager.Request.VISIBILITY_VISIBLE_NOTIFY_COMPLETED);
            long id = manager().enqueue(request);
            waiting.put(id, call);
            clock.postDelayed(() -> giveUp(id), PATIENCE_MS);
            // It may have ended before anybody waited for it.
            settle(id);
        } catch (RuntimeException error) {
            call.reject("The download can't start");
        }
    }

    @PluginMethod
    public void open(PluginCall call) {
        long id = Long.parseLong(call.getString("id", "-1"));
        Uri file = manager().getUriForDownloadedFile(id);
        if (file == null) {
            call.reject("The file is gone");
            return;
        }
        Intent view = new Intent(Intent.ACTION_VIEW)
            .setDataAndType(file, manager().getMimeTypeForDownloadedFile(id))
            .addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION);
        try {
            getActivity().startActivity(view);
            call.resolve();
        } catch (ActivityNotFoundException error) {
            call.reject("No app opens this file");
        }
    }

    private void settle(long id) {
        try (Cursor found = manager().query(new DownloadManager.Query().setFilterById(id))) {
            if (!found.moveToFirst()) return;
            int status = found.getInt(found.getColumnIndexOrThrow(DownloadManager.COLUMN_STATUS));
            boolean hasFailed = status == DownloadManager.STATUS_FAILED;
            if (!hasFailed && status != DownloadManager.STATUS_SUCCESSFUL) return;
            PluginCall call = waiting.remove(id);
            if (call == null) return;
            if (hasFailed) call.reject("The download failed");
            else call.resolve(new JSObject().put("id", String.valueOf(id)));
        }
    }

    private void giveUp(long id) {
        PluginCall call = waiting.remove(id);
        if (call == null) return;
        manager().remove(id);
        call.reject("The download takes too long");
    }

    private DownloadManager manager() {
        return (DownloadManager) getContext().getSystemService(Context.DOWNLOAD_SERVICE);
    }
}
