/*
 * Carries out what a patient may do by a link: open it, prove the date of birth, send answers and
 * pictures, leave and rate a video consultation, and fetch a report. Apart from the first GET,
 * which works with the code alone, the patient's requests pass through proven, which hands code
 * and date to provenInteraction. Without a date, the exchange of files and the reports turn to the
 * signed-in person instead. Where a route here changes an interaction directly,
 * announceInteraction follows the change.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { PatientInteraction } from "../../../src/js/common/records/patients/PatientInteraction";
import { isUpload, texts, type Upload } from "../../fields";
import { readsAnswers, reportedCase } from "../../state/cases/caseAccess";
import { textForPatient, textOfCase } from "../../state/cases/caseText";
import type { Answers } from "../../state/cases/formAnswers";
import { mustBeAccepted } from "../../state/files/folders";
import { textPages } from "../../state/files/textPages";
import type { Interaction } from "../../state/patients/Interaction";
import {
  announceInteraction,
  caseOfLink,
  describeForPatient,
  ownInteraction,
  provenInteraction,
} from "../../state/patients/interactions";
import { expireIfLate, hasReceiver, receiveSubmission } from "../../state/patients/patientAnswers";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";

type OpenedLink = Pick<PatientInteraction, "success" | "code" | "type" | "status">;

/** What a patient does by a link: without an account, but each time with the date of birth. */
export function patientLinkRoutes(app: FastifyInstance, state: State): void {
  /** Whoever has the link may know no more than what it is for. */
  app.get("/patients/interactions/:code", ({ params }): OpenedLink => {
    const interaction = state.interactions.withCode(texts(params, "code").code);
    if (!interaction) return { success: false };
    // Comes before the fields are read, so that the checks below see a link that has just expired
    // as it is now.
    expireIfLate(state, interaction);
    const { code, type, status, questionnaireCase, isAwaited } = interaction;
    // A link that still waits for answers is closed when nobody is left to receive them. One that
    // is already answered is not affected.
    const isInVain = isAwaited && !hasReceiver(state, interaction);
    if (status === "Pending" || questionnaireCase?.questionnaire?.isExpired || isInVain) return { success: false };
    if (!interaction.opened) {
      interaction.open();
      announceInteraction(state, interaction);
    }
    return { success: true, code, type, status };
  });

  app.post("/patients/interactions/:code", (request): PatientInteraction => {
    const interaction = proven(request);
    // Just the first proof is recorded and announced; a patient who enters the date again simply
    // gets the description.
    if (!interaction.proved) {
      interaction.prove();
      announceInteraction(state, interaction);
    }
    return describeForPatient(state, interaction);
  });

  app.get("/patients/interactions/folder/:code", (request) => describeForPatient(state, proven(request)));

  for (const name of ["photos", "submitQuestionnaire"]) {
    app.post(`/patients/interactions/:code/${name}`, (request) => {
      const { body } = request;
      const { consented, responseCount, imagesCount } = texts(body, "consented", "responseCount", "imagesCount");
      // Arguments are evaluated from left to right, so a wrong date is refused before a missing
      // file or a bad count is noticed.
      receiveSubmission(state, proven(request), {
        uploads: uploadsIn(body, imagesCount),
        consented: consented === "true",
        answers: Array.from({ length: countIn(responseCount) }, (_, set) => answersIn(body, set)),
      });
      return { success: true };
    });
  }

  /** Both sides show each other files while they talk. Nobody is asked about teaching there, whatever `consented` says. */
  app.post("/patients/interactions/:code/virtualFiles", (request) => {
    const { body } = request;
    const { dateOfBirth, filesCount } = texts(body, "dateOfBirth", "filesCount");
    // The date of birth tells the two sides apart: whoever sends one must prove it, and whoever
    // sends none must own the interaction.
    const isPatient = dateOfBirth !== "";
    const interaction = isPatient ? proven(request) : ofClinician(request);
    const { type, isOver, owner, folder } = interaction;
    // The end of the consultation stops the patient alone; the clinician can still add files
    // afterwards.
    if (type !== "videoconference" || (isPatient && isOver)) throw new Refusal(409, "This consultation is over.");

    const uploads = uploadsIn(body, filesCount);
    // All files are checked before the first is stored, so that one refused file does not leave
    // the others behind.
    uploads.forEach(mustBeAccepted);
    const origin = isPatient ? { uploadFromPatient: true } : { uploadFromDoctor: true };
    for (const [index, upload] of uploads.entries()) {
      // Marks go by position: sensitiveFlag0 belongs to file0, sensitiveFlag1 to file1.
      const name = `sensitiveFlag${index}`;
      const marks = { ...origin, sensitiveFlag: texts(body, name)[name] === "true" };
      state.folders.store(folder, upload, marks, isPatient ? undefined : owner);
    }
    announceInteraction(state, interaction);
    if (isPatient) state.topics.push(owner.id, { type: "newfile" });
    return { success: true };
  });

  app.post("/patients/completeVideoCall", (request) => {
    const interaction = proven(request);
    if (interaction.type !== "videoconference") throw new Refusal(400, "This link is for no video consultation.");
    // Ends the consultation, after which evaluateDoctor accepts a rating.
    interaction.cancel();
    announceInteraction(state, interaction);
    return { success: true };
  });

  app.post("/patients/evaluateDoctor", (request) => {
    const interaction = proven(request);
    const { star, comment } = texts(request.body, "star", "comment");
    if (interaction.type !== "videoconference" || interaction.status !== "Completed") {
      throw new Refusal(409, "A consultation can be rated when it is over.");
    }
    // The whole text must be a single digit, so "0", "6" and "4.5" are refused before Number is
    // used.
    if (!/^[1-5]$/.test(star)) throw new Refusal(400, "A rating has one to five stars.");
    interaction.rating = { star: Number(star), comment };
    announceInteraction(state, interaction);
    return { success: true, evaluateStar: Number(star) };
  });

  for (const name of ["downloadReportPdf", "downloadDoctorReportPdf"]) {
    app.get(`/consultation/${name}`, (request, reply) => {
      const { attach, dateOfBirth } = texts(request.query, "attach", "dateOfBirth");
      const file = dateOfBirth ? reportForPatient(request) : reportForReader(request);
      // With the general type browsers save the file instead of showing it.
      return sendFile(reply, attach === "true" ? { ...file, type: "application/octet-stream" } : file);
    });
  }

  function reportForPatient(request: FastifyRequest): Upload {
    const link = proven(request);
    const consultation = caseOfLink(link);
    // The second argument tells whether the text is for the patient. It is false for the report
    // links of doctors and specialists.
    const text = textForPatient(consultation, link.type === "download_report");
    return textPages(`Report ${consultation.id}.pdf`, "Your report", text);
  }

  /** Whoever is signed in and reads the case anyway needs no date of birth for it. */
  function reportForReader({ session: { person }, query }: FastifyRequest): Upload {
    const { id } = caseOfLink(state.interactions.withCode(texts(query, "code").code));
    // The code merely leads to the case; reportedCase decides whether this person may have its
    // report, before anything is entered in the journal.
    const consultation = reportedCase(state, person, String(id));
    state.journal.record({ event: "download_report", person, consultation });
    // Having the report does not imply reading the patient's answers, so that right is asked for
    // separately.
    const withAnswers = readsAnswers(state, person, consultation);
    return textPages(`Report ${id}.pdf`, `Report of case ${id}`, textOfCase(consultation, { withAnswers }));
  }

  /** The code is a part of the address or a field, as the request goes. */
  function proven({ params, query, body }: FastifyRequest): Interaction {
    // Later objects win when they are merged: a code in the address overrides one in the body, and
    // the body overrides the query.
    const fields = texts({ ...(query as object), ...(body as object), ...(params as object) }, "code", "dateOfBirth");
    return provenInteraction(state, fields.code, fields.dateOfBirth);
  }

  function ofClinician({ params, session: { person } }: FastifyRequest): Interaction {
    const interaction = state.interactions.withCode(texts(params, "code").code);
    return ownInteraction(state, person, String(interaction?.id));
  }
}

const MAX_COUNT = 100;

/**
 * An empty text counts as 0 and "100" is the highest count; "101", "-1", "2.5" and "x" are refused
 * with 400. The limit also bounds the arrays that are built from a count.
 */
function countIn(text: string): number {
  const count = Number(text || 0);
  if (!Number.isInteger(count) || count < 0 || count > MAX_COUNT) throw new Refusal(400, "This is no number of parts.");
  return count;
}

function uploadsIn(body: unknown, count: string): Upload[] {
  const fields = body as Record<string, unknown>;
  // A count of 2 demands file0 and file1. A gap is refused, and a name sent as fileName0 takes
  // precedence over that of the upload.
  return Array.from({ length: countIn(count) }, (_, index) => {
    const upload = fields[`file${index}`];
    if (!isUpload(upload)) throw new Refusal(400, "Some of the files did not arrive.");
    return { ...upload, name: texts(body, `fileName${index}`)[`fileName${index}`] || upload.name };
  });
}

/**
 * Reads one answer of one set on demand: set 1 and the field id 7 lead to the form field
 * "1.fields_7".
 */
const answersIn =
  (body: unknown, set: number): Answers =>
  (fieldId) => {
    const name = `${set}.fields_${fieldId}`;
    return texts(body, name)[name];
  };
