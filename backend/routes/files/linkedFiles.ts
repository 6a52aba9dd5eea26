import type { FastifyInstance } from "fastify";
import type { UploadedFile } from "../../../src/js/common/records/files/UploadedFile";
import { isUpload, texts } from "../../fields";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { randomToken } from "../../state/secrets";
import { sendFile } from "../../uploads";

const PDF = "%PDF-";

/** Documents that descriptions, forms and mails link to, and the pictures in forms. */
export function linkedFileRoutes(app: FastifyInstance, { memberships, linkedFiles, services }: State): void {
  app.post("/api/admin/uploadFile", ({ session: { person }, body, protocol, host }): UploadedFile => {
    const mayLink = memberships
      .of(person)
      .some(({ rights }) => rights.canManageConfiguration || rights.canConfigureReferralForms);
    if (!mayLink) throw new Refusal(403, "You write no texts that could link to files.");
    const { file } = body as { file?: unknown };
    if (!isUpload(file) || !file.bytes.subarray(0, 1024).includes(PDF)) throw new Refusal(400, "This is no PDF file.");
    const securityCode = randomToken();
    linkedFiles.set(securityCode, { ...file, type: "application/pdf" });
    return { name: file.name, baseUrl: `${protocol}://${host}`, securityCode };
  });

  /** Also for those who read such a mail and have no account: the code is their key. */
  app.get("/api/admin/downloadFile/:code", ({ params }, reply) => {
    const file = linkedFiles.get(texts(params, "code").code);
    if (!file) throw new Refusal(404, "There is no such file.");
    return sendFile(reply, file);
  });

  /** Patients answer forms without an account. */
  app.get("/consultation/formFieldPicture", ({ query }, reply) => {
    const picture = services.fieldPictures.get(texts(query, "fileId").fileId);
    if (!picture) throw new Refusal(404, "There is no such picture.");
    return sendFile(reply, picture);
  });
}
