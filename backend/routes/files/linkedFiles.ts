/*
 * Keeps PDF files that texts link to and serves them by code, and serves the pictures in forms by
 * id. Uploading needs a signed-in person with a right to write such texts, while the two routes
 * for reading look at no session. The code that linkedFiles.add gives for a file is what the
 * download later looks it up by.
 */
import type { FastifyInstance } from "fastify";
import type { UploadedFile } from "../../../src/js/common/records/files/UploadedFile";
import { html } from "../../../src/js/common/utils/texts/markup";
import { isUpload, texts } from "../../fields";
import { sendSmallPage } from "../../smallPage";
import { REPORT_DAYS } from "../../state/administration/reports/delivery";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";

const PDF = "%PDF-";

/**
 * The numbers of days come from REPORT_DAYS, so the page follows when those periods change.
 */
const TOO_LATE = html`
  <p>
    The link to a report ends ${REPORT_DAYS.usual} days after it was sent, or ${REPORT_DAYS.withPatients} if the report
    names patients, and when the report is no longer made.
  </p>
  <p>Please ask whoever looks after the report to send it again.</p>`;

/** Documents that descriptions, forms and mails link to, and the pictures in forms. */
export function linkedFileRoutes(app: FastifyInstance, { memberships, linkedFiles, services }: State): void {
  app.post("/api/admin/uploadFile", ({ session: { person }, body, protocol, host }): UploadedFile => {
    // One membership with either right is enough, whichever organisation it belongs to.
    const mayLink = memberships
      .of(person)
      .some(({ rights }) => rights.canManageConfiguration || rights.canConfigureReferralForms);
    if (!mayLink) throw new Refusal(403, "You write no texts that could link to files.");
    const { file } = body as { file?: unknown };
    // The mark may stand anywhere in the first 1024 bytes, as some PDF files have other bytes
    // before it: at byte 100 it is accepted, at byte 2000 it is not. The type that the browser
    // named plays no part, and the file is stored as a PDF.
    if (!isUpload(file) || !file.bytes.subarray(0, 1024).includes(PDF)) throw new Refusal(400, "This is no PDF file.");
    const securityCode = linkedFiles.add({ ...file, type: "application/pdf" });
    return { name: file.name, baseUrl: `${protocol}://${host}`, securityCode };
  });

  /** Also for those who read such a mail and have no account: the code is their key. */
  app.get("/api/admin/downloadFile/:code", ({ params }, reply) => {
    const file = linkedFiles.withCode(texts(params, "code").code);
    return file ? sendFile(reply, file) : sendSmallPage(reply.code(404), "This link opens nothing any more", TOO_LATE);
  });

  /** Patients answer forms without an account. */
  app.get("/consultation/formFieldPicture", ({ query }, reply) => {
    const picture = services.fieldPictures.get(texts(query, "fileId").fileId);
    if (!picture) throw new Refusal(404, "There is no such picture.");
    return sendFile(reply, picture);
  });
}
