import type { MapOf } from "immutable";
import type { ReactElement, ReactNode } from "react";
import type { Persistent } from "../utils/store/persistent";
import type { Message } from "../utils/texts/markup";
import type { PdsPatient } from "./patients/PdsPatient";

export type ButtonStyle = "primary" | "danger" | "default";

export type AlertOptions = {
  title?: string;
  message: Message;
  /** Called before the alert closes. */
  callback?: () => void;
  /** Turn telephone numbers in the message into links; on unless false. */
  numberMingling?: boolean;
  /** Heads the alert in place of its title. */
  patient?: Persistent<PdsPatient>;
};

/** true for OK and false for Cancel; with a `boolean` statement its box's state, or null for Cancel. */
export type ConfirmationAnswer = boolean | null;

export type ConfirmationOptions = {
  title?: string;
  message?: Message | ReactElement;
  /** Called after the dialog has closed. */
  callback?: (answer: ConfirmationAnswer) => void;
  okLabel?: string;
  cancelLabel?: string;
  okStyle?: ButtonStyle;
  hideCancel?: boolean;
  /** A statement with a check box; the answer is the box's state. */
  boolean?: string;
  /** Ticked when true or null. */
  defaultChecked?: boolean | null;
  note?: ReactNode;
  linkMessage?: { msg: string; linkMsg: string; onBtnClick: () => void };
  patient?: Pick<PdsPatient, "nhsNumber" | "dateOfBirth" | "firstName" | "surname">;
  patientTopInfo?: PdsPatient;
  showTip?: boolean;
  displayComponent?: ReactElement;
  files?: File[];
  modalBsSize?: "lg";
};

export type PromptOption = string | { value: string | number | boolean; label: string };

/** The typed text, the chosen option's value, true for a single button, or null for Cancel. */
export type PromptAnswer = string | number | boolean | null;

export type PromptOptions = {
  title?: string;
  /** Show the title also when a patient heads the prompt. */
  showHeader?: boolean;
  message?: Message;
  patient?: Persistent<PdsPatient>;
  /** The first answer; a date as DD/MM/YYYY. */
  input?: string;
  required?: boolean;
  options?: (PromptOption | MapOf<Exclude<PromptOption, string>>)[];
  optionType?: "select";
  selectPrompt?: string;
  size?: "lg";
  pin?: boolean;
  date?: boolean;
  text?: boolean;
  number?: boolean;
  /** A single button's label: it answers true and nothing is typed. */
  button?: string;
  okLabel?: string;
  cancelLabel?: string;
  /** Called before the prompt closes: a further prompt has to be opened later. */
  callback?: (answer: PromptAnswer) => void;
};

export type NhsNumberPromptOptions = {
  title?: string;
  /** The name of a Material icon. */
  icon?: string;
  /** Ask also whether the patient's pictures may be used for teaching. */
  consent?: boolean;
  /** Say beside the title whom to turn to when the number does not work. */
  showTip?: boolean;
  cancelLabel?: string;
  /** Asked when the user gives up; the prompt closes only once it calls `proceed`. */
  warningClose?: (proceed: () => void) => void;
  /** Offer the search by a practice's name. */
  forContactPractice?: boolean;
  /** Looked up at once when the prompt opens. */
  nhsNumber?: string;
  /** Shown in place of a test patient. */
  noTestPatient?: string;
  /** Hand the patient over without asking the user to confirm. */
  noConfirmation?: boolean;
  /** Called with the confirmed patient, or null, before the prompt closes. */
  callback?: (patient: PromptedPatient | null) => void;
};

/** With the answer about teaching; null when it was not asked. */
export type PromptedPatient = PdsPatient & { consented?: boolean | null };

export type FoundPatient = PdsPatient & {
  createNew: false;
  /** The number that has replaced the one entered. */
  newNhsNumber?: string | null;
};

/** What a look-up found, for the NHS-number prompt. */
export type CheckedNhsNumber = {
  patient?: FoundPatient | null;
  requiresDob?: boolean;
  /** Show the form for a patient record made by hand. */
  createNew?: boolean;
  /** Offer that form. */
  createNewTip?: boolean;
};

/** The look-up that an open NHS-number prompt waits for; no other may answer it. */
export type PatientSearch = Record<string, unknown>;
