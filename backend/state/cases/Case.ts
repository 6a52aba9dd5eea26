import { isDeepStrictEqual } from "node:util";
import type { CaseStatus, CaseType } from "../../../src/js/common/records/cases/CaseRecord";
import type { ReportDestination } from "../../../src/js/common/records/cases/ReportDestination";
import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { Calls } from "../calls/Calls";
import type { Folder, StoredFile } from "../files/folders";
import type { Entry, Journal } from "../journal";
import type { Patient } from "../patients/patients";
import type { Person } from "../people/people";
import type { Session } from "../people/sessions";
import type { Choice } from "../services/choice";
import { Exchange } from "./Exchange";
import { Feedback } from "./Feedback";
import { SecretarialReview } from "./SecretarialReview";

/** What a patient is asked by text message. */
export type Questionnaire = {
  id: number;
  phoneNumber: string;
  form: ReferralForm;
  isExpired?: boolean;
  /** The sheet stands for them among the files. */
  answer?: { fieldValues: FieldValue[]; entry: Entry; sheet?: StoredFile };
};

/** Systems of the practices that a case can be started from. */
export type GpSystem = "EMIS" | "SystmOne";

/** What is settled when a case begins. */
export type CaseBeginning = Partial<
  Pick<
    Case,
    | "assistant"
    | "choice"
    | "questionnaire"
    | "booked"
    | "pin"
    | "callbackNumber"
    | "training"
    | "destination"
    | "offeredAddresses"
    | "gpSystems"
    | "pathwaySelectionReason"
    | "reasonOfCall"
    | "signpostedBy"
  >
>;

/** Where a case stands; "booked" until its slot comes, "live" while people talk. */
type CaseStage = "draft" | "booked" | "live" | "outstanding" | "completed";

/** For how long a referrer still waits for a patient whose link has expired. */
const HOPE = 30 * 24 * 60 * 60_000;

const NOT_WITH_SERVICE: CaseStatus[] = ["CREATED", "TERMINATED", "HUNGUP"];

const FIRST_STATUS: Record<CaseType, CaseStatus> = {
  TEXT: "TERMINATED",
  CALL: "CREATED",
  VIDEO: "CREATED",
  HISTORICAL: "COMPLETED",
};

/**
 * A referrer's case about a patient. It moves by what its people do; each step answers whether it could be taken, and
 * one that could not changes nothing.
 */
export class Case {
  /** Who prepared it for the referrer. */
  readonly assistant?: Person;
  /** Absent on a questionnaire, which goes to the patient. */
  choice?: Choice;
  readonly questionnaire?: Questionnaire;
  status: CaseStatus;
  callback = false;
  booked: boolean = false;
  /** What the referrer keys in to reach the specialist of a booked call. */
  pin?: string;
  /** Where the referrer wants to be called back, if not at their main number. */
  readonly callbackNumber?: string;
  readonly calls = new Calls(this, (event, by) => this.#record(event, by));
  readonly training: boolean = false;
  /** The patient's, as its referrer saw it. On record may be another parent's by now, for a colleague's case. */
  shownPhoneNumber?: string;
  destination: ReportDestination = {};
  /** Where its service outside the system took referrals when the referrer chose the addresses. */
  offeredAddresses: string[] = [];
  /** From which it was started. */
  readonly gpSystems: GpSystem[] = [];
  fieldValues: FieldValue[] = [];
  pathwaySelectionReason?: string;
  /** What the referrer wants to speak about. */
  reasonOfCall?: string;
  /** Whose advice on where else to turn its requester had just read. */
  readonly signpostedBy?: Choice;
  /** What was asked before the form. */
  prescreenValues: FieldValue[] = [];
  /** The specialist who holds it. */
  specialist?: Person;
  /** Who is to deal with it, as a service has arranged it that passes cases on. */
  assignee?: Person;
  /** The day for which it has given the patient an appointment, "YYYY-MM-DD". */
  appointment?: string;
  readonly exchange = new Exchange(this, (event, by) => this.#record(event, by));
  readonly feedback = new Feedback(this);
  readonly review = new SecretarialReview(this, (event, by) => this.#record(event, by));
  /** Earlier cases of the patient that the service may read, too. */
  readonly sharedCases = new Set<Case>();
  /** Those that were unticked: a page that was opened before still names them with each save. */
  readonly withheldCases = new Set<Case>();
  readonly #beginning: Entry;
  /** What its readers were told last. */
  latest: Entry;

  constructor(
    readonly id: number,
    public type: CaseType,
    public requester: Person,
    public folder: Folder,
    private readonly journal: Journal,
    beginning: CaseBeginning,
  ) {
    this.shownPhoneNumber = folder.patient.details.phoneNumber;
    Object.assign(this, beginning);
    this.status = FIRST_STATUS[type];
    if (this.booked) this.status = "CREATED";
    if (this.questionnaire) this.status = "CALLED";
    this.#beginning = this.#record(type === "HISTORICAL" ? "import_case" : "create_case", this.assistant ?? requester);
    this.latest = this.#beginning;
  }

  get patient(): Patient {
    return this.folder.patient;
  }

  /** For texts about it: a questionnaire may have gone to another number than the one that was on record. */
  get patientPhoneNumber(): string | undefined {
    return this.questionnaire?.phoneNumber || this.shownPhoneNumber;
  }

  get created(): number {
    return this.#beginning.at;
  }

  get updated(): number {
    return this.latest.at;
  }

  get stage(): CaseStage {
    if (this.booked && this.status === "CREATED") return "booked";
    if (NOT_WITH_SERVICE.includes(this.status)) return "draft";
    if (this.type === "HISTORICAL" || (this.questionnaire?.answer && !this.choice)) return "completed";
    if (this.exchange.report && !this.exchange.openQuestion) return "completed";
    return this.type !== "TEXT" && this.status !== "COMPLETED" ? "live" : "outstanding";
  }

  /** The referrer has turned to the service, and the talking is over. */
  get isPast(): boolean {
    return ["outstanding", "completed"].includes(this.stage);
  }

  /** From the specialist who holds it. */
  get awaitsReport(): boolean {
    return this.stage === "outstanding" && this.specialist !== undefined && !this.exchange.draft?.queued;
  }

  /** Whoever has claimed it is still to call back. */
  get isToBeDialled(): boolean {
    return this.isRinging && this.callback && this.specialist !== undefined;
  }

  /** Somebody has claimed it, and is not done with it. */
  get #isHeld(): boolean {
    return this.awaitsReport || this.isToBeDialled;
  }

  /** For its specialists a report that is on its way is done; what they hold is work to do, also while it rings. */
  get stageAtService(): CaseStage {
    if (this.exchange.draft?.queued) return "completed";
    return this.isToBeDialled || this.calls.isRingingAgain ? "outstanding" : this.stage;
  }

  /**
   * Its referrer hears of an addendum when it is sent: until then the report before is the latest. One that passes the
   * case on, or to which an assistant has replied, is first read; then the next one is awaited. For a patient nobody waits
   * for ever.
   */
  get stageForReferrer(): CaseStage {
    if (this.givenUp !== undefined) return "completed";
    const { openQuestion, isRead } = this.exchange;
    return openQuestion && (openQuestion.kind === "addendum" || !isRead) ? "completed" : this.stage;
  }

  /** Since when nobody waits any more for the patient to answer. Their link can still be sent again. */
  get givenUp(): number | undefined {
    const expired = this.questionnaire?.isExpired && this.journal.lastTimeOf("questionnaire_expired", this);
    return expired && Date.now() - expired >= HOPE ? expired + HOPE : undefined;
  }

  /** It is with the service, and none of its specialists holds it. */
  get #isFree(): boolean {
    return ["live", "outstanding"].includes(this.stage) && this.choice !== undefined && this.specialist === undefined;
  }

  /** It waits in the service's shared inbox. */
  get isUnclaimed(): boolean {
    return this.#isFree && (this.stage === "outstanding" || this.callback);
  }

  /** Until somebody takes the call, or calls back. */
  get isRinging(): boolean {
    return this.type !== "TEXT" && this.status === "CALLED";
  }

  /**
   * The referrer turns to a service with what the patient has answered, and may think again until it is sent. A colleague
   * who does so becomes its referrer.
   */
  turnIntoCase(by: Person, choice: Choice): boolean {
    const { answer } = this.questionnaire ?? {};
    if (!answer || (this.choice && this.stage !== "draft")) return false;
    // Whoever tidied up among the practice's files before has withheld nothing from a service.
    if (!this.choice && answer.sheet) answer.sheet.record.hidden = false;
    if (by.id !== this.assistant?.id) this.requester = by;
    this.moveTo(choice);
    // They were ticked for the service that was chosen before.
    this.sharedCases.clear();
    this.status = "TERMINATED";
    return this.#happened("save_draft_case", by);
  }

  /** The draft that was made of the patient's answers is given up. They stand among the reports as they did before. */
  dropDraft(): boolean {
    const answer = this.questionnaire?.answer;
    if (this.stage !== "draft" || !answer) return false;
    // Deleted from the draft, it is for no later one either.
    if (answer.sheet?.record.hidden) answer.sheet.record.shared = false;
    this.moveTo(undefined);
    this.destination = {};
    this.fieldValues = [];
    this.prescreenValues = [];
    this.pathwaySelectionReason = undefined;
    this.sharedCases.clear();
    this.review.drop();
    this.status = "COMPLETED";
    this.latest = answer.entry;
    return true;
  }

  /** A call that reached nobody goes on in writing. */
  becomeWritten(by?: Person): boolean {
    if (this.stage !== "draft") return false;
    this.type = "TEXT";
    this.status = "TERMINATED";
    this.callback = false;
    return this.#happened("save_draft_case", by);
  }

  /** `session`: for a draft that others may have open, too. */
  fillIn(by: Person, fieldValues: FieldValue[], prescreenValues: FieldValue[], session?: Session): boolean {
    const isChanged = !isDeepStrictEqual([fieldValues, prescreenValues], [this.fieldValues, this.prescreenValues]);
    if (this.stage !== "draft" || (session && !this.review.noteWriter(session, isChanged))) return false;
    this.fieldValues = fieldValues;
    this.prescreenValues = prescreenValues;
    return this.#happened("save_draft_case", by);
  }

  send(by: Person): boolean {
    if (this.stage !== "draft" || this.type !== "TEXT" || !this.choice) return false;
    const sheet = this.questionnaire?.answer?.sheet;
    // Deleted from the practice's files only later, it stays what the service has answered.
    if (sheet?.record.hidden) sheet.record.shared = false;
    this.status = "CALLED";
    return this.#happened(this.review.end(by) ? "case_sent_by_secretary" : "case_sent_by_gp", by);
  }

  /** Out of the shared inbox, or by answering the call. */
  claim(specialist: Person): boolean {
    const isBookedWithThem = this.booked && this.isRinging && this.specialist?.id === specialist.id;
    if (!this.#isFree && !isBookedWithThem) return false;
    if (this.assignee && this.assignee.id !== specialist.id) return false;
    // Whoever only goes on talking has had the case since they first did.
    return this.#goTo(specialist, this.calls.isRingingAgain ? "resume_call" : "specialist_claim_case", specialist);
  }

  #goTo(specialist: Person, event: Entry["event"], by: Person): true {
    this.calls.followUp = undefined;
    this.calls.ringOn();
    this.giveTo(specialist);
    if (this.status === "CALLED" && !this.callback) this.status = "ASSIGNED";
    return this.calls.stopRinging(event, by);
  }

  /** By a manager, as if the specialist had claimed it: out of the shared inbox, or from whoever holds it. */
  handTo(specialist: Person, by: Person): boolean {
    if (!this.#isMovable) return false;
    return this.specialist?.id === specialist.id || this.#goTo(specialist, "assign_case", by);
  }

  /**
   * Back into the shared inbox, by a manager, or by nobody when its holder has left. They were not asked, and may claim it
   * again with what was written.
   */
  takeBack(by?: Person): boolean {
    return this.#isMovable && this.assign(by, undefined);
  }

  /** It waits, and nobody talks about it at the moment. */
  get #isMovable(): boolean {
    return (this.isUnclaimed || this.#isHeld) && !this.calls.followUp?.isUnderway;
  }

  /** To a colleague who is to claim it, or to nobody: then it is everybody's. Its holder gives it back with that. */
  assign(by: Person | undefined, assignee: Person | undefined): boolean {
    if (this.#isHeld && this.specialist?.id === assignee?.id) return true;
    if (!this.isUnclaimed && !this.#giveBack(by)) return false;
    this.assignee = assignee;
    return true;
  }

  setAppointment(day: string): boolean {
    if (!this.isUnclaimed && !this.#isHeld) return false;
    this.appointment = day || undefined;
    return true;
  }

  /** What a service has arranged counts for no other one. */
  moveTo(choice: Choice | undefined): void {
    if (choice?.service.id !== this.choice?.service.id) {
      this.assignee = undefined;
      this.appointment = undefined;
    }
    this.choice = choice;
  }

  /** Nobody holds it then, if no specialist is named. */
  giveTo(specialist: Person | undefined): void {
    this.exchange.changeWriter(this.specialist, specialist);
    this.specialist = specialist;
    this.assignee = specialist;
  }

  /** Back into the shared inbox. A first report is given up with it, as its writer was told; a further answer waits. */
  release(by: Person): boolean {
    if (!this.#isHeld) return false;
    if (!this.exchange.openQuestion) this.exchange.dropDraft();
    return this.#giveBack(by);
  }

  #giveBack(by: Person | undefined): boolean {
    if (!this.#isHeld) return false;
    this.giveTo(undefined);
    if (this.type === "TEXT" && this.status === "ASSIGNED") this.status = "CALLED";
    this.calls.ringOn();
    return this.#happened("release_case", by);
  }

  /** Makes it a draft again, as long as nobody works on it, or else `fromHolder`. */
  retract(by: Person, fromHolder = false): boolean {
    const isWaiting = fromHolder ? this.#isMovable : this.isUnclaimed;
    if (!isWaiting || this.exchange.report) return false;
    if (this.specialist) this.giveTo(undefined);
    this.status = "TERMINATED";
    return this.#happened("retract_case", by);
  }

  /** The patient has answered. */
  returnQuestionnaire(fieldValues: FieldValue[], sheet?: StoredFile): boolean {
    if (!this.questionnaire || this.questionnaire.answer || this.questionnaire.isExpired) return false;
    this.questionnaire.answer = { fieldValues, sheet, entry: this.#record("received_completed_questionnaire") };
    this.status = "COMPLETED";
    return true;
  }

  /** Its referrer has taken the sheet with the patient's answers out, or withholds it: no service gets them. */
  get keepsAnswersBack(): boolean {
    const sheet = this.questionnaire?.answer?.sheet;
    return sheet !== undefined && !(this.folder.files.includes(sheet) && sheet.record.shared);
  }

  resendQuestionnaire(by: Person): boolean {
    if (!this.questionnaire?.isExpired) return false;
    this.questionnaire.isExpired = false;
    return this.#happened("questionnaire_resent", by);
  }

  expireQuestionnaire(): boolean {
    if (!this.questionnaire || this.questionnaire.answer) return false;
    this.questionnaire.isExpired = true;
    return this.#happened("questionnaire_expired");
  }

  #happened(event: Entry["event"], by?: Person): true {
    this.#record(event, by);
    return true;
  }

  #record(event: Entry["event"], person?: Person): Entry {
    const serviceId = this.choice?.service.id;
    this.latest = this.journal.record({ event, person, consultation: this, holder: this.specialist, serviceId });
    return this.latest;
  }
}
