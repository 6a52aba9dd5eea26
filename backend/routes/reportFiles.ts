import type { FastifyInstance } from "fastify";
import { strToU8, zipSync } from "fflate";
import { texts, type Upload } from "../fields";
import type { Case } from "../state/Case";
import { readableCase, visibleFiles } from "../state/caseAccess";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";
import { sendDownload } from "../uploads";

/** A case's report with its attachments, to keep. */
export function reportFileRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/reportZipLink/:id", ({ session: { person }, params }) => {
    const consultation = readableCase(state, person, texts(params, "id").id);
    if (consultation.reports.length === 0) throw new Refusal(404, "This case has no report yet.");
    const uploads = visibleFiles(state, person, consultation.folder).map(({ upload }) => upload);
    return state.downloads.offer(`report ${consultation.id}`, uploads, () => archiveOf(consultation, uploads));
  });

  app.get("/consultation/reportZipDownload", ({ query }, reply) =>
    sendDownload(reply, state.downloads.take(texts(query, "p").p)),
  );
}

function archiveOf({ id, patient, reports }: Case, uploads: Upload[]): Upload {
  const answers = reports.map(({ outcome, fieldValues, entry }) =>
    [entry.person?.fullname, outcome?.name, ...fieldValues.map(({ field, value }) => `${field.cleanedName}: ${value}`)]
      .filter(Boolean)
      .join("\n"),
  );
  const report = strToU8([`Case ${id}: ${patient.fullName}`, ...answers].join("\n\n"));
  const files = uploads.map(({ name, bytes }, index) => [`${index + 1} ${name.replaceAll("/", "-")}`, bytes] as const);
  const bytes = Buffer.from(zipSync({ "Report.txt": report, ...Object.fromEntries(files) }));
  return { name: `Case ${id}.zip`, type: "application/zip", bytes };
}
