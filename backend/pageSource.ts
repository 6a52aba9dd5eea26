import { existsSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { createServer } from "node:http";
import { join, resolve } from "node:path";
import fastifyStatic from "@fastify/static";
import type { FastifyInstance, FastifyServerFactory } from "fastify";

/** Where the pages come from, with the scripts, styles and pictures they name. */
export type PageSource = {
  has(name: string): boolean;
  html(name: string): Promise<string>;
  /** Built pages are sent with a policy, and what it refuses them is told here. */
  onRefusal?(refusal: string): void;
  /** Serves what the pages name from within the application ... */
  serveAssets?(app: FastifyInstance): void;
  /** ... or in front of it. */
  serverFactory?: FastifyServerFactory;
};

export function builtPages(folder: string): PageSource {
  const root = resolve(folder);
  const fileOf = (name: string) => join(root, `${name}.html`);
  return {
    onRefusal: console.error,
    has: (name) => existsSync(fileOf(name)),
    html: (name) => readFile(fileOf(name), "utf8"),
    serveAssets(app) {
      app.register(fastifyStatic, {
        root: join(root, "assets"),
        prefix: "/assets/",
        // Their names change with their content.
        immutable: true,
        maxAge: "1y",
      });
    },
  };
}

/** Pages as the sources stand, with hot reload over the application's own server. */
export async function pagesFromSources(): Promise<PageSource> {
  const server = createServer();
  const { createServer: createVite } = await import("vite");
  const vite = await createVite({
    configFile: "vite.demo.config.ts",
    appType: "custom",
    // By itself it lets the pages of all other ports read every answer, the outbox included.
    server: { middlewareMode: { server }, hmr: { server }, cors: false },
  });
  const fileOf = (name: string) => `${name}.html`;
  return {
    has: (name) => existsSync(fileOf(name)),
    html: async (name) => vite.transformIndexHtml(`/${fileOf(name)}`, await readFile(fileOf(name), "utf8")),
    serverFactory: (handler) =>
      server.on("request", (request, response) =>
        vite.middlewares(request, response, () => handler(request, response)),
      ),
  };
}
