import type { FastifyReply } from "fastify";
import { html, type Markup } from "../src/js/common/utils/texts/markup";
import { sendPolicy } from "./pagePolicy";

const STYLE = `
  body { margin: 0; background: #f3f5f7; color: #333; font: 14px/1.5 "Open Sans", sans-serif }
  main { box-sizing: border-box; max-width: 420px; margin: 64px auto; padding: 32px; background: #fff; overflow-wrap: anywhere }
  h1 { margin: 0 0 16px; color: #2b7294; font-size: 20px }
  h2 { margin: 32px 0 8px; font-size: 14px }
  p, pre { margin: 8px 0 }
  dt { margin-top: 16px; font-weight: 600 }
  dd { margin: 0 }
  a { color: #2b7294 }
  label { display: block; margin: 16px 0 }
  input, select, button { box-sizing: border-box; width: 100%; padding: 8px; font: inherit }
  button { border: 0; background: #2b7294; color: #fff; cursor: pointer }
  iframe { box-sizing: border-box; width: 100%; height: 320px; border: 1px solid #ddd }
  pre { white-space: pre-wrap; font: inherit }
  [role="alert"] { color: #c0392b }
`;

/** The page that was asked for may have been one about a patient, with the number in its address. */
const WITHOUT_FRAGMENT = "history.replaceState(null, '', location.pathname + location.search)";

/**
 * Asks for what the page's own address does or shows. Opening a link is no answer yet: programs that check mails for
 * dangers open it, too, and telephones to show a preview.
 */
export const postButton = (name: string): Markup => html`<form method="post"><button>${name}</button></form>`;

/** For the few pages that the client does not bring: outside sign-ins, registration, refusals, the outbox. */
export function sendSmallPage(reply: FastifyReply, title: string, content: Markup): FastifyReply {
  const nonce = sendPolicy(reply);
  const page = html`<!doctype html>
    <html lang="en-GB">
      <head>
        <meta charset="utf-8">
        <title>${title}</title>
        <meta name="viewport" content="width=device-width">
        <style>[STYLE]</style>
        <script nonce="${nonce}">[SCRIPT]</script>
      </head>
      <body><main><h1>${title}</h1>${content}</main></body>
    </html>`;
  return reply
    .type("text/html; charset=utf-8")
    .send(String(page).replace("[STYLE]", STYLE).replace("[SCRIPT]", WITHOUT_FRAGMENT));
}
