/*
 * Runs the live channel on a real port and talks to it in two ways. A STOMP client over SockJS
 * covers subscriptions, pushes, dictation and smart cards, while bare HTTP requests cover what is
 * accepted or refused before a conversation begins. Every test has its own server, state and
 * browser. The browser's cookie ties a connection to a session, so signing in has to come before
 * connecting.
 */
import { get } from "node:http";
import { Client } from "@stomp/stompjs";
import SockJS from "sockjs-client";
import { afterEach, beforeEach, expect, test } from "vitest";
import { openLiveChannel } from "./liveChannel";
import { type Browser, type Demo, startDemo } from "./testing";

let demo: Demo;
let browser: Browser;
let origin: string;

beforeEach(async () => {
  demo = await startDemo();
  browser = demo.openBrowser();
  openLiveChannel(demo.app.server, demo.state);
  // Port 0 lets the system pick a free port, so the origin is known only once the server listens.
  origin = await demo.app.listen({ host: "127.0.0.1", port: 0 });
});

afterEach(() => demo.app.close());

/** Listens to a topic and returns what the server says first: a message's body or a refusal. */
function firstFrom(topic: string, whenListening: (client: Client) => void = () => {}): Promise<string | undefined> {
  // The cookie is read when the function is called and sent with the web socket's handshake; a
  // later sign-in would not reach this connection.
  const options = { transports: "websocket", transportOptions: { websocket: { headers: { cookie: browser.cookie } } } };
  return new Promise<string | undefined>((resolve) => {
    // A delay of 0 turns reconnecting off; otherwise a refused client would keep coming back.
    const client = new Client({
      reconnectDelay: 0,
      webSocketFactory: () => new SockJS(`${origin}/stomp`, null, options),
      onConnect() {
        // The receipt shows that the server has dealt with the subscription. A push made before it
        // could be lost, so whenListening runs only now.
        client.watchForReceipt("listening", () => whenListening(client));
        client.subscribe(topic, ({ body }) => finish(body), { receipt: "listening" });
      },
      // A refusal is an ERROR frame with its reason in the "message" header, not in the body.
      onStompError: ({ headers }) => finish(headers.message),
    });
    // The client is shut down before the promise resolves, so a test goes on without an open
    // conversation.
    const finish = (answer: string | undefined) => client.deactivate().then(() => resolve(answer));
    client.activate();
  });
}

test("pushes reach the person they are for, and nobody else may listen", async () => {
  // Without a session the refusal already answers CONNECT, before any topic is named.
  expect(await firstFrom("/topic/users/1")).toBe("Nobody is signed in.");

  await browser.signIn("referrer");
  const push = () => demo.state.topics.push(1, { type: "stats" });
  expect(await firstFrom("/topic/users/1", push)).toBe('{"type":"stats"}');
  expect(await firstFrom("/topic/users/2")).toBe("This topic belongs to somebody else.");
});

const HANDSHAKE = {
  connection: "Upgrade",
  upgrade: "websocket",
  "sec-websocket-version": "13",
  "sec-websocket-key": "AAAAAAAAAAAAAAAAAAAAAA==",
};

/** 101 for a web socket that opens. */
function statusFor(path: string, headers: Record<string, string>): Promise<number | undefined> {
  return new Promise((resolve, reject) => {
    // Without a shared agent each request gets a connection of its own.
    const request = get(origin + path, { headers, agent: false });
    // Node reports a 101 as "upgrade" and any other status as "response". The opened socket
    // belongs to the caller from here on and has to be destroyed by hand.
    request.on("upgrade", ({ statusCode }, socket) => {
      socket.destroy();
      resolve(statusCode);
    });
    request.on("response", ({ statusCode }) => resolve(statusCode));
    request.on("error", reject);
  });
}

test("only the server's own pages, and programs, reach the channel", async () => {
  const { host, port } = new URL(origin);
  // Both ways in are tried with the same headers, as upgrades and ordinary requests reach the
  // server as different events.
  const answers = async (headers: Record<string, string>) => [
    await statusFor("/stomp/websocket", { ...HANDSHAKE, ...headers }),
    await statusFor("/stomp/info", headers),
  ];
  expect(await answers({})).toEqual([101, 200]);
  expect(await answers({ origin })).toEqual([101, 200]);
  expect(await answers({ host: `localhost:${port}`, origin: `http://localhost:${port}` })).toEqual([101, 200]);
  // The forwarded scheme is what the origin is compared with: "https" passes here, yet the same
  // origin without that header is among the strangers below.
  expect(await answers({ "x-forwarded-proto": "https", origin: `https://${host}` })).toEqual([101, 200]);
  for (const stranger of ["http://stranger.test", "http://127.0.0.1:1", `https://${host}`, "null"]) {
    expect(await answers({ origin: stranger }), stranger).toEqual([403, 403]);
  }
  // Host and origin agree here, but the host is not one of the server's own names.
  expect(await answers({ host: "stranger.test", origin: "http://stranger.test" })).toEqual([403, 403]);
  // In this frame another site's page would have the server's own origin.
  expect(await statusFor("/stomp/iframe.html", {})).toBe(403);
  expect(await statusFor("/elsewhere", HANDSHAKE)).toBe(404);
});

test("an endless message is cut off", async () => {
  // 11 MiB, just over the channel's limit of 10. The server destroys the request instead of
  // answering, so fetch rejects.
  const body = "x".repeat(11 * 2 ** 20);
  await expect(fetch(`${origin}/stomp/server/session/xhr_send`, { method: "POST", body })).rejects.toThrow();
});

test("a session that has ended hears nothing more", async () => {
  await browser.signIn("referrer");
  // The subscription is made while the session is open. The session is looked up again at each
  // push, so the one after signing out brings the refusal.
  const refusal = firstFrom("/topic/users/1", async () => {
    await browser.get("/logout?manual=false");
    demo.state.topics.push(1, { type: "stats" });
  });
  expect(await refusal).toBe("The session has ended.");
});

test("speech becomes text in its speaker's own pages, and a sentence broken off is finished", async () => {
  const heard: unknown[] = [];
  // Listens in the state itself, not through a client, and so still hears what comes after the
  // client has left.
  demo.state.topics.subscribe("/topic/users/1", ({ transcript, partial }) => heard.push([transcript, partial]));
  await browser.signIn("referrer");
  const speak = (userId: number, chunks: number) => (client: Client) => {
    // The speaker's id stands before the colon and the sound after it in base64; the server looks
    // only at the first four bytes, "RIFF".
    const body = `${userId}:${btoa("RIFF and so on")}`;
    for (let chunk = 0; chunk < chunks; chunk += 1) client.publish({ destination: "/app/transcribe", body });
  };
  // Person 1 is signed in but the message names person 2.
  expect(await firstFrom("/topic/users/1", speak(2, 1))).toBe("Nobody speaks for somebody else.");

  await firstFrom("/topic/users/1", speak(1, 8));
  // The client leaves at the first answer, so the remaining texts have to be waited for.
  await expect
    .poll(() => heard)
    .toEqual([
      ["the patient has", true],
      ["the patient has had chest pain", true],
      ["The patient has had chest pain on exertion since May.", false],
      ["the pain goes", true],
      ["The pain goes within five minutes of rest.", false],
    ]);
});

test("a smart card's token arrives by push and opens a session for one of its roles", async () => {
  await browser.signIn("smartcard");
  const { user } = (await browser.get("/user/current")).json as { user: { id: number } };
  const prompt = () => browser.post("/api/ers/promptForSmartcardToken");
  // The token comes only with the push, so the prompt is sent once the client is listening.
  const { type, token } = JSON.parse((await firstFrom(`/topic/users/${user.id}`, prompt)) ?? "");
  expect(type).toBe("smartcard_token_response");
  expect((await browser.post("/api/ers/createProfessionalSession", { token: "guessed" })).json.status).toBe(401);

  const session = (await browser.post("/api/ers/createProfessionalSession", { token })).json;
  const choose = async (businessFunction: string) => {
    const fields = { token, sessionKey: String(session.id), orgIdentifier: "RE2", businessFunction };
    return (await browser.post("/api/ers/selectProfessionalSession", fields)).json.status;
  };
  // A refused role does not use up the session: the next choice succeeds with the same token and
  // key.
  expect(await choose("SERVICE_PROVIDER_CLINICIAN_ADMIN")).toBe(403);
  expect(await choose("REFERRING_CLINICIAN")).toBe(200);
  expect((await browser.get("/user/current")).json.ersSession).toMatchObject({ orgIdentifier: "RE2" });
});

test("whoever breaks off while being refused does not end the server", async () => {
  // Set up before the request is made, or the upgrade could be missed.
  const isClosed = new Promise((resolve) => {
    demo.app.server.once("upgrade", (_request, socket) => socket.once("close", resolve));
  });
  const request = get(`${origin}/stomp/websocket`, { headers: { ...HANDSHAKE, origin: "http://elsewhere.example" } });
  // The reset also raises an error on the client's side, which would fail the test if nobody
  // handled it.
  request.on("error", () => {});
  // Resetting as soon as the request is out makes the server's refusal meet a broken connection.
  request.on("finish", () => request.socket?.resetAndDestroy());
  await isClosed;
  expect(await statusFor("/stomp/info", {})).toBe(200);
});
