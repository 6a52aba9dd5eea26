import type { PatientFolderRecord } from "../files/PatientFolderRecord";
import type { ReferralForm } from "../forms/ReferralForm";
import type { Id } from "../people/UserRecord";
import type { PdsPatient } from "./PdsPatient";

/** The link by which a patient takes part: in a video consultation, or by sending pictures or answers. */
export type PatientInteraction = {
  id: Id;
  /** What the link's address carries. */
  code?: string;
  /** What it asks for; any other type than these asks for files. */
  type?: string;
  /** "Pending", "Interacted", "Engaged", "Completed" or "Cancelled". */
  status?: string;
  /** In the answer to whoever opens the link. */
  success?: boolean;
  dateOpenedLink?: string | null;
  /** When the patient has proved who they are. */
  dateInteracted?: string | null;
  questionnaire?: ReferralForm | null;
  /** For the further files that are sent: once for all of them, or for each. */
  secondaryQuestionnaire?: ReferralForm | null;
  secondaryQuestionnaireMode?: "Once" | "PerFile" | null;
  /** The patient's rating of the clinician. */
  evaluateStar?: number | null;
  patient: PdsPatient & { id: Id };
  folder?: PatientFolderRecord | null;
  notes?: string | null;
  /** Opens the consultation's video room. */
  twilioVideoToken?: string;
  recorded?: boolean;
  /** Somebody who acts for the patient was invited. */
  proxy?: boolean;
  proxyName?: string | null;
};

export type ConsultationNote = { dateCreated: number | string; notes: string };

/** A past video consultation in the user's list. */
export type VirtualConsultation = {
  id: Id;
  patient: PdsPatient & { id: Id };
  /** Stands for the name of an anonymised patient. */
  requesterCaseId?: Id;
  notes?: ConsultationNote[];
  /** In milliseconds. */
  duration?: number;
  dateCompleted?: number | string | null;
  /** The patient's rating. */
  evaluateStar?: number | null;
  evaluateComments?: string | null;
  folder?: PatientFolderRecord | null;
};

/** One that is still running. */
export type LiveVirtualConsultation = {
  patient: Pick<PdsPatient, "nhsNumber"> & { fullName?: string };
  inviteDate?: string;
  /** The address that leads back into its room. */
  reOpenLink?: string;
};

/** What a practice has chosen for a patient to do. */
export type PatientInvitation = {
  phoneNumber?: string | null;
  emailAddress?: string | null;
  message?: string;
  questionnaire?: Id | null;
  secondaryQuestionnaire?: Id | null;
  secondaryQuestionnaireMode?: "Once" | "PerFile" | null;
  type: "photo" | "video" | "questionnaire";
};
