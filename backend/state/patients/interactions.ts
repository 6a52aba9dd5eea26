import dayjs from "dayjs";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import type {
  ConsultationNote,
  LiveVirtualConsultation,
  PatientInteraction,
  VirtualConsultation,
} from "../../../src/js/common/records/patients/PatientInteraction";
import { SHOWN_DATE, toIsoDate } from "../../../src/js/common/utils/times/dates";
import type { Case } from "../cases/Case";
import { looksAfterCases, worksAt } from "../cases/caseAccess";
import { describeFolder } from "../cases/caseRecord";
import { written } from "../cases/exchangeRecord";
import type { Folders } from "../files/folders";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { Interaction, type InteractionType } from "./Interaction";
import { describeWithPractice } from "./patientForCase";
import type { Patient } from "./patients";

/** The links by which patients take part. */
export class Interactions {
  readonly #interactions: Interaction[] = [];
  #lastId = 400;

  constructor(private readonly folders: Folders) {}

  begin(type: InteractionType, owner: Person, patient: Patient): Interaction {
    this.#lastId += 1;
    const folder = this.folders.create(patient, owner);
    const begun = new Interaction(this.#lastId, type, owner, patient, folder);
    folder.interaction = begun;
    this.#interactions.push(begun);
    return begun;
  }

  /** In the order in which they were begun. */
  list(): readonly Interaction[] {
    return this.#interactions;
  }

  withId(id: number): Interaction | undefined {
    return this.#interactions.find((each) => each.id === id);
  }

  withCode(code: string): Interaction | undefined {
    return this.#interactions.find((each) => each.code === code);
  }
}

/** Whoever leaves the practice leaves its patients there. */
const isOwner = (state: State, person: Person, { owner, patient }: Interaction): boolean =>
  owner.id === person.id && worksAt(state, person, patient.practice);

export const interactionsOf = (state: State, person: Person): Interaction[] =>
  state.interactions.list().filter((each) => isOwner(state, person, each));

/** Nobody else talks in the clinician's place, or reads what the patient has answered. */
export function ownInteraction(state: State, person: Person, asked: string): Interaction {
  const found = state.interactions.withId(Number(asked));
  if (!found) throw new Refusal(404, "There is no such link.");
  if (!isOwner(state, person, found)) throw new Refusal(403, "This patient was invited by somebody else.");
  return found;
}

/** Whoever looks after the practice's cases sends a link again for the clinician. */
export function resendableInteraction(state: State, person: Person, asked: string): Interaction {
  const found = state.interactions.withId(Number(asked));
  const isTheirs = found?.questionnaireCase && looksAfterCases(state, person, found.patient.practice);
  return isTheirs ? found : ownInteraction(state, person, asked);
}

/** The link of whoever knows its code and the patient's date of birth, written "DD/MM/YYYY". */
export function provenInteraction({ interactions }: State, code: string, dateOfBirth: string): Interaction {
  const found = interactions.withCode(code);
  if (!found) throw new Refusal(404, "This link leads nowhere.");
  const { attempts, patient } = found;
  if (attempts.left <= 0) throw new Refusal(429, "Too many wrong dates of birth. Please try again in ten minutes.");
  const born = toIsoDate(dateOfBirth);
  if (!born || born !== patient.details.dateOfBirth) {
    attempts.fail();
    throw new Refusal(403, "This is not the patient's date of birth.");
  }
  return found;
}

const REPORTS = ["download_report", "doctor_download_report", "specialist_download_report"];

/** Whose report the link is for. */
export function caseOfLink(link: Interaction | undefined): Case {
  if (!link?.reportedCase || !REPORTS.includes(link.type)) throw new Refusal(404, "There is no report here.");
  return link.reportedCase;
}

/** To be called after every change: the clinician's room asks again, and nobody stays in one that is closed. */
export function announceInteraction({ topics, videoRooms }: State, changed: Interaction): void {
  if (changed.type !== "videoconference") return;
  if (changed.isOver) videoRooms.close(roomOf(changed));
  topics.push(changed.owner.id, { type: "virtualconsultation" });
}

/** As its clinician sees it. */
export function describeInteraction(state: State, shown: Interaction): PatientInteraction {
  const { invitation, owner, patient, folder, type, isOver, roomNotes } = shown;
  const isRunning = type === "videoconference" && !isOver;
  return {
    ...describeForBoth(shown),
    patient: describeWithPractice(state, patient),
    folder: describeFolder(state, owner, folder),
    notes: roomNotes?.notes ?? null,
    proxy: invitation.proxyName !== undefined,
    proxyName: invitation.proxyName ?? null,
    ...(isRunning && { twilioVideoToken: state.videoRooms.tokenFor(roomOf(shown), owner.id) }),
  };
}

/** As the patient sees it who has given the date of birth: without the clinician's notes. */
export function describeForPatient(state: State, shown: Interaction): PatientInteraction {
  const { patient, type, status, invitation } = shown;
  const { firstName, surname } = patient.details;
  const isConsultation = type === "videoconference";
  const isAdmitted = isConsultation && status === "Engaged";
  return {
    ...describeForBoth(shown),
    success: true,
    patient: { id: patient.id, firstName, surname },
    folder: isConsultation ? describeSharedFolder(state, shown) : null,
    questionnaire: invitation.questionnaire ?? null,
    secondaryQuestionnaire: invitation.secondaryQuestionnaire ?? null,
    secondaryQuestionnaireMode: invitation.secondaryQuestionnaireMode ?? null,
    ...(isAdmitted && { twilioVideoToken: state.videoRooms.tokenFor(roomOf(shown), "patient") }),
  };
}

function describeForBoth(shown: Interaction): Omit<PatientInteraction, "patient"> {
  const { id, code, type, status, opened, proved, rating, invitation } = shown;
  return {
    id,
    code,
    type,
    status,
    dateOpenedLink: opened ? written(opened) : null,
    dateInteracted: proved ? written(proved) : null,
    evaluateStar: rating?.star ?? null,
    recorded: invitation.recorded ?? false,
  };
}

/** What the patient has open takes the place of what the clinician looks at: the viewer goes by it. */
export function describeSharedFolder(state: State, { owner, folder }: Interaction): PatientFolderRecord {
  const { files = [], specialistSelectedFileId, ...described } = describeFolder(state, owner, folder);
  return {
    ...described,
    files: files.filter(({ hidden }) => !hidden),
    selectedFileId: specialistSelectedFileId,
    specialistSelectedFileId,
    unreadFileIds: [],
  };
}

/** One that has ended, for its clinician's list. */
export function describePastConsultation(state: State, shown: Interaction): VirtualConsultation {
  const { id, patient, owner, folder, rating, admitted, ended = shown.created } = shown;
  return {
    id,
    patient: describeWithPractice(state, patient),
    notes: notesOf(shown),
    duration: admitted ? ended - admitted : 0,
    dateCompleted: written(ended),
    evaluateStar: rating?.star ?? null,
    evaluateComments: rating?.comment ?? null,
    folder: describeFolder(state, owner, folder),
  };
}

/** What was written in the room comes before what was added later. */
function notesOf({ roomNotes, notes }: Interaction): ConsultationNote[] {
  return roomNotes?.notes ? [roomNotes, ...notes] : notes;
}

export function describeLiveConsultation({ id, patient, invited }: Interaction): LiveVirtualConsultation {
  return {
    patient: { fullName: patient.fullName, nhsNumber: patient.nationalNumber },
    inviteDate: invited ? dayjs(invited).format(`${SHOWN_DATE} HH:mm`) : undefined,
    reOpenLink: `#/videoconsultation/${patient.id}/${id}`,
  };
}

const roomOf = ({ id }: Interaction) => `consultation ${id}`;
