import type { Plugin } from "vite";

/** What the head of every page holds. The outside services that a deployment configures may come from anywhere. */
const HEAD = `
    <meta charset="utf-8">
    <title>Vornalix</title>
    <link rel="icon" href="/src/images/icon.svg">
    <meta name="format-detection" content="telephone=no">
    <meta
      http-equiv="Content-Security-Policy"
      content="default-src * data: blob: 'unsafe-inline' 'unsafe-eval'; style-src 'self' 'unsafe-inline'"
    >`;

/** Of the applications. A page for patients brings one of its own, which lets them enlarge it. */
const VIEWPORT = `
    <meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">`;

export function pageHead(): Plugin {
  return {
    name: "page-head",
    transformIndexHtml: { order: "pre", handler: addHead },
  };
}

function addHead(html: string): string {
  const viewport = html.includes('name="viewport"') ? "" : VIEWPORT;
  return html.replace("<head>", `<head>${HEAD}${viewport}`);
}
