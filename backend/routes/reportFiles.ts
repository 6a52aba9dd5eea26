/*
 * Packs a case's report, answers and attachments into a zip in two requests. The first checks that
 * the person may read the case, picks the files and offers the archive as a download; the second
 * fetches it by the value in p.
 */
import type { FastifyInstance } from "fastify";
import { strToU8, zipSync } from "fflate";
import type { FieldValue } from "../../src/js/common/records/ReferralForm";
import { texts, type Upload } from "../fields";
import type { Case } from "../state/Case";
import { readableCase, visibleFiles } from "../state/caseAccess";
import type { Report } from "../state/exchange";
import type { Person } from "../state/people";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";
import { sendDownload } from "../uploads";

/** A case's report with its attachments, to keep. */
export function reportFileRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/reportZipLink/:id", ({ session: { person }, params }) => {
    const consultation = readableCase(state, person, texts(params, "id").id);
    const { id, report, questionnaire } = consultation;
    // An answered questionnaire is enough, even without a report.
    if (!report && !questionnaire?.answer) throw new Refusal(404, "This case has no report yet.");
    const uploads = attachmentsOf(person, consultation);
    return state.downloads.offer(`report ${id}`, uploads, () => archiveOf(consultation, uploads));
  });

  app.get("/consultation/reportZipDownload", ({ query }, reply) =>
    sendDownload(reply, state.downloads.take(texts(query, "p").p)),
  );

  /** What the folder lists, and what went with a question or a report. */
  function attachmentsOf(person: Person, { folder, questions, reports }: Case): Upload[] {
    // A hidden file stays in the archive if it went with a question or report. Files are matched
    // by identity, so both lists must hold the same objects.
    const sent = new Set([...questions, ...reports].flatMap(({ files }) => files));
    return visibleFiles(state, person, folder)
      .filter((file) => !file.record.hidden || sent.has(file))
      .map(({ upload }) => upload);
  }
}

function archiveOf({ id, patient, questionnaire, report, questions }: Case, uploads: Upload[]): Upload {
  // Absent parts add no entry, so they leave no blank gap, and questions without an answer are
  // skipped.
  const text = [
    `Case ${id}: ${patient.fullName}`,
    ...(questionnaire?.answer ? [answersIn(questionnaire.answer.fieldValues)] : []),
    ...(report ? [textOf(report)] : []),
    ...questions.flatMap(({ text: question, answer }) => (answer ? [question, textOf(answer)] : [])),
  ].join("\n\n");
  // The number keeps equal names apart, since the later of two equal keys would replace the
  // earlier: two files "scan.pdf" become "1 scan.pdf" and "2 scan.pdf". A slash would open a
  // folder inside the zip.
  const files = uploads.map(({ name, bytes }, index) => [`${index + 1} ${name.replaceAll("/", "-")}`, bytes] as const);
  const bytes = Buffer.from(zipSync({ "Report.txt": strToU8(text), ...Object.fromEntries(files) }));
  return { name: `Case ${id}.zip`, type: "application/zip", bytes };
}

/**
 * Filtering drops a missing name or outcome, and also the empty text that comes from a report
 * without field values.
 */
const textOf = ({ entry, choice, outcome, fieldValues }: Report): string =>
  [entry.person?.fullname, choice.service.name, outcome?.name, answersIn(fieldValues)].filter(Boolean).join("\n");

const answersIn = (values: FieldValue[]): string =>
  values.map(({ field, value }) => `${field.cleanedName}: ${value}`).join("\n");
