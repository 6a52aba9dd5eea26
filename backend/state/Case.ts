import type {
  CaseStatus,
  CaseType,
  ExternalEmailEntry,
  PatientQuestionnaire,
} from "../../src/js/common/records/CaseRecord";
import type { OutcomeDefinition } from "../../src/js/common/records/OutcomeDefinition";
import type { FieldValue } from "../../src/js/common/records/ReferralForm";
import type { Choice } from "./choice";
import type { Folder, StoredFile } from "./folders";
import type { Patient } from "./patients";
import type { Person } from "./people";

/** What a specialist wrote. A service outside the system answers by e-mail: then there is no responder. */
export type Report = { responder?: Person; outcome?: OutcomeDefinition; fieldValues: FieldValue[]; at: number };

/** What the referrer asked about a report. */
export type Question = { text: string; asker: Person; files: StoredFile[]; at: number; answer?: Report };

/** Where a case stands; "booked" until its slot comes, "live" while people talk. */
type CaseStage = "draft" | "booked" | "live" | "outstanding" | "completed";

const NOT_WITH_SERVICE: CaseStatus[] = ["CREATED", "TERMINATED", "HUNGUP"];

/**
 * A referrer's case about a patient. It moves by what its people do; each step answers whether it could be taken, and
 * one that could not changes nothing.
 */
export class Case {
  /** Who prepared it for the referrer. */
  assistant?: Person;
  /** Absent on a questionnaire, which goes to the patient. */
  choice?: Choice;
  questionnaire?: PatientQuestionnaire;
  status: CaseStatus = "TERMINATED";
  callback = false;
  booked = false;
  /** What the referrer keys in to reach the specialist of a booked call. */
  pin?: string;
  training = false;
  fieldValues: FieldValue[] = [];
  externalEmails: ExternalEmailEntry[] = [];
  /** The specialist who holds it. */
  specialist?: Person;
  report?: Report;
  questions: Question[] = [];
  /** The referrer has seen the latest report. */
  isRead = false;
  rating?: number;
  /** What the referrer learnt from it. */
  reflection?: string;
  /** Earlier cases of the patient that the service may read, too. */
  readonly sharedCases = new Set<Case>();
  created = Date.now();
  updated = this.created;
  lastEvent = "Case created";

  constructor(
    readonly id: number,
    readonly type: CaseType,
    readonly requester: Person,
    readonly folder: Folder,
  ) {}

  get patient(): Patient {
    return this.folder.patient;
  }

  get stage(): CaseStage {
    if (this.booked && this.status === "CREATED") return "booked";
    if (NOT_WITH_SERVICE.includes(this.status)) return "draft";
    if (this.type === "HISTORICAL" || this.questionnaire?.status === "Completed") return "completed";
    if (this.report && !this.openQuestion) return "completed";
    return this.type !== "TEXT" && this.status !== "COMPLETED" ? "live" : "outstanding";
  }

  get openQuestion(): Question | undefined {
    const last = this.questions.at(-1);
    return last?.answer ? undefined : last;
  }

  /** All reports, the first one first. */
  get reports(): Report[] {
    return [this.report, ...this.questions.map(({ answer }) => answer)].filter((report) => report !== undefined);
  }

  get isReplyable(): boolean {
    return this.stage === "completed" && this.reports.at(-1)?.outcome?.thisReplyable === true;
  }

  get isUnread(): boolean {
    return this.stage === "completed" && this.report !== undefined && !this.isRead;
  }

  /** It waits in the service's shared inbox. */
  get isUnclaimed(): boolean {
    const waits = this.stage === "outstanding" || (this.stage === "live" && this.callback);
    return waits && this.choice !== undefined && this.specialist === undefined;
  }

  /** The referrer has not said what came of it. */
  get lacksOutcome(): boolean {
    return this.stage === "completed" && this.specialist !== undefined && this.rating === undefined;
  }

  send(): boolean {
    if (this.stage !== "draft" || this.type !== "TEXT" || !this.choice) return false;
    this.status = "CALLED";
    return this.#happened("Sent to the service");
  }

  claim(specialist: Person): boolean {
    if (!this.isUnclaimed) return false;
    this.specialist = specialist;
    if (this.status === "CALLED") this.status = "ASSIGNED";
    return this.#happened("Claimed by a specialist");
  }

  /** The first report, or the answer to what was asked about the last one. */
  answer(responder: Person, outcome: OutcomeDefinition, fieldValues: FieldValue[]): boolean {
    if (this.stage !== "outstanding" || this.specialist !== responder) return false;
    const report: Report = { responder, outcome, fieldValues, at: Date.now() };
    if (this.openQuestion) this.openQuestion.answer = report;
    else this.report = report;
    this.status = "COMPLETED";
    this.isRead = false;
    return this.#happened("Report received");
  }

  markAsRead(): boolean {
    this.isRead ||= this.report !== undefined;
    return this.isRead;
  }

  rate(stars: number): boolean {
    if (!this.lacksOutcome || ![1, 2, 3, 4, 5].includes(stars)) return false;
    this.rating = stars;
    return true;
  }

  reflect(note: string): boolean {
    if (!["outstanding", "completed"].includes(this.stage)) return false;
    this.reflection = note;
    return true;
  }

  /** Puts an answered case back into the shared inbox. */
  ask(asker: Person, text: string, files: StoredFile[]): boolean {
    if (!this.isReplyable) return false;
    this.questions.push({ asker, text, files, at: Date.now() });
    this.specialist = undefined;
    return this.#happened("Further question asked");
  }

  withdrawQuestion(): boolean {
    if (!this.openQuestion || this.specialist) return false;
    this.questions.pop();
    this.specialist = this.reports.at(-1)?.responder;
    return this.#happened("Further question withdrawn");
  }

  /** Makes it a draft again, as long as nobody works on it. */
  retract(): boolean {
    if (!this.isUnclaimed || this.report) return false;
    this.status = "TERMINATED";
    return this.#happened("Retracted");
  }

  #happened(event: string): true {
    this.updated = Date.now();
    this.lastEvent = event;
    return true;
  }
}
