import multipart from "@fastify/multipart";
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import { nestFields, texts, type Upload } from "./fields";
import { Refusal } from "./state/Refusal";
import type { State } from "./state/State";

const MAX_FILE_BYTES = 50 * 2 ** 20;
export const MAX_FORM_BYTES = 4 * MAX_FILE_BYTES;

/** Multipart bodies read like all others; their files are kept in memory. */
export async function acceptUploads(app: FastifyInstance): Promise<void> {
  await app.register(multipart, { limits: { fileSize: MAX_FILE_BYTES } });
  app.addHook("preValidation", async (request) => {
    if (request.isMultipart()) request.body = nestFields(await readParts(request).catch(refuseBroken));
  });
}

async function readParts(request: FastifyRequest): Promise<[string, string | Upload][]> {
  const entries: [string, string | Upload][] = [];
  let size = 0;
  for await (const part of request.parts()) {
    const value =
      part.type === "field"
        ? String(part.value)
        : { name: part.filename, type: part.mimetype, bytes: await part.toBuffer().catch(nameLarge(part.filename)) };
    size += typeof value === "string" ? value.length : value.bytes.length;
    if (size > MAX_FORM_BYTES) throw new Refusal(413, "This is too much for one request.");
    entries.push([part.fieldname, value]);
  }
  return entries;
}

/** Whoever sends several files learns which one is too large. */
function nameLarge(name: string): (error: Error & { statusCode?: number }) => never {
  return (error) => {
    throw error.statusCode === 413 ? new Refusal(413, `This file is too large: ${name}`) : error;
  };
}

/** What the parser refuses for a reason of its own, a size for example, it says with a status. */
function refuseBroken(error: Error & { statusCode?: number }): never {
  throw error.statusCode ? error : new Refusal(400, "The request is not complete.");
}

/** All others are saved at once: no page that somebody uploaded opens as one of the application's. */
const SHOWN_TYPES = /^((image|video|audio)\/[\w.+-]+|application\/(pdf|dicom))$/;

/** The uploader chose type and bytes: whatever they are, they load and send nothing. */
export function sendFile(reply: FastifyReply, { name = "", type, bytes }: Omit<Upload, "name"> & { name?: string }) {
  const isShown = SHOWN_TYPES.test(type);
  if (name || !isShown) {
    const encoded = encodeURIComponent(name).replaceAll("'", "%27");
    reply.header("content-disposition", `${isShown ? "inline" : "attachment"}; filename*=UTF-8''${encoded}`);
  }
  return reply
    .type(type)
    .header(
      "content-security-policy",
      "default-src 'none'; form-action 'none'; img-src data:; style-src 'unsafe-inline'",
    )
    .send(bytes);
}

/** Players jump by asking for a part of the file. */
export function sendPlayed({ headers }: FastifyRequest, reply: FastifyReply, upload: Upload): FastifyReply {
  reply.header("accept-ranges", "bytes");
  const { length } = upload.bytes;
  const [, first = "", last = ""] = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? "") ?? [];
  if (!first && !last) return sendFile(reply, upload);

  // Without its first byte a range counts from the end.
  const start = first ? Number(first) : Math.max(0, length - Number(last));
  const end = first && last ? Math.min(Number(last) + 1, length) : length;
  if (start >= end) return reply.code(416).header("content-range", `bytes */${length}`).send();
  reply.code(206).header("content-range", `bytes ${start}-${end - 1}/${length}`);
  return sendFile(reply, { ...upload, bytes: upload.bytes.subarray(start, end) });
}

/** What the link was made for: saved under its name, whatever its type, unless it is to be looked at. */
export function sendDownload(reply: FastifyReply, { downloads }: State, link: unknown): FastifyReply {
  const { p, forView } = texts(link, "p", "forView");
  const isShown = forView === "true";
  const upload = downloads.take(p, isShown);
  if (!upload) throw new Refusal(404, "This link has been used already.");
  return sendFile(reply, isShown ? upload : { ...upload, type: "application/octet-stream" });
}
