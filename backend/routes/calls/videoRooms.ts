import { randomUUID } from "node:crypto";
import type { FastifyInstance } from "fastify";
import { jsonIn, texts } from "../../fields";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** Browsers meet here for a video call, also those of people without an account: the room's token is enough. */
export function videoRoomRoutes(app: FastifyInstance, { videoRooms }: State): void {
  /** As long as the stream is open its browser is in the room. */
  app.get("/demo/room", ({ query }, reply) => {
    const token = knownToken(query);
    reply.hijack();
    const stream = reply.raw.writeHead(200, { "content-type": "text/event-stream", "cache-control": "no-store" });
    const send = (event: string, data: unknown): void =>
      void stream.write(`event: ${event}\ndata: ${JSON.stringify(data)}\n\n`);
    const id = randomUUID();
    videoRooms.enter({ id, token, send, end: () => stream.end("event: ended\ndata:\n\n") });
    stream.once("close", () => videoRooms.leave(token, id));
  });

  app.post("/demo/room", ({ body }) => {
    const { from, to, data } = texts(body, "from", "to", "data");
    return { success: videoRooms.signal(knownToken(body), from, to, jsonIn(data)) };
  });

  function knownToken(fields: unknown): string {
    const { token } = texts(fields, "token");
    if (!videoRooms.knows(token)) throw new Refusal(403, "This token leads nowhere.");
    return token;
  }
}
