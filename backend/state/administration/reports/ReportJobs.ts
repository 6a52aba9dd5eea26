import type {
  ReportConfigRunRecord,
  ReportRecipientStatus,
} from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { Refusal } from "../../Refusal";
import type { JobSettings } from "./jobSettings";

/** Somebody outside is asked whether the report is to come, and gets none before they have said so. */
export type Agreement = {
  address: string;
  /** What it is about: another delivery or scope is another question. */
  terms: string;
  isConfirmed: boolean;
  /** When a mail went there last. */
  mailed: number;
};

export type Recipient = { email: string; status: ReportRecipientStatus; description: string };

export type Run = Omit<ReportConfigRunRecord, "dateCreated" | "recordEmails"> & {
  begun: number;
  /** Its period ends then, whenever it is sent. */
  due: number;
  /** Whoever has confirmed it gets it; the others are waited for. */
  recipients: Recipient[];
};

/** A report that is made and sent by itself. */
export type ReportJob = {
  readonly id: number;
  settings: JobSettings;
  agreements: Agreement[];
  /** The first one first. */
  runs: Run[];
  lastSent?: number;
  nextSend?: number;
};

export class ReportJobs {
  readonly #jobs = new Map<number, ReportJob>();
  #lastId = 0;
  #lastRun = 0;

  add(settings: JobSettings): ReportJob {
    this.#lastId += 1;
    const job = { id: this.#lastId, settings, agreements: [], runs: [] };
    this.#jobs.set(job.id, job);
    return job;
  }

  newRunId(): number {
    this.#lastRun += 1;
    return this.#lastRun;
  }

  /** The latest first. */
  list(): ReportJob[] {
    return [...this.#jobs.values()].reverse();
  }

  withId(id: string): ReportJob {
    const job = this.#jobs.get(Number(id));
    if (!job) throw new Refusal(404, "This report does not exist any more.");
    return job;
  }

  remove({ id }: ReportJob): void {
    this.#jobs.delete(id);
  }
}
