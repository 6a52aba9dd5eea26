import type { FastifyInstance } from "fastify";
import { html } from "../../../src/js/common/utils/texts/markup";
import { recording } from "../../demo/files/attachments";
import { pdfFile } from "../../demo/files/pdfFile";
import { texts } from "../../fields";
import { sendSmallPage } from "../../smallPage";
import { sendFile, sendPlayed } from "../../uploads";

/** Public, as the real content is. One short film stands for every tutorial. */
export function learningContentRoutes(app: FastifyInstance): void {
  app.get("/learning/:audience/:name.mp4", (request, reply) => sendPlayed(request, reply, recording()));

  app.get("/learning/:audience/:name.pdf", ({ params }, reply) => {
    // A name such as Insulin+basics arrives with its plus signs and is printed as "Insulin
    // basics".
    const title = texts(params, "name").name.replaceAll("+", " ");
    const bytes = pdfFile([[title, "This page stands for the guide, which is not part of the demonstration."]]);
    return sendFile(reply, { type: "application/pdf", bytes });
  });

  // The wildcard does not match the bare address, so both are registered.
  for (const address of ["/help", "/help/*"]) {
    app.get(address, (_request, reply) =>
      sendSmallPage(reply, "Help", html`<p>This page stands for the help, which is not part of the demonstration.</p>`),
    );
  }
}
