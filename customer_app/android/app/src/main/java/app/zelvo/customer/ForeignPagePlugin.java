package app.zelvo.customer;

import android.annotation.SuppressLint;
import android.graphics.Bitmap;
import android.os.Environment;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.CookieManager;
import android.webkit.GeolocationPermissions;
import android.webkit.JavascriptInterface;
import android.webkit.JsPromptResult;
import android.webkit.JsResult;
import android.webkit.PermissionRequest;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebSettings;
import android.webkit.WebStorage;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import com.getcapacitor.BridgeWebChromeClient;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.util.HashMap;
import java.util.Map;
import org.json.JSONException;

/**
 * Shows web pages of others in web views of their own, over the app's. Unlike the app's own page they have
 * no bridge to the phone. They lie in the activity's window, so the back key still reaches the app.
 */
@CapacitorPlugin(name = "ForeignPage")
public class ForeignPagePlugin extends Plugin {

    private final Map<String, WebView> pages = new HashMap<>();
    private Chrome chrome;

    @Override
    public void load() {
        // Asks the activity for results, which must be arranged before it starts.
        chrome = new Chrome();
    }

    @PluginMethod
    @SuppressLint("SetJavaScriptEnabled")
    public void open(PluginCall call) {
        onPage(call, (id, none) -> {
            WebView page = new WebView(getActivity());
            page.setTag(id);
            page.setVisibility(View.INVISIBLE);
            WebSettings settings = page.getSettings();
            settings.setJavaScriptEnabled(true);
            settings.setDomStorageEnabled(true);
            settings.setAllowFileAccess(false);
            settings.setBuiltInZoomControls(true);
            settings.setDisplayZoomControls(false);
            JSArray channels = call.getArray("channels", new JSArray());
            for (Object name : channels.toList()) page.addJavascriptInterface(new Channel(id, (String) name), (String) name);
            page.setWebChromeClient(chrome);
            page.setWebViewClient(new Client());
            ((ViewGroup) getBridge().getWebView().getParent()).addView(page, new ViewGroup.LayoutParams(0, 0));
            pages.put(id, page);
            page.loadUrl(call.getString("address"));
        });
    }

    /** Puts a page over a box of the app's own page, given in CSS pixels. */
    @PluginMethod
    public void place(PluginCall call) {
        onPage(call, (id, page) -> {
            if (page == null) return;
            View app = getBridge().getWebView();
            float density = getActivity().getResources().getDisplayMetrics().density;
            ViewGroup.LayoutParams size = page.getLayoutParams();
            size.width = Math.round(call.getFloat("width", 0f) * density);
            size.height = Math.round(call.getFloat("height", 0f) * density);
            page.setLayoutParams(size);
            page.setX(app.getX() + call.getFloat("x", 0f) * density);
            page.setY(app.getY() + call.getFloat("y", 0f) * density);
            page.setVisibility(call.getBoolean("visible", true) ? View.VISIBLE : View.INVISIBLE);
        });
    }

    @PluginMethod
    public void navigate(PluginCall call) {
        onPage(call, (id, page) -> {
            if (page != null) page.loadUrl(call.getString("address"));
        });
    }

    @PluginMethod
    public void runScript(PluginCall call) {
        onPage(call, (id, page) -> {
            if (page != null) page.evaluateJavascript(call.getString("code"), null);
        });
    }

    @PluginMethod
    public void goBack(PluginCall call) {
        getActivity().runOnUiThread(() -> {
            WebView page = pages.get(call.getString("id"));
            boolean goes = page != null && page.canGoBack();
            if (goes) page.goBack();
            call.resolve(new JSObject().put("went", goes));
        });
    }

    @PluginMethod
    public void close(PluginCall call) {
        onPage(call, (id, page) -> {
            if (page != null) remove(page);
            pages.remove(id);
        });
    }

    /**
     * The next customer on this phone must not meet the chats, bank sessions and pictures of the one before. The web
     * views share one store: the app's own page keeps nothing there but pictures that it can load again.
     */
    @PluginMethod
    public void forgetVisits(PluginCall call) {
        getActivity().runOnUiThread(() -> {
            WebStorage.getInstance().deleteAllData();
            forgetPictures();
            CookieManager cookies = CookieManager.getInstance();
            cookies.removeAllCookies((hadSome) -> {
                cookies.flush();
                call.resolve();
            });
        });
    }

    private void forgetPictures() {
        // All web views share one cache. The app's own page has shown ID cards.
        getBridge().getWebView().clearCache(true);
        // What was shared last, and photos that were taken inside pages.
        File[] folders = { getContext().getCacheDir(), getContext().getExternalFilesDir(Environment.DIRECTORY_PICTURES) };
        for (File folder : folders) {
            File[] pictures = folder == null ? null : folder.listFiles(File::isFile);
            if (pictures == null) continue;
            for (File picture : pictures) picture.delete();
        }
    }

    @Override
    protected void handleOnDestroy() {
        for (WebView page : pages.values()) remove(page);
        pages.clear();
    }

    private void remove(WebView page) {
        ((ViewGroup) page.getParent()).removeView(page);
        page.destroy();
    }

    private interface Work {
        void run(String id, WebView page) throws JSONException;
    }

    private void onPage(PluginCall call, Work work) {
        getActivity().runOnUiThread(() -> {
            String id = call.getString("id");
            try {
                work.run(id, pages.get(id));
                call.resolve();
            } catch (JSONException error) {
                call.reject(error.getMessage());
            }
        });
    }

    private void tell(View page, String event, JSObject details) {
        notifyListeners("page", details.put("id", page.getTag()).put("event", event));
    }

    private class Chrome extends BridgeWebChromeClient {

        Chrome() {
            super(getBridge());
        }

        @Override
        public void onProgressChanged(WebView page, int percent) {
            tell(page, "progress", new JSObject().put("percent", percent));
        }

        // Android's own dialogs name the page that asks. The bridge's would look like the app's.

        @Override
        public boolean onJsAlert(WebView page, String address, String message, JsResult result) {
            return false;
        }

        @Override
        public boolean onJsConfirm(WebView page, String address, String message, JsResult result) {
            return false;
        }

        @Override
        public boolean onJsPrompt(WebView page, String address, String message, String preset, JsPromptResult result) {
            return false;
        }

        // What the customer allows the app is not allowed to every page that it shows: the bridge's client would grant it.
        @Override
        public void onPermissionRequest(PermissionRequest request) {
            request.deny();
        }

        @Override
        public void onGeolocationPermissionsShowPrompt(String origin, GeolocationPermissions.Callback callback) {
            callback.invoke(origin, false, false);
        }
    }

    private class Client extends WebViewClient {

        private boolean isTapped = false;

        @Override
        public boolean shouldOverrideUrlLoading(WebView page, WebResourceRequest request) {
            if (!request.isForMainFrame()) return false;
            // Where a tapped link redirects, Android knows of no tap: the app has sent the page to it.
            isTapped = request.hasGesture() || (isTapped && request.isRedirect());
            // The app decides, and sends the page there itself.
            tell(page, "asked", new JSObject().put("address", request.getUrl().toString()).put("isTapped", isTapped));
            return true;
        }

        @Override
        public void onPageStarted(WebView page, String address, Bitmap icon) {
            tell(page, "started", new JSObject().put("address", address));
        }

        @Override
        public void doUpdateVisitedHistory(WebView page, String address, boolean isReload) {
            tell(page, "address", new JSObject().put("address", address));
        }

        @Override
        public void onPageFinished(WebView page, String address) {
            tell(page, "finished", new JSObject().put("address", address));
        }

        @Override
        public void onReceivedError(WebView page, WebResourceRequest request, WebResourceError error) {
            if (request.isForMainFrame()) tell(page, "failed", new JSObject());
        }
    }

    /** What a page finds under the channel's name. */
    private class Channel {

        private final String id;
        private final String name;

        Channel(String id, String name) {
            this.id = id;
            this.name = name;
        }

        @JavascriptInterface
        public void postMessage(String text) {
            getActivity().runOnUiThread(() -> {
                WebView page = pages.get(id);
                if (page != null) tell(page, "message", new JSObject().put("channel", name).put("text", text));
            });
        }
    }
}
