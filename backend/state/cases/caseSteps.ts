/*
 * Defines what people can do with a case and checks that they may. Each entry of caseSteps pairs a
 * kind of person from TAKERS with a function that changes the case; whoever doesn't belong to that
 * kind gets a Refusal with 403 before the function runs. A step that doesn't fit the case as it
 * stands usually answers false instead of throwing. Wrapped in step, a successful change is
 * announced together with how the case stood before; wrapped in unannounced, it is left to the
 * function to tell anybody.
 */
import { randomInt } from "node:crypto";
import type { Upload } from "../../fields";
import { noteIfAllBusy } from "../calls/callCapacity";
import { rungFor } from "../calls/rungSpecialists";
import type { Folder, StoredFile } from "../files/folders";
import type { Person } from "../people/people";
import type { Session } from "../people/sessions";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { type Choice, caseSettingsOf } from "../services/choice";
import { isStaffed } from "../services/specialists";
import type { Case, GpSystem } from "./Case";
import {
  answersFor,
  concernsService,
  hasReferrer,
  hasRight,
  isAtService,
  isForSecretary,
  isOwn,
  isReferrerOf,
  isSent,
  isWriter,
  looksAfterCases,
  managesCase,
  managesDrafts,
  refersPatients,
  secretaryOf,
  seesPatients,
  specialistsOf,
  worksAt,
} from "./caseAccess";
import { deleteDraft } from "./caseDeletion";
import { mailAccessCode, mailReferral, remindSpecialists, requestAccessCode, tellOfRetraction } from "./caseMails";
import { announce, type Command } from "./caseNews";
import type { Redirection } from "./Exchange";
import { abandonSubmission, resolveFailure, submitToErs } from "./ersReleases";
import type { CaseReview } from "./Feedback";
import { type Answers, answersOn } from "./formAnswers";
import { changePatientStatus } from "./patientFlow";
import { changeForm, queueReport, saveAnswer, saveDraft, sendReport, undoReport } from "./reporting";

/** Who wants to take a step, and with which case. `session`: for those that depend on what was read there. */
export type Situation = { state: State; person: Person; consultation: Case; session?: Session };

type Rule<Answer> = (state: State, person: Person, consultation: Case) => Answer;
type Taker = { includes: Rule<boolean>; refusal: string | Rule<string> };

/**
 * The keys are what step and unannounced accept. With satisfies instead of a type annotation they
 * stay literal, so a misspelt taker doesn't compile. The rules are asked at each step, not once
 * per session: a right that has been lost counts at the next one.
 */
const TAKERS = {
  /** The referrer, or the assistant who prepared the case. */
  requester: { includes: isReferrerOf, refusal: "This is somebody else's case." },
  /** Others may have sent the patient a questionnaire, too. A colleague goes on with the answers for whoever has left. */
  referrer: {
    // Both halves are needed. A colleague gets through while no service is chosen and the referrer
    // has gone; once there is a choice, or as long as the referrer is there, it takes
    // isReferrerOf. Even the referrer is turned away if they don't refer patients at this
    // practice.
    includes: (state, person, consultation) =>
      (isReferrerOf(state, person, consultation) || (!consultation.choice && !hasReferrer(state, consultation))) &&
      refersPatients(state, person, consultation.patient.practice),
    // Tells the two halves of the rule apart: those who may refer patients have failed for not
    // being the referrer, the others for not being such a clinician.
    refusal: (state, person, { patient }) =>
      refersPatients(state, person, patient.practice)
        ? "Only the clinician who has asked the patient can make a case of the answers. Other clinicians can attach them to a new case."
        : "Only clinicians refer patients.",
  },
  /** Or the practice's secretary who completes it for them. */
  writer: {
    // Being the writer doesn't suffice for somebody who doesn't work at the patient's practice.
    includes: (state, person, consultation) =>
      isWriter(state, person, consultation) && worksAt(state, person, consultation.patient.practice),
    refusal: "This is somebody else's case.",
  },
  secretary: {
    includes: (state, person, { patient }) => managesDrafts(state, person, patient.practice),
    refusal: "Only the practice's secretaries may do this.",
  },
  /** Or whoever looks after the practice's cases. */
  caretaker: {
    includes: (state, person, consultation) =>
      isReferrerOf(state, person, consultation) || looksAfterCases(state, person, consultation.patient.practice),
    refusal: "This is somebody else's case.",
  },
  practice: {
    includes: (state, person, { patient }) => seesPatients(state, person, patient.practice),
    refusal: "Only the patient's practice may do this.",
  },
  service: { includes: isAtService, refusal: "Only the service's specialists may do this." },
  /** As long as none of them has claimed it, or the one who has. */
  freeService: {
    // An unclaimed case has undefined here and is open to everybody at the service. Held by
    // specialist 7, it lets 7 through and refuses 8.
    includes: (state, person, consultation) =>
      isAtService(state, person, consultation) && [undefined, person.id].includes(consultation.specialist?.id),
    refusal: "Another specialist holds the case.",
  },
  /** Before its time comes, the case is not with the service. */
  bookedSpecialist: {
    // Compares with the specialist directly, as isAtService would not hold yet. The case must be
    // booked, too: holding an ordinary call doesn't open its room this way.
    includes: (_state, person, { booked, specialist }) => booked && person.id === specialist?.id,
    refusal: "This call was booked with somebody else.",
  },
  /** Pages save what they leave, also when the case has gone to a colleague: they learn that it was not kept. */
  author: {
    includes: (state, person, consultation) =>
      isAtService(state, person, consultation) || person.id === consultation.specialist?.id,
    refusal: "Only the service's specialists may do this.",
  },
  /** Every service that has reported on it. */
  services: {
    includes: concernsService,
    refusal: "Only specialists of a service that has seen the case may do this.",
  },
  /** The one of the service's specialists who has claimed it. */
  holder: {
    includes: (state, person, consultation) =>
      isAtService(state, person, consultation) && person.id === consultation.specialist?.id,
    refusal: "Only the specialist who holds the case may do this.",
  },
  manager: { includes: managesCase, refusal: "Only the service's managers may do this." },
  ersManager: {
    includes: (state, person, consultation) => managesCase(state, person, consultation, "canBookErs"),
    refusal: "Only those who release the service's cases to e-RS may do this.",
  },
  /** Also when the case has gone on to another service since. */
  patientManager: {
    includes: (state, person, consultation) => hasRight(state, person, consultation, "canManagePatientFlow"),
    refusal: "Only those who follow the service's patients may do this.",
  },
} satisfies Record<string, Taker>;

/** All that people do with a case, and who may do it. Each step tells whether it could be taken. */
export const caseSteps = {
  fillIn: step("writer", fillIn),
  becomeWritten: step("writer", ({ person, consultation }) => consultation.becomeWritten(person)),
  turnIntoCase: step("referrer", ({ person, consultation }, choice: Choice) =>
    consultation.turnIntoCase(person, choice),
  ),
  resendQuestionnaire: step("caretaker", ({ person, consultation }) => consultation.resendQuestionnaire(person)),
  /** By the practice's secretaries; with false it is the referrer's alone. */
  wantReview: step("writer", ({ state, person, consultation }, isWanted: boolean) =>
    // Nobody else would go on with it for a referrer who has left.
    consultation.review.want(person, secretaryOf(state, consultation), isWanted || !hasReferrer(state, consultation)),
  ),
  claimDraft: step("secretary", ({ state, person, consultation }) =>
    consultation.review.claim(person, secretaryOf(state, consultation), isForSecretary(state, person, consultation)),
  ),
  returnDraft: step("writer", ({ person, consultation }) => consultation.review.handBack(person)),
  send: step("writer", ({ state, person, consultation }) => {
    const isSent = consultation.send(person);
    const booking = state.bookings.of(consultation);
    // Whoever was booked may have left since, or be away once that time is over.
    const isInTime = booking && state.journal.now <= booking.to;
    // The booked specialist gets the case straight away if the booking isn't over, its last moment
    // included, and they still answer for the chosen service. Otherwise it arrives unclaimed, for
    // any of the service's specialists.
    const isThere = isInTime && answersFor(state, booking.specialist, consultation.choice);
    if (isSent && isThere) consultation.claim(booking.specialist);
    // What the mail comes to doesn't alter the answer: the case is sent either way. mailAgain, in
    // contrast, passes the result on.
    if (isSent) mailReferral(state, consultation);
    return isSent;
  }),
  mailAgain: step("writer", ({ state, consultation }) => mailReferral(state, consultation)),
  call: step("requester", ({ state, person, consultation }, callback: boolean) => {
    const isRung = consultation.calls.start(person, rungFor(state, consultation), callback);
    if (isRung && !callback) noteIfAllBusy(state, consultation);
    return isRung;
  }),
  book: step("requester", ({ person, consultation }, specialist: Person) =>
    consultation.calls.book(person, specialist, consultation.type === "CALL" ? newPin() : undefined),
  ),
  invite: step("requester", ({ state, person, consultation }) => {
    const isOpen = consultation.calls.openRoom(person, rungFor(state, consultation));
    if (isOpen) noteIfAllBusy(state, consultation);
    return isOpen;
  }),
  openRoom: step("requester", openRoom),
  joinRoom: step("bookedSpecialist", openRoom),
  closeRoom: step("requester", ({ person, consultation }) => consultation.calls.closeRoom(person)),
  interrupt: step("requester", ({ person, consultation }) => consultation.calls.interrupt(person)),
  restart: step("requester", ({ state, person, consultation }, callback: boolean) =>
    consultation.calls.restart(person, rungFor(state, consultation), callback),
  ),
  hangUp: step("requester", hangUp),
  remind: step("requester", ({ state, consultation }) => remindSpecialists(state, consultation)),
  retract: step("caretaker", ({ state, person, consultation }) => {
    // Read before retract changes the case: the mail further down goes by who held it, or else by
    // whom it was assigned to, at this moment.
    const { specialist, assignee, patient, review } = consultation;
    const isRetracted = consultation.retract(person, looksAfterCases(state, person, patient.practice));
    if (!isRetracted) return false;
    // Whoever takes it back goes on with it, not the secretary who has sent it. Referrers find their own unclaimed.
    const isFound = isOwn(person, consultation) && refersPatients(state, person, patient.practice);
    // review.end has to stay in front, since it must run for those who would find the case anyway.
    // If it ends nothing and the case would not turn up among the person's own, somebody has to
    // get it: a secretary who manages drafts claims it at once, any other caretaker leaves it to
    // the secretaries. A referrer who takes back their own case needs neither.
    if (!review.end(person) && !isFound) {
      if (managesDrafts(state, person, patient.practice)) review.claim(person, undefined, true);
      // Its referrer alone would find it otherwise, and may be away.
      else review.want(person, undefined, true);
    }
    // Comes before comeBack, so that the mail is written while the exchange is still as the
    // service knew it.
    tellOfRetraction(state, consultation, person, specialist ?? assignee);
    consultation.exchange.comeBack();
    return true;
  }),
  markAsRead: step("requester", ({ state, person, consultation }, seen?: number) => {
    // Once its referrer has left, whoever still sees to the case reads for them.
    const reader = hasReferrer(state, consultation) ? person : consultation.requester;
    return consultation.exchange.markAsRead(reader, seen);
  }),
  rate: step("requester", ({ consultation }, stars: number) => consultation.feedback.rate(stars)),
  recordOutcome: step("requester", ({ consultation }, outcomeId: string) => {
    // Ids arrive as text, hence the comparison as strings. An id that the current service doesn't
    // offer, or a case without a choice, gives false and notes nothing.
    const outcome = settingsOf(consultation).outcomes?.find(({ id }) => String(id) === outcomeId);
    return outcome !== undefined && consultation.feedback.note({ outcome });
  }),
  comment: step("requester", ({ consultation }, comment: string) => consultation.feedback.note({ comment })),
  attach: step("requester", ({ state, person, consultation }, file: Upload | StoredFile) => {
    const { feedback, folder, isPast } = consultation;
    // Hidden, so that the file counts neither as an upload nor as unread in the case's record; it
    // is listed there under requesterFiles instead. For a case that isn't past, nothing is stored.
    if (isPast) feedback.commentFiles.push(state.folders.store(folder, file, { hidden: true }, person));
    return isPast;
  }),
  detach: step("requester", ({ consultation: { feedback, folder } }, fileId: string) => {
    // Searched among the comment's files alone: the id of any other file in the folder gives
    // false, so this step can't remove what belongs to the case itself. A file found has to leave
    // both the folder and the list.
    const file = feedback.commentFiles.find(({ record }) => String(record.id) === fileId);
    if (!file) return false;
    folder.remove(file);
    feedback.commentFiles = feedback.commentFiles.filter((each) => each !== file);
    return true;
  }),
  approveReport: step("practice", (situation, system: GpSystem) => {
    const { state, consultation } = situation;
    const release = consultation.exchange.report && consultation.exchange.releaseTo(system);
    if (!release) return false;
    // A colleague may have been quicker.
    if (!release.isApproved) noteRelease(situation);
    // Approving a second time also answers true, but leaves no second entry in the trail. The
    // check for that has to precede this call, which is what sets the approval.
    release.approve(state.journal.now);
    return true;
  }),
  /** To whichever GP system it did not get. */
  retryRelease: step("practice", (situation) => {
    const { state, consultation } = situation;
    const { exchange, gpSystems } = consultation;
    // Mapped in full before looking for a success. With some() a retry that works for EMIS would
    // end the search, and SystmOne would not be tried. Systems without a release give undefined
    // and don't count.
    const isRetried = gpSystems.map((system) => exchange.releaseTo(system)?.retry(state.journal.now)).includes(true);
    if (isRetried) noteRelease(situation);
    return isRetried;
  }),
  review: step("requester", ({ consultation }, review: CaseReview) => consultation.feedback.note({ review })),
  reflect: step("requester", ({ consultation: { feedback } }, said: string) => feedback.reflect(said)),
  ask: step("requester", askFurther),
  issueAccessCode: unannounced("requester", ({ state, consultation }) => mailAccessCode(state, consultation)),
  withdrawQuestion: step("requester", ({ person, consultation }) => consultation.exchange.withdrawQuestion(person)),
  share: step("writer", share),
  takeFolder: step("requester", ({ state, consultation }, folder: Folder) => {
    const owner = state.cases.withFolder(folder);
    // A folder can't serve two cases: one that another case uses, or that already names a
    // consultation, is refused, and the case keeps its present folder.
    if ((owner && owner.id !== consultation.id) || folder.consultationId) return false;
    consultation.folder = folder;
    return true;
  }),
  delete: step("requester", ({ state, consultation }) => deleteDraft(state, consultation)),

  claim: step("service", ({ person, consultation }) => consultation.claim(person)),
  assign: step("freeService", ({ person, consultation }, assignee?: Person) => consultation.assign(person, assignee)),
  setAppointment: step("freeService", ({ consultation }, day: string) => consultation.setAppointment(day)),
  dial: step("holder", ({ person, consultation }) => consultation.calls.dial(person)),
  release: step(
    "holder",
    withoutAnswering(({ person, consultation }) => consultation.release(person)),
  ),
  takeBack: step("manager", ({ person, consultation }) => consultation.takeBack(person)),
  /** Not away from a colleague who was quicker. */
  assignTo: step("manager", (situation, specialistId: string) => {
    // Lets the step through for an unclaimed case or one that this very specialist holds.
    // reassignTo skips this check and can take the case from a colleague.
    const { specialist } = situation.consultation;
    return (!specialist || String(specialist.id) === specialistId) && handTo(situation, specialistId);
  }),
  reassignTo: step("manager", handTo),
  requestAccessCode: unannounced("holder", ({ state, consultation }) => requestAccessCode(state, consultation)),
  markAsOpened: unannounced("holder", ({ person, consultation }, questionId: string, fileId: string) => {
    // Questions are numbered from 1 in their order: "1" is the first entry, while "0" or a text
    // that is no number finds nothing and gives false. Opening the same file again changes nothing
    // and still gives true.
    const question = consultation.exchange.questions[Number(questionId) - 1];
    const file = question?.files.find(({ record }) => String(record.id) === fileId);
    file?.seenBy.add(person.id);
    return file !== undefined;
  }),

  saveDraft: unannounced("author", saveDraft),
  saveAnswer: unannounced("holder", saveAnswer),
  changeForm: unannounced("holder", changeForm),
  queueReport: unannounced("holder", withoutAnswering(queueReport)),
  undoReport: unannounced("holder", undoReport),
  answer: step("holder", withoutAnswering(sendReport), "completeSummarisation"),
  submitToErs: unannounced("ersManager", submitToErs),
  resolveFailure: unannounced("ersManager", resolveFailure),
  abandonSubmission: unannounced("ersManager", abandonSubmission),
  changePatientStatus: unannounced("patientManager", changePatientStatus),
  /** Without a report. */
  sendOn: step("freeService", ({ person, consultation }, redirection: Redirection) =>
    consultation.exchange.sendOn(person, redirection),
  ),
  beginAddendum: step("services", ({ person, consultation }, choice?: Choice) =>
    consultation.exchange.beginAddendum(person, choice),
  ),
  cancelAddendum: step("holder", ({ person, consultation }) => consultation.exchange.cancelAddendum(person)),
  followUp: step(
    "holder",
    withoutAnswering(({ person, consultation }) => consultation.calls.startFollowUp(person)),
  ),
  cancelFollowUp: step("holder", ({ person, consultation }) => consultation.calls.cancelFollowUp(person)),
  finishVideo: step("holder", (situation) => situation.consultation.type === "VIDEO" && hangUp(situation)),
};

/** For the trail: to the case's readers nothing new has happened. */
function noteRelease({ state, person, consultation }: Situation): void {
  state.journal.record({ event: "app_update_patient_record", person, consultation });
}

function handTo({ state, person, consultation }: Situation, specialistId: string): boolean {
  const { choice } = consultation;
  // Sought among the specialists of the current choice, so somebody from another service is
  // refused like an unknown id. A case without a choice has nobody to offer and ends in the same
  // refusal.
  const specialist = choice && specialistsOf(state, choice).find(({ id }) => String(id) === specialistId);
  if (!specialist) throw new Refusal(400, "This person is none of the service's specialists.");
  return consultation.handTo(specialist, person);
}

/** Of a booked call: nobody is to be invited. */
function openRoom({ person, consultation }: Situation): boolean {
  return consultation.calls.openRoom(person, { specialists: [] });
}

export function hangUp({ person, consultation }: Situation): boolean {
  const { type, booked, calls } = consultation;
  // In a booked video call where nobody has connected, there is no talk to end, so the person just
  // leaves the room. Without a ring that holds as well. Once somebody has connected, or for any
  // other call, it is a real hanging up.
  const wasAlone = type === "VIDEO" && booked && !calls.ring?.connected;
  return wasAlone ? calls.leaveRoom(person) : calls.hangUp(person);
}

/**
 * The upper bound is exclusive: the pins run from 100000 to 999999, so they have six digits and no
 * leading zero.
 */
const newPin = () => String(randomInt(100_000, 1_000_000));

type Step<Input extends unknown[], Result = boolean> = (situation: Situation, ...input: Input) => Result;

function step<Input extends unknown[]>(taker: keyof typeof TAKERS, take: Step<Input>, command?: Command): Step<Input> {
  const takeIfAllowed = unannounced(taker, take);
  return (situation, ...input) => {
    const { state, person: by, consultation } = situation;
    // This and the next line must be read before the step runs. When a case goes from one
    // specialist to another, it names just the new one afterwards; the former would not hear that
    // it is gone, nor would a service it has left.
    const wasSent = isSent(consultation);
    const { specialist: formerHolder, choice: formerChoice } = consultation;
    const isTaken = takeIfAllowed(situation, ...input);
    // An answer of false or a thrown refusal tells nobody, so a step has to return true whenever
    // it has changed something that others see.
    if (isTaken) announce(state, consultation, { by, command, wasSent, formerHolder, formerChoice });
    return isTaken;
  };
}

/** The referrer may ring once more just then: whoever does this instead is not waited for. */
function withoutAnswering<Input extends unknown[], Result>(take: Step<Input, Result>): Step<Input, Result> {
  return (situation, ...input) => {
    const { state, consultation } = situation;
    const { calls } = consultation;
    // Announced here by itself, because the step that follows may fail or be an unannounced one,
    // and the ringing has ended all the same. wasSent makes the service's people hear of it
    // whatever the case's state is now. As this wrapper sits inside step or unannounced, somebody
    // who is refused doesn't stop the ringing.
    if (calls.isRingingAgain && calls.leave()) announce(state, consultation, { wasSent: true });
    return take(situation, ...input);
  };
}

/** For what others don't see, or what tells them itself. */
function unannounced<Input extends unknown[], Result>(
  taker: keyof typeof TAKERS,
  take: Step<Input, Result>,
): Step<Input, Result> {
  // The annotation brings the differing entries of TAKERS to one type, so that refusal can be told
  // apart below as a text or a function. It is looked up once, when the step is defined.
  const { includes, refusal }: Taker = TAKERS[taker];
  return (situation, ...input) => {
    const { state, person, consultation } = situation;
    if (!includes(state, person, consultation)) {
      throw new Refusal(403, typeof refusal === "string" ? refusal : refusal(state, person, consultation));
    }
    return take(situation, ...input);
  };
}

/** Without new answers the form stays as it is. */
function fillIn({ person, consultation, session }: Situation, answers?: Answers, prescreened?: Answers): boolean {
  // Each set of answers stands alone: sending just the prescreening ones keeps the others as they
  // are. New ones go through answersOn with the form of the current choice, so the choice has to
  // be set before its form is filled in.
  const { inputForm, prescreenForm } = settingsOf(consultation);
  const { fieldValues, prescreenValues } = consultation;
  return consultation.fillIn(
    person,
    answers ? answersOn(inputForm, answers) : fieldValues,
    prescreened ? answersOn(prescreenForm, prescreened) : prescreenValues,
    session,
  );
}

export type FurtherQuestion = {
  text: string;
  /** Files of the case's folder. */
  fileIds: number[];
  /** Others; they are not listed among the case's own. */
  uploads: Upload[];
};

function askFurther({ state, person, consultation }: Situation, { text, fileIds, uploads }: FurtherQuestion): boolean {
  const { folder, exchange, choice } = consultation;
  // A new report may cross the reply to a former one.
  if (!exchange.isReplyable || !exchange.isKnownTo(person) || !text) return false;
  // Asked before any upload is stored: a question that nobody could answer leaves no files behind
  // in the folder. The same goes for the checks above, which answer false.
  if (choice && !isStaffed(state, choice.service)) {
    throw new Refusal(400, `${choice.service.name} has no specialist who could answer at the moment.`);
  }
  // The folder's own files come first, the new uploads after them; markAsOpened later finds either
  // kind by its id in the question.
  const attached = fileIds.map((id) => folder.file(id));
  const brought = uploads.map((upload) => state.folders.store(folder, upload, { hidden: true }));
  return exchange.ask(person, text, [...attached, ...brought]);
}

/** Lets the service read an earlier case, too, or no longer. */
function share({ consultation }: Situation, earlier: Case, shares: boolean): boolean {
  if (earlier.patient.id !== consultation.patient.id) throw new Refusal(403, "This is another patient's case.");
  const { sharedCases, withheldCases } = consultation;
  // An earlier case moves from one set to the other and so is in just one of them afterwards.
  // Sharing takes it out of withheldCases and puts it into sharedCases, withholding does the
  // reverse. Keeping the withheld ones records that somebody decided against it, apart from cases
  // nobody has decided on. Repeating a choice changes nothing.
  const [from, to] = shares ? [withheldCases, sharedCases] : [sharedCases, withheldCases];
  from.delete(earlier);
  to.add(earlier);
  return true;
}

/**
 * The empty object lets callers take single settings out of it without checking for a choice
 * first; they get undefined.
 */
function settingsOf({ choice }: Case) {
  return choice ? caseSettingsOf(choice) : {};
}
