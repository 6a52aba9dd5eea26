import type { FastifyInstance } from "fastify";
import { recording } from "../demo/files/attachments";
import { pdfFile } from "../demo/files/pdfFile";
import { texts } from "../fields";
import { sendFile, sendPlayed } from "../uploads";

/** Public, as the real content is. One short film stands for every tutorial. */
export function learningContentRoutes(app: FastifyInstance): void {
  app.get("/learning/:audience/:name.mp4", (request, reply) => sendPlayed(request, reply, recording()));

  app.get("/learning/:audience/:name.pdf", ({ params }, reply) => {
    // Decoding a path leaves plus signs alone, so "Asthma+care" becomes "Asthma care" only here.
    const title = texts(params, "name").name.replaceAll("+", " ");
    const bytes = pdfFile([[title, "This page stands for the guide, which is not part of the demonstration."]]);
    return sendFile(reply, { type: "application/pdf", bytes });
  });
}
