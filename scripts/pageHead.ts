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

/** The pages of somebody who is signed in, with the name that the server knows their application by. */
const APPS: Record<string, string> = {
  "/doctor.html": "doctor",
  "/specialist.html": "specialist",
  "/services.html": "service",
  "/practices.html": "practice",
  "/ccgs.html": "ccg",
  "/vornalixAdmin.html": "vornalixAdmin",
  "/frame.html": "",
};

/**
 * The server answers a specialist's page otherwise than a referrer's, and knows them by their addresses. Browsers would
 * keep these from a server of another origin, and from all where a web server's own headers say so. Whom a page is
 * opened for stands behind its "#", which is never sent. A page for patients has a key in its address: by themselves,
 * browsers keep that from other origins.
 */
const REFERRER = `
    <meta name="referrer" content="no-referrer-when-downgrade">`;

/**
 * Asks who is signed in while the scripts are still on their way. In the phone application, where pages are files, the
 * session's cookie comes later.
 */
const askForUser = (server: string, app: string): string => `
    <script>
      if (!location.pathname.endsWith(".html")) {
        window.EARLY_ANSWER = fetch("${server}/user/current${app && `?app=${app}`}", {
          credentials: "include",
          cache: "no-store",
          headers: { "X-Requested-With": "XMLHttpRequest" },
        });
        window.EARLY_ANSWER.catch(() => {});
      }
    </script>`;

/** Translators put text of their own into a page, which would stand there still when the next patient is shown. */
const UNTRANSLATED = '<html translate="no"';

export function pageHead(): Plugin {
  let server = "";
  return {
    name: "page-head",
    configResolved({ env }) {
      server = env.VITE_SERVER_ADDRESS ?? "";
    },
    transformIndexHtml: {
      order: "pre",
      handler(html, { path }) {
        const viewport = html.includes('name="viewport"') ? "" : VIEWPORT;
        const app = APPS[path];
        const request = app === undefined ? "" : REFERRER + askForUser(server, app);
        const page = html.replace("<head>", () => `<head>${HEAD}${viewport}${request}`);
        return app === undefined ? page : page.replace("<html", UNTRANSLATED);
      },
    },
  };
}
