/*
 * Stores what was written about patients and turns it into records for display. Adding a letter
 * freezes the patient's name and address of that moment beside the live patient. Describing it
 * later asks afresh whether the patient is restricted, and if so leaves out the frozen details and
 * an address that counts as the patient's home.
 */
import type { CorrespondenceRecord, LetterBody } from "../../../src/js/common/records/patients/CorrespondenceRecord";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { randomToken } from "../secrets";
import { describeWithPractice, isRestricted } from "./patientForCase";
import { bareNumber } from "./patientLookUp";
import type { Patient } from "./patients";

export type Letter = Omit<LetterBody, "patientId"> & { sender: Person; patient: Patient };

export type SentLetter = Letter & {
  id: number;
  at: number;
  /** By which the recipient of a text message reads it. */
  code: string;
  isRead: boolean;
  /** As they were known then: the record follows the patient when they move or marry. */
  patientThen: NonNullable<CorrespondenceRecord["patientThen"]>;
  isToHome: boolean;
};

/** What people wrote about patients outside any case. */
export class Correspondence {
  readonly #sent: SentLetter[] = [];

  add(letter: Letter, at = Date.now()): SentLetter {
    const { patient, recipientName, recipientAddress } = letter;
    const patientThen = { fullName: patient.fullName, address: patient.details.address };
    // Either match is enough: a letter to the patient by name counts as going home even if its
    // address is written differently from the record, and describeSent then withholds that address
    // for a restricted patient.
    const isToHome = recipientName === patientThen.fullName || recipientAddress === patientThen.address;
    // The first letter gets 700, the second 701; ids stay unique because letters are only ever
    // added.
    const id = 700 + this.#sent.length;
    const sent = { ...letter, id, at, code: randomToken(), isRead: false, patientThen, isToHome };
    this.#sent.push(sent);
    return sent;
  }

  /** The newest first; a number may be the beginning of one. */
  by({ id }: Person, nhsNumber: string): SentLetter[] {
    // Filtering makes a new array, so sorting it leaves the stored order alone.
    return this.#sent
      .filter(({ sender, patient }) => sender.id === id && patient.hasNumberFrom(bareNumber(nhsNumber)))
      .sort((a, b) => b.at - a.at);
  }

  /**
   * Hands out the stored letter itself, so a change to its isRead shows wherever the letter is
   * described afterwards.
   */
  withCode(code: string): SentLetter {
    const sent = this.#sent.find((each) => each.code === code);
    if (!sent) throw new Refusal(404, "This link leads nowhere.");
    return sent;
  }
}

export function describeSent(state: State, sent: SentLetter): CorrespondenceRecord {
  const { id, correspondenceType, at, patient, recipients, text, isRead } = sent;
  const { recipientName, recipientAddress, ccPatient, additionalCc, patientThen, isToHome } = sent;
  const isWithheld = isRestricted(state, patient);
  return {
    id,
    type: correspondenceType,
    dateCreated: at,
    patient: describeWithPractice(state, patient),
    patientThen: isWithheld ? undefined : patientThen,
    recipients,
    body: text,
    readByRecipient: correspondenceType === "SMS" ? isRead : undefined,
    recipientName,
    recipientAddress: isToHome && isWithheld ? undefined : recipientAddress,
    ccPatient,
    additionalCC: additionalCc,
  };
}
