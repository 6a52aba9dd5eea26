/*
 * Packs a case's report and its attachments into one zip archive. The usual way takes two steps:
 * the link route checks access and offers the archive to state.downloads, and the download route
 * hands the query to sendDownload. Deleted cases also have a route that sends the archive at once.
 * Both ways gather the files with attachmentsOf, build the zip with archiveOf and journal the
 * download against the case.
 */
import type { FastifyInstance } from "fastify";
import { strToU8 } from "fflate";
import { texts, type Upload } from "../../fields";
import { administersCases } from "../../state/administration/systemRights";
import type { Case } from "../../state/cases/Case";
import { readsAnswers, readsDeleted, reportedCase, visibleFiles } from "../../state/cases/caseAccess";
import { textOfCase, textOfRequest, type WrittenReport } from "../../state/cases/caseText";
import { reportToCome } from "../../state/cases/reportUnderway";
import { isInfected } from "../../state/files/downloads";
import { fileArchive } from "../../state/files/fileArchive";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendDownload, sendFile } from "../../uploads";

/** A case's report with its attachments, to keep. */
export function reportFileRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/reportZipLink/:id", ({ session: { person }, params }) => {
    const { id: caseId } = texts(params, "id");
    // For case administrators the deleted cases are searched first. Everybody else, and an
    // administrator whose id is not among them, goes through reportedCase.
    const deleted = administersCases(person) ? deletedCase(caseId) : undefined;
    const consultation = deleted ?? reportedCase(state, person, caseId);
    const { id, exchange, questionnaire } = consultation;
    const underway = reportToCome(state, person, consultation);
    // A sent report, one underway or an answered questionnaire is enough on its own; only a case
    // with none of the three is refused.
    if (!exchange.report && !underway && !questionnaire?.answer) throw new Refusal(404, "This case has no report yet.");
    const uploads = attachmentsOf(person, consultation, underway);
    // The journal entry and the archive are made inside the callback, so asking for the link does
    // not by itself count as a download in this code.
    return state.downloads.offer(`report ${id}`, uploads, () => {
      state.journal.record({ event: "download_report", person, consultation });
      return archiveOf(person, consultation, uploads, underway);
    });
  });

  app.get("/consultation/reportZipDownload", ({ query }, reply) => sendDownload(reply, state, query));

  app.get("/consultation/deletedReportZipDownload", ({ session: { person }, query }, reply) => {
    const { caseId } = texts(query, "caseId");
    const deleted = deletedCase(caseId);
    if (!deleted || !readsDeleted(state, person, deleted)) throw new Refusal(404, "There is no such report.");
    const uploads = attachmentsOf(person, deleted);
    // Nothing passes through state.downloads.offer on this route, so the uploads are checked here,
    // before the journal records a download.
    if (uploads.some(isInfected)) throw new Refusal(400, "One of the files holds a virus.");
    state.journal.record({ event: "download_report", person, consultation: deleted });
    return sendFile(reply, archiveOf(person, deleted, uploads));
  });

  /** Not what people throw away. */
  const deletedCase = (id: string): Case | undefined =>
    state.cases.deleted.find((each) => String(each.id) === id && state.journal.timeOf("delete_case", each));

  /** What the folder lists, and what went with a question or a report. */
  function attachmentsOf(person: Person, { folder, exchange }: Case, underway?: WrittenReport): Upload[] {
    const sent = new Set([...exchange.questions, ...exchange.reports].flatMap(({ files }) => files));
    // Hiding a file does not take it out of a report it went with: a hidden file stays if a
    // question or report sent it, and drops out otherwise.
    const listed = visibleFiles(state, person, folder).filter((file) => !file.record.hidden || sent.has(file));
    // A file of the report underway may be listed in the folder as well. The Set keeps one of the
    // two, so three listed files and two underway, one of them shared, give four uploads.
    return [...new Set([...listed, ...(underway?.files ?? [])])].map(({ upload }) => upload);
  }

  function archiveOf(person: Person, consultation: Case, uploads: Upload[], underway?: WrittenReport): Upload {
    const withAnswers = readsAnswers(state, person, consultation);
    const written = textOfCase(consultation, { underway, withOpenQuestion: true, withAnswers });
    // An empty part is dropped before joining, so the text does not begin or end with stray blank
    // lines.
    const text = [written, textOfRequest(consultation)].filter(Boolean).join("\n\n");
    return fileArchive(`Case ${consultation.id}.zip`, uploads, { "Report.txt": strToU8(text) });
  }
}
