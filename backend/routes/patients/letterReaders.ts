/*
 * Lets recipients read a message by its code and fetch a kept download, with nobody signed in.
 * Both message routes find the message by the code in the address. The GET shows just a button,
 * and the POST behind it shows the text, so fetching the address alone does not mark the message
 * as read.
 */
import type { FastifyInstance } from "fastify";
import { html } from "../../../src/js/common/utils/texts/markup";
import { texts } from "../../fields";
import { postButton, sendSmallPage } from "../../smallPage";
import { textOfMessage } from "../../state/patients/letters";
import type { State } from "../../state/State";
import { sendDownload } from "../../uploads";

const MESSAGE_TITLE = "A message for you";

/** What opens without a session: on the recipient's telephone, or in the browser outside the phone application. */
export function letterReaderRoutes(app: FastifyInstance, state: State): void {
  const { correspondence } = state;

  app.get("/messages/:code", ({ params }, reply) => {
    correspondence.withCode(texts(params, "code").code);
    return sendSmallPage(reply, MESSAGE_TITLE, postButton("Read the message"));
  });

  app.post("/messages/:code", ({ params }, reply) => {
    const message = correspondence.withCode(texts(params, "code").code);
    message.isRead = true;
    return sendSmallPage(reply, MESSAGE_TITLE, html`<pre>${textOfMessage(message)}</pre>`);
  });

  app.get("/consultation/letterDownload", ({ query }, reply) => sendDownload(reply, state, query));
}
