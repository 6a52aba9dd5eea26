import { signInHelp } from "./demo/people";
import { openDemo } from "./openDemo";
import { builtPages, pagesFromSources } from "./pageSource";

/** Serves the whole demonstration from one port, until the process is ended: with built pages, or from the sources. */
export async function serve({ port, built }: { port: number; built?: string }): Promise<void> {
  for (const signal of ["SIGINT", "SIGTERM"]) process.once(signal, () => process.exit(0));
  const { address } = await openDemo(built ? builtPages(built) : await pagesFromSources(), port);
  console.log(`
Vornalix runs at ${address}

${signInHelp()}

Many others, each in another state: ${address}/demo/people
Codes, text messages and e-mails: ${address}/demo/outbox
Calls that wait for an answer: ${address}/demo/call (README.md tells how to answer them)
Ctrl-C ends it.`);
}
