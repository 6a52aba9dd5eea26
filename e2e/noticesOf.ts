/*
 * Subscribes to a topic over STOMP and SockJS with the cookies of a signed-in request context. The
 * returned array keeps growing after the promise has resolved, so callers have to look at it again
 * later.
 */
import type { APIRequestContext } from "@playwright/test";
import { Client } from "@stomp/stompjs";
import SockJS from "sockjs-client";

/** What the live channel says on a topic to whoever is signed in here, from now on. */
export async function noticesOf(request: APIRequestContext, origin: string, topic: string): Promise<string[]> {
  const { cookies } = await request.storageState();
  const headers = { cookie: cookies.map(({ name, value }) => `${name}=${value}`).join("; ") };
  const options = { transports: "websocket", transportOptions: { websocket: { headers } } };
  const notices: string[] = [];
  await new Promise<void>((resolve) => {
    const client = new Client({
      reconnectDelay: 0,
      webSocketFactory: () => new SockJS(`${origin}/stomp`, null, options),
      onConnect() {
        // The receipt is watched for before subscribing, so it cannot slip by. Resolving on it
        // means that the server has taken the subscription.
        client.watchForReceipt("listening", () => resolve());
        client.subscribe(topic, ({ body }) => notices.push(body), { receipt: "listening" });
      },
    });
    client.activate();
  });
  return notices;
}
