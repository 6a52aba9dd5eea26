import type { Socket } from "node:net";
import { buildApp } from "./app";
import { demoState } from "./demo";
import { openLiveChannel } from "./liveChannel";
import type { PageSource } from "./pageSource";
import { endOverdueCallbacks } from "./state/telephoneCalls";

/** A fresh demonstration at a port of this machine; 0 finds a free one. */
export async function openDemo(pages: PageSource, port: number): Promise<{ address: string; close(): void }> {
  const state = demoState();
  const app = await buildApp(state, pages);
  await app.ready();
  openLiveChannel(app.server, state);
  const callbackWatch = setInterval(() => endOverdueCallbacks(state), 1000);

  const connections = new Set<Socket>();
  app.server.on("connection", (socket) => {
    connections.add(socket);
    socket.once("close", () => connections.delete(socket));
  });
  return {
    address: await app.listen({ host: "127.0.0.1", port }),
    /** Waits for nobody, not even for a live channel. */
    close() {
      clearInterval(callbackWatch);
      app.server.close();
      for (const socket of connections) socket.destroy();
    },
  };
}
