import type { FastifyInstance } from "fastify";
import { html } from "../../../src/js/common/utils/texts/markup";
import { isUpload, texts } from "../../fields";
import { sendSmallPage } from "../../smallPage";
import { administersSystem } from "../../state/people/rolePages";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

export function meshQueueRoutes(app: FastifyInstance, state: State): void {
  app.addHook("onRequest", async ({ session }) => {
    if (!administersSystem(session.person)) throw new Refusal(403, "You do not administer the system.");
  });

  app.get("/meshQueue", (_request, reply) => {
    const rows = state.meshQueue
      .list()
      .map(({ mailbox, subject, file }) => html`<li>${subject} (${file.name}) to ${mailbox}</li>`);
    const list = rows.length > 0 ? html`<ul>${rows}</ul>` : html`<p>No file waits to be sent.</p>`;
    const known = [...state.meshQueue.mailboxes].join(", ");
    const mailboxes = html`<p>Practices have these mailboxes: ${known}</p>`;
    return sendSmallPage(reply, "MESH queue", html`${list}${mailboxes}<p><a href="/sendMesh">Send a file</a></p>`);
  });

  app.post("/meshQueue/sendMeshFile", ({ body }) => {
    const { toDts: mailbox, workflowId, subject } = texts(body, "toDts", "workflowId", "subject");
    const { file } = body as { file?: unknown };
    if (!mailbox || !workflowId || !subject || !isUpload(file)) return { success: false };
    state.meshQueue.add({ mailbox, workflowId, subject, file });
    return { success: true };
  });
}
