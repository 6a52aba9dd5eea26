import multipart from "@fastify/multipart";
import type { FastifyInstance, FastifyReply } from "fastify";
import { nestFields, type Upload } from "./fields";
import { Refusal } from "./state/Refusal";

const MAX_FILE_BYTES = 50 * 2 ** 20;
const MAX_FORM_BYTES = 4 * MAX_FILE_BYTES;

/** Multipart bodies read like all others; their files are kept in memory. */
export async function acceptUploads(app: FastifyInstance): Promise<void> {
  await app.register(multipart, { limits: { fileSize: MAX_FILE_BYTES } });
  app.addHook("preValidation", async (request) => {
    if (!request.isMultipart()) return;
    const entries: [string, string | Upload][] = [];
    let size = 0;
    for await (const part of request.parts()) {
      const value =
        part.type === "field"
          ? String(part.value)
          : { name: part.filename, type: part.mimetype, bytes: await part.toBuffer() };
      size += typeof value === "string" ? value.length : value.bytes.length;
      if (size > MAX_FORM_BYTES) throw new Refusal(413, "This is too much for one request.");
      entries.push([part.fieldname, value]);
    }
    request.body = nestFields(entries);
  });
}

/** The uploader chose the type, so the browser must not make more of the bytes than that. */
export function sendFile(reply: FastifyReply, { type, bytes }: Omit<Upload, "name">): FastifyReply {
  return reply
    .type(type)
    .header("cache-control", "private, max-age=31536000")
    .header("x-content-type-options", "nosniff")
    .header("content-security-policy", "default-src 'none'; img-src data:; style-src 'unsafe-inline'")
    .send(bytes);
}
