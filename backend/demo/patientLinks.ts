/*
 * Adds the links through which patients and outside clinicians take part: video consultations,
 * requests for pictures and answers, and reports to download. Each starts as an interaction of a
 * demo person with a patient and is taken through its steps as if it were used, some to the end
 * and others only part of the way. For past ones the times are overwritten afterwards. Cases with
 * questionnaires must already be in the state, because linkQuestionnaires connects them, and so
 * must an answered case for the reports.
 */
import type { FieldAnswer } from "../../src/js/common/records/forms/ReferralForm";
import type { Upload } from "../fields";
import type { Interaction, InteractionType, Invitation } from "../state/patients/Interaction";
import { receiveSubmission } from "../state/patients/patientAnswers";
import { inviteByCase, invitePatient } from "../state/patients/patientInvitations";
import type { Organisation } from "../state/people/organisations";
import type { State } from "../state/State";
import { DAY, HOUR, hoursAgo, picture } from "./caseParts";
import { SYMPTOMS_FORM } from "./clinicForms";
import { letter, recording } from "./files/attachments";
import { ORGANISATIONS } from "./organisations";
import { demoPerson } from "./people";
import { PICTURE_QUESTIONNAIRE, SKIN_QUESTIONNAIRE } from "./questionnaires";
import { NHS_NUMBERS } from "./register";

/**
 * In the same unit as HOUR, so that it can be added to times from hoursAgo.
 */
const MINUTE = HOUR / 60;

/**
 * Minutes are the length from admission to the end. The first note is the one from the room
 * itself; further ones count as written later.
 */
type PastConsultation = {
  patient: string;
  daysAgo: number;
  minutes: number;
  notes?: string[];
  rating?: { star: number; comment: string };
  fromDoctor?: Upload;
  fromPatient?: Upload;
  recorded?: boolean;
};

/**
 * Newest first. A patient may appear twice, as the one with the rash does, 1 and 15 days ago.
 */
const PAST: PastConsultation[] = [
  {
    patient: NHS_NUMBERS.usual,
    daysAgo: 1,
    minutes: 12,
    notes: ["The rash on both shins has faded. Carry on with the ointment every other day."],
    rating: { star: 5, comment: "So much easier than the bus." },
    fromPatient: picture("Left shin.svg", "#e3b59a", "#a8674f"),
    fromDoctor: letter(),
    recorded: true,
  },
  {
    patient: "9434765870",
    daysAgo: 3,
    minutes: 8,
    notes: [
      "Headaches twice a week, no aura. Neurological questions all answered with no.",
      "He rang: the diary is on its way by post.",
      "Diary received. It fits tension headache.",
    ],
    rating: { star: 4, comment: "" },
  },
  { patient: "9000000009", daysAgo: 4, minutes: 6 },
  { patient: "9000000017", daysAgo: 8, minutes: 15, notes: ["His daughter helped with the telephone."] },
  { patient: "9000000025", daysAgo: 10, minutes: 9, fromPatient: picture("Right ear.svg", "#e7bda4", "#c0563f") },
  { patient: NHS_NUMBERS.usual, daysAgo: 15, minutes: 11, notes: ["New rash on both shins, itching at night."] },
  { patient: "9000000033", daysAgo: 21, minutes: 5, rating: { star: 2, comment: "The sound kept breaking up." } },
  { patient: "9000000041", daysAgo: 26, minutes: 14 },
  { patient: "9000000068", daysAgo: 33, minutes: 7, notes: ["Blood pressure at home 138/84."] },
  { patient: "9000000076", daysAgo: 47, minutes: 10 },
  { patient: "9434765927", daysAgo: 60, minutes: 13, notes: ["Repeat prescription discussed."] },
];

/** In the order of the questions. */
const SKIN_ANSWERS: FieldAnswer[] = [
  "A red, scaling patch on my right elbow, larger than last month.",
  "Yes",
  "Hydrocortisone 1%",
  10,
];

/** By which patients take part: consultations, and requests for pictures and answers. Their messages are in the outbox. */
export function addPatientLinks(state: State): void {
  const { interactions } = state;
  for (const consultation of PAST) addPast(consultation);
  addRunning();
  // Gives the questionnaires of the cases above their links, in place of the provisional ids they
  // were created with.
  linkQuestionnaires(state);

  // Uses begin directly, since invite is bound to the referrer and to Abbey Lane.
  const questioned = begin("photo", "partner", "9000000203", ORGANISATIONS.brookStreet);
  inviteByCase(state, questioned, { phoneNumber: "07700000203", questionnaire: SKIN_QUESTIONNAIRE });

  invite("photo", "9000000033", { message: "Please send us a photo of the mole on your back." });
  invite("photo", "9000000041", {
    message: "Please send us photos of your hands, and tell us about each of them.",
    questionnaire: SYMPTOMS_FORM,
    secondaryQuestionnaire: PICTURE_QUESTIONNAIRE,
    secondaryQuestionnaireMode: "PerFile",
  });
  addAnswered();
  addReports();

  function begin(
    type: InteractionType,
    who: string,
    nhsNumber: string,
    practice: Organisation = ORGANISATIONS.abbeyLane,
  ) {
    const patient = state.patients.withNumber(practice, nhsNumber);
    // A wrong number stops the whole start, so a mistake in the tables shows at once instead of
    // leaving a gap.
    if (!patient) throw new Error(`The demonstration has no patient ${nhsNumber} there.`);
    return interactions.begin(type, demoPerson(state, who), patient);
  }

  function invite(type: InteractionType, nhsNumber: string, invitation: Invitation = {}): Interaction {
    const link = begin(type, "referrer", nhsNumber);
    // The number is made from the last six digits: 9000000033 gives 07700000033. The invitation is
    // spread last and can replace it, even with undefined.
    invitePatient(state, link, { phoneNumber: `07700${nhsNumber.slice(-6)}`, ...invitation });
    return link;
  }

  // Plays a finished consultation through its steps and then moves it into the past.
  function addPast({ patient, daysAgo, minutes, ...past }: PastConsultation): void {
    const { notes = [], rating, fromDoctor, fromPatient, recorded } = past;
    const held = begin("videoconference", "referrer", patient);
    // For 1 day and 12 minutes the patient was admitted 24 hours ago and the end came 23 hours and
    // 48 minutes ago.
    const admitted = hoursAgo(0) - daysAgo * DAY;
    const ended = admitted + minutes * MINUTE;
    held.invite({ recorded });
    held.prove();
    held.admit();
    held.complete();
    const opened = admitted - 2 * MINUTE;
    // Has to follow the steps, so that these times are the ones that stay: invited an hour before
    // admission, opened and proved two minutes before it.
    Object.assign(held, { invited: admitted - HOUR, opened, proved: opened, admitted, ended, rating });

    const [written, ...later] = notes;
    // Without notes there is no first one, and the room notes stay unset.
    if (written) held.roomNotes = { dateCreated: ended, notes: written };
    // Four hours apart: of three notes, the second is dated four hours after the end and the third
    // eight.
    held.notes.push(...later.map((text, index) => ({ dateCreated: ended + (index + 1) * 4 * HOUR, notes: text })));
    // The doctor's file is stored in the owner's name; the patient's has no person to name.
    const files = [
      ...(fromDoctor ? [state.folders.store(held.folder, fromDoctor, { uploadFromDoctor: true }, held.owner)] : []),
      ...(fromPatient ? [state.folders.store(held.folder, fromPatient, { uploadFromPatient: true })] : []),
      ...(recorded ? [storeRecording(held)] : []),
    ];
    for (const { record, seenBy } of files) {
      record.dateCreated = ended;
      // The owner counts as having seen the files, so old consultations do not show up as news.
      seenBy.add(held.owner.id);
    }
  }

  function storeRecording({ id, folder }: Interaction) {
    // The id in the name and in the metadata tells which consultation the film belongs to.
    const film = { ...recording(), name: `Consultation ${id}.mp4` };
    return state.folders.store(folder, film, { metadata: { videoConsultationId: id } });
  }

  /** Both sides find each other at once, whoever comes first. */
  function addRunning(): void {
    // Admitted but not completed, so the consultation is still going on.
    const running = invite("videoconference", NHS_NUMBERS.usual);
    running.open();
    running.prove();
    running.admit();
  }

  /** It waits in the referrer's files. */
  function addAnswered(): void {
    const link = invite("questionnaire", "9000000068", { questionnaire: SKIN_QUESTIONNAIRE });
    link.open();
    link.prove();
    // Answers are asked for by field id as text. The position of that field in the questionnaire
    // picks the answer, so the third field gets the third entry of SKIN_ANSWERS. An unknown id
    // gives index -1 and therefore undefined.
    receiveSubmission(state, link, {
      uploads: [picture("Right elbow.svg", "#dfae92", "#b4593f")],
      consented: true,
      answers: [(fieldId) => SKIN_ANSWERS[SKIN_QUESTIONNAIRE.fields.findIndex(({ id }) => String(id) === fieldId)]],
    });
  }

  /** For the patient by telephone, and by e-mail for two clinicians who know the date of birth. */
  function addReports(): void {
    const { id } = demoPerson(state, "referrer");
    // Takes the referrer's first case whose report was entered by a person. If there is none, no
    // report links are added.
    const reportedCase = state.cases
      .list()
      .find(({ requester, exchange }) => requester.id === id && exchange.report?.entry.person);
    if (!reportedCase) return;
    const { nhsNumber } = reportedCase.patient;
    const message = "A report is ready for you. Please open this link:";
    // The explicit undefined removes the telephone number that invite would otherwise make up from
    // the patient's number, which leaves the e-mail address alone.
    const byEmail = { message, phoneNumber: undefined, emailAddress: "outside.clinic@nhs.net" };
    invite("doctor_download_report", nhsNumber, byEmail).reportedCase = reportedCase;
    invite("specialist_download_report", nhsNumber, byEmail).reportedCase = reportedCase;
    // Keeps the number made by invite, so this link goes to the patient's telephone.
    const own = invite("download_report", nhsNumber, { message });
    own.reportedCase = reportedCase;
    // The page offers the report only of a link that asks for nothing more.
    own.complete();
  }
}

/** The cases of questionnaires that were sent earlier: one was answered, the link of the other has timed out. */
export function linkQuestionnaires({ cases, interactions }: State): void {
  // Can run more than once: a case whose questionnaire id already belongs to an interaction is
  // passed over.
  for (const consultation of cases.list()) {
    const { questionnaire, requester, patient, created } = consultation;
    if (!questionnaire || interactions.withId(questionnaire.id)) continue;
    const { form, phoneNumber, answer } = questionnaire;
    const link = interactions.begin("questionnaire", requester, patient);
    link.invite({ phoneNumber, questionnaire: form });
    // The invitation is dated to the creation of the case, and the link gets its way back to the
    // case.
    Object.assign(link, { invited: created, questionnaireCase: consultation });
    // From here on the case finds its link by this id, and the provisional one is gone.
    questionnaire.id = link.id;
    // Without an answer the link stays as invited, with its old date.
    if (!answer) continue;
    link.complete();
    // Replaces the end with the time of the answer, and so has to come after complete.
    link.ended = answer.entry.at;
    link.responses.push({ form, fieldValues: answer.fieldValues });
  }
}
