import type { ExternalEmailEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { PatientFlowStatus } from "../../../src/js/common/records/cases/PatientFlow";
import type { ReportAddress } from "../../../src/js/common/records/cases/ReportDestination";
import type { DeliveryType } from "../../../src/js/common/records/figures/AnalyticsCases";
import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Folder, StoredFile } from "../files/folders";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import { type Choice, caseSettingsOf } from "../services/choice";
import type { Case, GpSystem } from "./Case";
import type { ErsReferral } from "./ErsReferral";
import { GpRelease } from "./GpRelease";

/** Where a report passes its case on to: into the shared inbox there, or to one of its specialists. */
export type Redirection = { choice: Choice; specialist?: Person };

export const redirectionText = ({ choice }: Redirection): string => `Case redirected to ${choice.service.name}`;

/** What a specialist writes. */
type ReportContent = {
  /** What its writer was then: a registrar may be a consultant by now. */
  writerTitle?: string | null;
  /** Absent when the case is only passed on. */
  outcome?: OutcomeDefinition;
  /** What the outcome asks for, as the specialist typed it. */
  outcomeDate?: string;
  /** What it is written on. */
  form?: ReferralForm;
  fieldValues: FieldValue[];
  /** The specialist's own; of the case's folder. */
  files: StoredFile[];
};

/** A report of which the referrer knows nothing yet. */
export type DraftReport = {
  content: ReportContent;
  /** The specialist passes the case on instead of choosing an outcome. */
  isRedirect?: boolean;
  redirection?: Redirection;
  /** Who else gets it, by e-mail. */
  copiesTo: string[];
  /** The specialist has sent it, and can still take it back. */
  queued?: Entry;
};

export type Report = ReportContent & {
  /** Where the case was then. */
  choice: Choice;
  /** What that service had arranged for the patient. */
  appointment?: string;
  redirection?: Redirection;
  /** A service outside the system answers by e-mail: then it names nobody. */
  entry: Entry;
  /** Its specialist was done with it. Until it was sent it may have waited for its referral. */
  queued?: Entry;
  /** Of a patient who was referred with it, once somebody has seen them. */
  patientStatus?: { status: PatientFlowStatus; entry: Entry };
};

/** The day that it bears: what it says, such as "within two weeks", counts from there. */
export const finishedAt = ({ queued, entry }: Pick<Report, "queued"> & { entry: Pick<Entry, "at"> }): number =>
  (queued ?? entry).at;

/** Of a report that is being written, at the service for which it is. */
type Underway = Pick<Exchange, "draft" | "replyFolder"> & { serviceId: Id | undefined };

/** What the next report is about: a question of the referrer, or what a specialist did with the case. */
export type Question = {
  kind: "question" | "redirect" | "addendum";
  text: string;
  files: StoredFile[];
  entry: Entry;
  answer?: Report;
};

/** Somebody got the latest report. */
export type Delivery = {
  at: number;
  /** Who has sent it by hand. */
  by?: Person;
  to: string;
  type: DeliveryType;
  /** Which one it was. */
  report?: Report;
  /** To the patient's telephone. */
  isText?: boolean;
};

/** What a practice calls its way to deal with the reports for each. */
const RELEASE_MODES = { EMIS: "emisReportMode", SystmOne: "systemOneReportMode" } as const;

/** An e-mail to a service outside the system. */
export type ExternalEmail = Omit<ExternalEmailEntry, "dateSent">;

/** One without fields would leave nothing to write in. */
function chatFormOf(choice: Choice): ReferralForm | undefined {
  const { chatForm } = caseSettingsOf(choice);
  return chatForm?.fields.length ? chatForm : undefined;
}

/**
 * What specialists report on a case, what is asked about it, and where reports pass it on to. These steps move the case,
 * and answer as its own do.
 */
export class Exchange {
  /** What the specialist is writing. */
  draft?: DraftReport;
  /** What will be attached to it. */
  replyFolder?: Folder;
  /** What those have written who held the case before. */
  readonly #setAside = new Map<Person, Underway>();
  report?: Report;
  readonly deliveries: Delivery[] = [];
  /** Of those whom the referrer named, who got the latest report or referral, and where. */
  recipients?: ReportAddress[];
  questions: Question[] = [];
  /** The referrer has seen the latest report. */
  isRead = false;
  /** Who has seen it. What only an assistant knows is still for the referrer to read. */
  readonly #readers = new Set<Person>();
  /** The report of which the practice was told, as its referrer can't read it any more. */
  toldInstead?: Report;
  readonly #gpReleases = new Map<GpSystem, GpRelease>();
  ersReferral?: ErsReferral;
  /** The last one that could not be sent, and was dealt with by hand. */
  resolvedReferral?: ErsReferral;
  externalEmails: (ExternalEmail & { entry: Entry })[] = [];
  /** Where the referrer turned to, if it was sent on from there without a report. */
  #turnedTo?: Choice;
  /** The report's form, if the specialist prefers a newer one to that of the choice. */
  #newerForm?: ReferralForm;

  constructor(
    private readonly consultation: Case,
    private readonly record: (event: Entry["event"], by?: Person) => Entry,
  ) {}

  get openQuestion(): Question | undefined {
    const last = this.questions.at(-1);
    return last?.answer ? undefined : last;
  }

  /** All reports, the first one first. */
  get reports(): Report[] {
    return [this.report, ...this.questions.map(({ answer }) => answer)].filter((report) => report !== undefined);
  }

  /** Where the patient got the text about the latest one. */
  get textedTo(): string | undefined {
    const latest = this.reports.at(-1);
    return this.deliveries.findLast(({ isText, report }) => isText && report === latest)?.to;
  }

  /** The latest one of a service: others may have reported since. */
  reportOf(serviceId: Id | undefined): Report | undefined {
    return this.reports.findLast(({ choice }) => choice.service.id === serviceId);
  }

  /** Where the referrer turned to; reports may have passed the case on since. */
  get firstChoice(): Choice | undefined {
    return this.#turnedTo ?? this.report?.choice ?? this.consultation.choice;
  }

  /** For reports whose outcome has none of its own. */
  get outputForm(): ReferralForm | undefined {
    const { choice } = this.consultation;
    return this.#newerForm ?? (choice && this.formAt(choice));
  }

  /** What the next report is written on there: a further question may be answered on a form of its own. */
  formAt(choice: Choice): ReferralForm | undefined {
    const isAsked = this.openQuestion?.kind === "question";
    return (isAsked && chatFormOf(choice)) || caseSettingsOf(choice).outputForm || undefined;
  }

  /** The report is finished, and goes to the referrer together with its referral. */
  get awaitsRelease(): boolean {
    return this.ersReferral !== undefined && this.ersReferral.status !== "Submitted";
  }

  /** Something is written: the draft of a case that was only looked at is saved, too. */
  get isBegun(): boolean {
    const { content, isRedirect, copiesTo = [], queued } = this.draft ?? {};
    const written = [...(content?.fieldValues ?? []), ...(content?.files ?? []), ...copiesTo];
    const attached = this.replyFolder?.files ?? [];
    return Boolean(queued || isRedirect || content?.outcome) || written.length + attached.length > 0;
  }

  get isReplyable(): boolean {
    return this.consultation.stage === "completed" && this.reports.at(-1)?.outcome?.thisReplyable === true;
  }

  get isUnread(): boolean {
    return this.consultation.stageForReferrer === "completed" && this.report !== undefined && !this.isRead;
  }

  /** The first report, or the answer to what was asked about the last one; it may leave the rest to others. */
  answer(responder: Person, content: ReportContent, redirection?: Redirection, queued?: Entry): boolean {
    const { consultation } = this;
    const { awaitsReport, choice, appointment, folder } = consultation;
    if (!awaitsReport || !choice) return false;
    const files = [...content.files, ...folder.take(this.replyFolder)];
    const former = this.openQuestion?.kind === "addendum" ? this.reportOf(choice.service.id) : undefined;
    this.#dropAllDrafts();
    const entry = this.record("summarise_case", responder);
    const report: Report = { ...content, files, choice, redirection, entry, queued };
    // What is only added leaves the patient where they are.
    report.appointment = appointment ?? former?.appointment;
    if (former?.outcome?.id === content.outcome?.id) report.patientStatus = former?.patientStatus;
    if (this.openQuestion) this.openQuestion.answer = report;
    else this.report = report;
    consultation.status = "COMPLETED";
    this.isRead = false;
    this.#readers.clear();
    if (redirection) this.#passOn(responder, redirection);
    // The patient's record holds the former report at most.
    this.#gpReleases.clear();
    this.#releaseAtOnce(entry.at);
    return true;
  }

  /** Some practices don't look at reports before. */
  #releaseAtOnce(at: number): void {
    const { gpSystems, patient } = this.consultation;
    for (const system of gpSystems) {
      if (patient.practice[RELEASE_MODES[system]] === "SyncImmediately") this.releaseTo(system)?.approve(at);
    }
  }

  #passOn(by: Person, redirection: Redirection): void {
    this.#goTo(redirection);
    const text = redirectionText(redirection);
    this.questions.push({ kind: "redirect", text, files: [], entry: this.record("redirect_case", by) });
  }

  /** Without a report. */
  sendOn(by: Person, redirection: Redirection): boolean {
    const { consultation } = this;
    if (consultation.stage !== "outstanding" || this.draft?.queued) return false;
    if (!this.report) this.#turnedTo ??= consultation.choice;
    if (consultation.type === "TEXT" && !this.openQuestion) {
      consultation.status = redirection.specialist ? "ASSIGNED" : "CALLED";
    }
    this.dropDraft();
    this.#goTo(redirection);
    this.record("redirect_case", by);
    return true;
  }

  /**
   * Its referrer has taken it back: what they have answered belongs to the service to which they had turned. Answers that
   * were begun are to what they asked before.
   */
  comeBack(): void {
    this.#dropAllDrafts();
    if (!this.#turnedTo) return;
    this.#goTo({ choice: this.#turnedTo });
    this.#turnedTo = undefined;
  }

  #goTo({ choice, specialist }: Redirection): void {
    this.consultation.moveTo(choice);
    this.consultation.giveTo(specialist);
    this.consultation.calls.followUp = undefined;
    this.#newerForm = undefined;
  }

  /**
   * Whoever loses the case to others finds again what they have written, should it come back to them before somebody has
   * answered. Nobody else sees it.
   */
  changeWriter(former: Person | undefined, next: Person | undefined): void {
    const serviceId = this.consultation.choice?.service.id;
    if (former) this.#setAside.set(former, { draft: this.draft, replyFolder: this.replyFolder, serviceId });
    const own = next && this.#setAside.get(next);
    const isOfUse = own?.serviceId === serviceId;
    this.draft = isOfUse ? own?.draft : undefined;
    this.replyFolder = isOfUse ? own?.replyFolder : undefined;
  }

  /** All that anybody has attached. */
  get replyFolders(): Folder[] {
    return [this, ...this.#setAside.values()].flatMap(({ replyFolder }) => replyFolder ?? []);
  }

  /** What they were about is done. */
  #dropAllDrafts(): void {
    this.dropDraft();
    this.#setAside.clear();
  }

  dropDraft(): void {
    this.draft = undefined;
    this.replyFolder = undefined;
  }

  /** The service has changed its form since the case was begun. */
  takeNewForm(form: ReferralForm): boolean {
    if (!this.consultation.specialist || this.draft?.queued) return false;
    this.#newerForm = form;
    return true;
  }

  /** A specialist has something to add to a finished report, perhaps for another service than the last one. */
  beginAddendum(by: Person, choice = this.consultation.choice): boolean {
    const { id, stage } = this.consultation;
    if (stage !== "completed" || !this.report || !choice) return false;
    const text = `Adding addendum to case report ${id}`;
    this.questions.push({ kind: "addendum", text, files: [], entry: this.record("begin_addendum", by) });
    this.#goTo({ choice, specialist: by });
    return true;
  }

  /** The case is again as the last report left it. */
  cancelAddendum(by: Person): boolean {
    const last = this.reports.at(-1);
    if (this.openQuestion?.kind !== "addendum" || this.draft?.queued || !last) return false;
    this.questions.pop();
    this.#dropAllDrafts();
    this.#goTo({ choice: last.choice, specialist: last.entry.person });
    this.record("cancel_addendum", by);
    return true;
  }

  /** `seen`: so many reports were on the reader's screen. One that has come since stays unread. */
  markAsRead(by = this.consultation.requester, seen = this.reports.length): boolean {
    if (!this.report || seen < this.reports.length) return false;
    this.#readers.add(by);
    this.isRead ||= by === this.consultation.requester;
    return true;
  }

  isKnownTo(person: Person): boolean {
    return this.isRead || this.#readers.has(person);
  }

  /** There is none for a GP system from which the case was not started. */
  releaseTo(system: GpSystem): GpRelease | undefined {
    const isKnown = this.consultation.gpSystems.includes(system);
    const release = this.#gpReleases.get(system) ?? (isKnown ? new GpRelease() : undefined);
    if (release) this.#gpReleases.set(system, release);
    return release;
  }

  /** Puts an answered case back into the shared inbox. */
  ask(asker: Person, text: string, files: StoredFile[]): boolean {
    const { choice } = this.consultation;
    if (!this.isReplyable) return false;
    // A newer form was taken for the report, unless it was for the answer to an earlier question.
    const isFirst = this.questions.at(-1)?.kind !== "question";
    if (isFirst && choice && chatFormOf(choice)) this.#newerForm = undefined;
    this.questions.push({ kind: "question", text, files, entry: this.record("reply_case", asker) });
    this.consultation.giveTo(undefined);
    return true;
  }

  /** The case is held again by whoever wrote the last report. */
  withdrawQuestion(by: Person): boolean {
    if (this.openQuestion?.kind !== "question" || this.consultation.specialist) return false;
    this.questions.pop();
    this.#dropAllDrafts();
    this.consultation.specialist = this.reports.at(-1)?.entry.person;
    this.record("withdraw_reply", by);
    return true;
  }

  /** A service outside the system gets the case by e-mail, perhaps again, and answers the practice itself. */
  mailOut(emails: ExternalEmail[]): boolean {
    const { isPast, choice } = this.consultation;
    if (!isPast || !choice?.service.isExternal) return false;
    const isLost = emails.some(({ success }) => success === false);
    const entry = this.record(isLost ? "external_case_failed_email" : "create_external_case");
    this.externalEmails = emails.map((email) => ({ ...email, entry }));
    this.report = { choice, fieldValues: [], files: [], entry };
    this.consultation.status = "COMPLETED";
    // There is no report to read, only that nobody got it.
    this.isRead = !isLost;
    return true;
  }
}
