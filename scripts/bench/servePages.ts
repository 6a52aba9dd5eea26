import type { FastifyInstance } from "fastify";
import { buildApp } from "../../backend/app";
import { demoState } from "../../backend/demo";
import { openLiveChannel } from "../../backend/liveChannel";
import { builtPages } from "../../backend/pageSource";

const PORT = Number(process.env.PORT || 8198);

export const SERVER = `http://127.0.0.1:${PORT}`;

/** The demonstration, with the pages of this folder. */
export async function servePages(folder: string): Promise<FastifyInstance> {
  const state = demoState();
  const app = await buildApp(state, builtPages(folder));
  await app.ready();
  openLiveChannel(app.server, state);
  await app.listen({ host: "127.0.0.1", port: PORT });
  return app;
}
