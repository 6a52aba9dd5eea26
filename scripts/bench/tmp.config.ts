/*
 * Builds `bare.html` from the folder of pages, with addresses that begin with `/bench/`.
 */
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
export default defineConfig({ root: "scripts/bench/pages", base: "/bench/", plugins: [react()], build: { target: "es2022", chunkSizeWarningLimit: 2000, rolldownOptions: { input: ["bare.html"].map(p=>"scripts/bench/pages/"+p) } } });
