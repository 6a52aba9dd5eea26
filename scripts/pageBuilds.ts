import { readFile, writeFile } from "node:fs/promises";
import { resolve } from "node:path";
import type { Plugin, ViteBuilder } from "vite";
import { firstViews } from "./firstViews.ts";

/** Each takes half a gigabyte of memory; with more of them the whole is hardly done sooner. */
const AT_ONCE = 2;

const optionsOf = (page: string) => ({
  build: {
    rolldownOptions: { input: `${page}.html`, ...firstViews(page) },
    // Most libraries ask for theirs to go with them.
    license: { fileName: `assets/licences/${page}.md` },
  },
});

/**
 * Builds each page by itself: it begins with a file or two of its own, however many other pages there are. Built
 * together, pages share a file for each set of pages that have something in common, and begin by fetching a hundred.
 */
export function pageBuilds({ signIn, others }: { signIn: string; others: string[] }): Plugin {
  return {
    name: "page-builds",
    apply: "build",
    config: () => ({
      environments: {
        // The one that every build has.
        client: optionsOf(signIn),
        ...Object.fromEntries(
          others.map((page) => [page, { consumer: "client", build: { ...optionsOf(page).build, emptyOutDir: false } }]),
        ),
      },
      builder: {
        async buildApp({ config, environments: { client, ...environments }, build }: ViteBuilder) {
          // It empties the folder that all of them fill.
          if (client) await build(client);
          const waiting = Object.values(environments).values();
          const buildInTurn = async () => {
            for (const environment of waiting) await build(environment);
          };
          await Promise.all(Array.from({ length: AT_ONCE }, buildInTurn));
          await nameFiles(resolve(config.root, config.build.outDir), signIn, others);
        },
      },
    }),
  };
}

/** Tells the sign-in page what the others begin with, so that it can fetch the next one ahead. */
async function nameFiles(folder: string, signIn: string, others: string[]): Promise<void> {
  const read = (page: string) => readFile(`${folder}/${page}.html`, "utf8");
  const files = await Promise.all(
    others.map(async (page) => [page, (await read(page)).match(/\/assets\/[^"]+\.(js|css)/g)]),
  );
  const list = JSON.stringify(Object.fromEntries(files));
  const named = (await read(signIn)).replace(
    "</head>",
    () => `  <script type="application/json" id="page-files">${list}</script>\n  </head>`,
  );
  await writeFile(`${folder}/${signIn}.html`, named);
}
