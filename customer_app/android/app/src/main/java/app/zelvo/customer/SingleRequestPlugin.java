package app.zelvo.customer;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.ByteArrayOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.nio.charset.StandardCharsets;
import java.util.Iterator;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/**
 * Sends a request once. Android's client sends a body again by itself when the connection breaks before the answer,
 * which pays twice; only one that is streamed can't be repeated.
 */
@CapacitorPlugin(name = "SingleRequest")
public class SingleRequestPlugin extends Plugin {

    private final ExecutorService threads = Executors.newCachedThreadPool();

    @Override
    protected void handleOnDestroy() {
        threads.shutdown();
    }

    @PluginMethod
    public void send(PluginCall call) {
        threads.execute(() -> {
            try {
                call.resolve(answerTo(call));
            } catch (Exception error) {
                call.reject(error.getMessage(), error.getClass().getSimpleName(), error);
            }
        });
    }

    private JSObject answerTo(PluginCall call) throws IOException {
        HttpURLConnection connection = (HttpURLConnection) new URL(call.getString("url")).openConnection();
        try {
            byte[] body = call.getString("data", "").getBytes(StandardCharsets.UTF_8);
            connection.setRequestMethod(call.getString("method", "POST"));
            connection.setConnectTimeout(call.getInt("connectTimeout", 60_000));
            connection.setReadTimeout(call.getInt("readTimeout", 60_000));
            connection.setInstanceFollowRedirects(false);
            JSObject headers = call.getObject("headers", new JSObject());
            for (Iterator<String> names = headers.keys(); names.hasNext();) {
                String name = names.next();
                connection.setRequestProperty(name, headers.getString(name));
            }
            connection.setDoOutput(true);
            connection.setFixedLengthStreamingMode(body.length);
            try (OutputStream out = connection.getOutputStream()) {
                out.write(body);
            }
            int status = connection.getResponseCode();
            InputStream answer = status < 400 ? connection.getInputStream() : connection.getErrorStream();
            return new JSObject().put("status", status).put("data", textOf(answer)).put("url", connection.getURL().toString());
        } finally {
            connection.disconnect();
        }
    }

    private static String textOf(InputStream stream) throws IOException {
        if (stream == null) return "";
        try (InputStream in = stream; ByteArrayOutputStream out = new ByteArrayOutputStream()) {
            byte[] piece = new byte[8192];
            for (int length = in.read(piece); length >= 0; length = in.read(piece)) out.write(piece, 0, length);
            return out.toString("UTF-8");
        }
    }
}
