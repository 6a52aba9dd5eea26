import { buildApp } from "./app";
import { demoState } from "./demo";
import { signInHelp } from "./demo/people";
import { openLiveChannel } from "./liveChannel";
import { builtPages, pagesFromSources } from "./pageSource";

const HOST = "127.0.0.1";

/** Serves the whole demonstration from one port, until the process is ended. */
export async function serve({ port, fromSources }: { port: number; fromSources: boolean }): Promise<void> {
  const state = demoState();
  const app = await buildApp(state, fromSources ? await pagesFromSources() : builtPages());
  await app.ready();
  openLiveChannel(app.server, state);
  for (const signal of ["SIGINT", "SIGTERM"]) process.once(signal, () => process.exit(0));

  const address = await app.listen({ host: HOST, port });
  console.log(`
Vornalix runs at ${address}

${signInHelp()}

Codes, text messages and e-mails: ${address}/demo/outbox
Ctrl-C ends it.`);
}
