import { defineConfig, mergeConfig } from "vite";
import pages from "./vite.config.ts";

// A developer's own settings may name a real server: the demonstration has its own, and no others.
for (const name of Object.keys(process.env)) if (name.startsWith("VITE_")) delete process.env[name];

export default defineConfig(mergeConfig(pages, { envDir: "backend/demo" }));
