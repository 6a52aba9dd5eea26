/*
 * Holds a letter in the making as plain data, with the rules for changing it, checking it and
 * turning it into the body to send. The functions return new values and leave their arguments
 * alone, so they can run inside a React state update. A draft begins in startDraft, is changed
 * mainly through changeDraft, is checked by invalidInput or invalidForDownload, and ends in
 * bodyOf. The check and the body share copiesPatient, so they agree on whether the patient gets a
 * mere copy.
 */
import type { FoundOrganisation, Letter } from "../../../actions/UserActions/letters";
import type { CorrespondenceType, LetterBody } from "../../../records/patients/CorrespondenceRecord";
import type { PatientRecord } from "../../../records/patients/PatientRecord";
import { cleanNumber } from "../../../utils/texts/phoneNumbers";

/** Whom a letter is addressed to. A text message is always the patient's. */
export const RECIPIENT_TYPES = ["Patient", "GP Practice", "NHS Trust", "Custom"] as const;
export type RecipientType = (typeof RECIPIENT_TYPES)[number];

export type LetterDraft = {
  /** E-mail addresses or mobile numbers, as typed. */
  recipients: string[];
  /**
   * Only set for an e-mail letter to a patient who has an address; without it changeDraft leaves
   * the recipients as they are.
   */
  patientEmail?: string;
  /** Somebody has typed or deleted it among the recipients. */
  isEmailByHand: boolean;
  type: RecipientType;
  /**
   * Stays when the type changes, so switching back finds the organisation that was chosen before.
   */
  practice: FoundOrganisation | null;
  trust: FoundOrganisation | null;
  text: string;
  ccPatient: boolean;
  ccGP: boolean;
  /** With the address of the practice. */
  ccGPName: string | null;
  recipient: { name?: string; address?: string; department: string | null };
};

const NOBODY = { name: "", address: "", department: "" };

export function startDraft({ correspondenceType, text, patient }: Letter): LetterDraft {
  const patientEmail = (correspondenceType === "EMAIL" && patient.email) || undefined;
  return {
    recipients: patientEmail ? [patientEmail] : [],
    patientEmail,
    isEmailByHand: false,
    type: "Patient",
    practice: null,
    trust: null,
    text,
    ccPatient: false,
    ccGP: false,
    ccGPName: null,
    recipient: { name: patient.fullName, address: patient.address, department: null },
  };
}

/**
 * Whoever is in the list gets the letter, so the patient's address comes and goes with them, as long as nobody has
 * typed or deleted it.
 */
export function changeDraft(draft: LetterDraft, fields: Partial<LetterDraft>): LetterDraft {
  const changed = { ...draft, ...fields };
  const { patientEmail, isEmailByHand, recipients, type, ccPatient } = changed;
  if (!patientEmail || isEmailByHand) return changed;
  const isListed = recipients.includes(patientEmail);
  // The caller's own fields have added or removed the address, which counts as an edit by hand.
  // From then on the flag ends this function early, and neither type nor copy moves the address
  // any more.
  if (isListed !== draft.recipients.includes(patientEmail)) return { ...changed, isEmailByHand: true };
  const isForPatient = type === "Patient" || ccPatient;
  if (isForPatient === isListed) return changed;
  const others = recipients.filter((entry) => entry !== patientEmail);
  // Taken out first and then put at the end, so the address does not stand there twice: [eyes]
  // becomes [eyes, ann] when the copy is ticked, and [eyes] again when it is unticked.
  return { ...changed, recipients: isForPatient ? [...others, patientEmail] : others };
}

export function switchRecipientType(draft: LetterDraft, type: RecipientType, patient: PatientRecord): LetterDraft {
  const { practice, trust, recipient } = draft;
  switch (type) {
    case "Patient":
      return { ...draft, type, recipient: { name: patient.fullName, address: patient.address, department: "" } };
    case "GP Practice":
      // A letter that goes to a practice carries no further copy to the GP, so the tick and the
      // name are both cleared.
      return { ...draft, type, recipient: addresseeAt(practice), ccGP: false, ccGPName: null };
    case "NHS Trust":
      return { ...draft, type, recipient: addresseeAt(trust) };
    case "Custom":
      // The body carries the department for every type, so one left over from a trust would go out
      // with a custom address.
      return { ...draft, type, recipient: { ...recipient, department: "" } };
  }
}

/** Somebody there who is still to be named. */
export function addresseeAt(organisation: FoundOrganisation | null): LetterDraft["recipient"] {
  return organisation ? { ...NOBODY, address: nameAndAddress(organisation) } : NOBODY;
}

export function nameAndAddress({ name, address = "" }: FoundOrganisation): string {
  // An address that begins with the name does not get it twice: "Abbey Lane Surgery, Abbey Lane"
  // stays as it is, while "Abbey Lane" alone becomes just that.
  if (address.startsWith(name)) return address;
  return address ? `${name}, ${address}` : name;
}

/** What keeps the letter from being sent. */
export function invalidInput(draft: LetterDraft): string | undefined {
  const { recipients, patientEmail, type, practice, trust, recipient, text, ccGP, ccGPName } = draft;
  const isPatients = type === "Patient";
  const isCopy = (entry: string): boolean => copiesPatient(draft) && entry === patientEmail;
  // The first check that fails is the one reported, so their order matters. An empty list fails
  // the first of them too, since every holds for a list without entries.
  const checks: [fails: boolean, result: string][] = [
    [recipients.every(isCopy), "no recipients"],
    [type === "GP Practice" && !practice, "no practice"],
    [type === "NHS Trust" && !trust, "no trust"],
    [!isPatients && isBlank(recipient.name), "name is blank"],
    [!isPatients && isBlank(recipient.address), "address is blank"],
    [isBlank(text), "text is blank"],
    [type === "NHS Trust" && isBlank(recipient.department), "department is blank"],
    [ccGP && isBlank(ccGPName), "GP name is blank"],
  ];
  return checks.find(([fails]) => fails)?.[1];
}

/** On paper it needs nobody's e-mail address. */
export function invalidForDownload(draft: LetterDraft): string | undefined {
  // The made-up entry is not the patient's address, so it passes the first check, and the others
  // apply unchanged.
  return invalidInput({ ...draft, recipients: ["on paper"] });
}

const isBlank = (text: string | null | undefined): boolean => !text?.trim();

export function bodyOf(draft: LetterDraft, { correspondenceType, patient }: Letter): LetterBody {
  return {
    recipients: draft.recipients,
    patientId: patient.id,
    text: draft.text,
    recipientName: draft.recipient.name,
    recipientAddress: draft.recipient.address,
    recipientDepartment: draft.recipient.department,
    ccPatient: copiesPatient(draft),
    additionalCc: draft.ccGP ? draft.ccGPName : null,
    correspondenceType,
  };
}

/** The patient's own letter is no copy, whatever was ticked for another addressee. */
export function copiesPatient({ type, ccPatient }: LetterDraft): boolean {
  return ccPatient && type !== "Patient";
}

const ATOM = "[a-z0-9!#$%&'*+/=?^_`{|}~-]+";
const QUOTED = '"(?:[^"\\\\]|\\\\.)*"';
const LABEL = "[a-z0-9](?:[a-z0-9-]*[a-z0-9])?";
const OCTET = "(?:25[0-5]|2[0-4]\\d|1\\d\\d|[1-9]?\\d)";
const LITERAL = `\\[(?:${OCTET}(?:\\.${OCTET}){3}|${LABEL}:[^\\[\\]\\\\]+)\\]`;

/** Wherever it stands in the entry: people paste addresses with the name before them. */
const EMAIL_REGEX = new RegExp(`(?:${ATOM}(?:\\.${ATOM})*|${QUOTED})@(?:(?:${LABEL}\\.)+${LABEL}|${LITERAL})`);
const PHONE_NUMBER_REGEX = /^07\d{9}$/;

export function isRecipient(entry: string, type: CorrespondenceType): boolean {
  // Both patterns know one form only, so the entry is brought into it first: "07700 900 556" is
  // tested as 07700900556, and an e-mail address is lowered because its pattern has only small
  // letters.
  return type === "SMS" ? PHONE_NUMBER_REGEX.test(cleanNumber(entry)) : EMAIL_REGEX.test(entry.trim().toLowerCase());
}
