import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { PatientInteraction } from "../../../src/js/common/records/patients/PatientInteraction";
import type { Case, GpSystem } from "../cases/Case";
import type { Folder } from "../files/folders";
import type { Person } from "../people/people";
import { Attempts, randomToken } from "../secrets";
import type { Patient } from "./patients";

/** "photo" and "video" ask for files. */
export type InteractionType =
  | "videoconference"
  | "photo"
  | "video"
  | "questionnaire"
  | "download_report"
  | "doctor_download_report"
  | "specialist_download_report";

type Status = "Pending" | "Invited" | "Interacted" | "Engaged" | "Completed" | "Cancelled";

export type Invitation = {
  phoneNumber?: string;
  emailAddress?: string;
  message?: string;
  recorded?: boolean;
  proxyName?: string;
  questionnaire?: ReferralForm;
  secondaryQuestionnaire?: ReferralForm;
  secondaryQuestionnaireMode?: PatientInteraction["secondaryQuestionnaireMode"];
};

export type Response = { form: ReferralForm; fieldValues: FieldValue[] };

type Note = { dateCreated: number; notes: string };

/** The link by which a patient takes part. Each step tells whether it could be taken. */
export class Interaction {
  /** Whoever has it may open the link; what lies behind needs the patient's date of birth as well. */
  readonly code = randomToken();
  readonly attempts = new Attempts();
  /** What its clinician writes meanwhile. */
  roomNotes?: Note;
  /** What was added afterwards. */
  readonly notes: Note[] = [];
  readonly created = Date.now();
  status: Status = "Pending";
  invitation: Invitation = {};
  invited?: number;
  opened?: number;
  proved?: number;
  admitted?: number;
  ended?: number;
  rating?: { star: number; comment: string };
  /** From which its clinician came to invite the patient. */
  gpSystems: GpSystem[] = [];
  /** What the patient's answers complete. */
  questionnaireCase?: Case;
  /** The first are those to the questionnaire, the others those to the secondary one. */
  readonly responses: Response[] = [];
  /** Whose report it lets people read. */
  reportedCase?: Case;

  constructor(
    readonly id: number,
    public type: InteractionType,
    readonly owner: Person,
    readonly patient: Patient,
    readonly folder: Folder,
  ) {}

  /** Where the patient's page opens it. */
  get address(): string {
    return `/patient.html?code=${this.code}${this.invitation.secondaryQuestionnaire ? "&older=true" : ""}`;
  }

  get isOver(): boolean {
    return this.status === "Completed" || this.status === "Cancelled";
  }

  /** It asks for files or answers, which are still to come. */
  get isAwaited(): boolean {
    const asks = ["photo", "video", "questionnaire"].includes(this.type);
    return asks && !this.isOver && this.status !== "Pending" && !this.questionnaireCase?.questionnaire?.isExpired;
  }

  /** Once more with another number, as long as nobody has come. */
  invite(invitation: Invitation): boolean {
    if (this.status !== "Pending" && this.status !== "Invited") return false;
    this.invitation = invitation;
    this.invited = Date.now();
    this.status = "Invited";
    return true;
  }

  open(): void {
    this.opened ??= Date.now();
  }

  /** Somebody has given the right date of birth. */
  prove(): void {
    this.proved ??= Date.now();
    if (this.status === "Invited") this.status = "Interacted";
  }

  admit(): boolean {
    if (this.type !== "videoconference" || this.status !== "Interacted") return false;
    this.admitted = Date.now();
    this.status = "Engaged";
    return true;
  }

  complete(): boolean {
    return this.#end("Completed");
  }

  cancel(): boolean {
    return this.#end(this.admitted ? "Completed" : "Cancelled");
  }

  #end(status: "Completed" | "Cancelled"): boolean {
    if (this.isOver) return false;
    this.ended = Date.now();
    this.status = status;
    return true;
  }
}
