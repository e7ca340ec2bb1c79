/*
 * Checks how failures are sorted and worded, and how `fetchTransport` reads replies. The first two
 * tests need no network; the last one runs against a small server of its own, which it closes at
 * the end.
 */
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test } from "vitest";
import { fetchTransport, kindOf, TransportFailure } from "./http.ts";

// The first two rows share an exception and differ only in their text: "connect" in it means that
// no connection came about.
test.each([
  ["SocketTimeoutException", "failed to connect to api.example/10.0.0.1 (port 443) after 30000ms", "connectTimeout"],
  ["SocketTimeoutException", "timeout", "timeout"],
  ["SSLHandshakeException", "Trust anchor for certification path not found.", "certificate"],
  ["UnknownHostException", 'Unable to resolve host "api.example"', "offline"],
  ["ConnectException", "Failed to connect to api.example/10.0.0.1:443", "offline"],
  ["SSLException", "Connection reset by peer", "socket"],
  ["IllegalArgumentException", "Expected URL scheme", "other"],
])("on the phone, %s (%s) is a failure of the kind %s", (code, message, kind) => {
  expect(kindOf(code, message)).toBe(kind);
});

test("a failure, which is reported, says where a call went but not whom it was about", () => {
  const url = "https://api.example/v1/link/1234-1234567890/unlink?msisdn=8801712345678";
  const { message } = new TransportFailure("timeout", { method: "PUT", url, headers: {}, connectTimeoutMs: 1, receiveTimeoutMs: 1 });
  // The query goes with everything from the "?" on, and the long number in the path becomes "…",
  // while "v1" stays. With no reason given, the kind ends the message.
  expect(message).toBe("PUT https://api.example/v1/link/…/unlink: timeout");
});

test("a file comes as its bytes from where it was redirected to; what isn't a file stays readable", async () => {
  const server = createServer(({ url }, reply) => {
    if (url === "/old") reply.writeHead(302, { location: "/receipt" }).end();
    else if (url === "/receipt") reply.writeHead(200, { "content-type": "application/pdf" }).end(Buffer.from([0x25, 0xff, 0]));
    else reply.writeHead(200, { "content-type": "application/json" }).end('{"message":"Not yet"}');
  }).listen(0);
  // Port 0 lets the system pick a free port, which is read back here.
  const host = `http://localhost:${(server.address() as AddressInfo).port}`;
  const get = (path: string) =>
    fetchTransport({ method: "GET", url: host + path, headers: {}, connectTimeoutMs: 1000, receiveTimeoutMs: 1000, wantsBytes: true });
  // The byte 0xff never occurs in UTF-8, so a body read as text would not come back the same.
  expect(await get("/old")).toMatchObject({ url: `${host}/receipt`, body: new Uint8Array([0x25, 0xff, 0]) });
  // Status 200 and `wantsBytes` aren't enough: the JSON content type keeps this body a string.
  expect(await get("/none")).toMatchObject({ body: '{"message":"Not yet"}' });
  server.close();
});
