/*
 * Answers an uploaded picture with a fixed sample text and refuses whatever is not an upload of an
 * image type.
 */
import type { FastifyInstance } from "fastify";
import { type Fields, isUpload } from "../../fields";
import { Refusal } from "../../state/Refusal";

const SAMPLE = "This is a sample text: the demonstration does not read pictures.";

export function transcriptionRoutes(app: FastifyInstance): void {
  app.post("/transcription/transcribeImage", ({ body }) => {
    const { file } = (body ?? {}) as Fields;
    // Goes by the declared type, not the contents.
    if (!isUpload(file) || !file.type.startsWith("image/")) throw new Refusal(400, "There is no picture.");
    return { text: SAMPLE };
  });
}
