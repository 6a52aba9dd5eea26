/*
 * Builds the markup of the question that the user must confirm before sending. It lists the
 * recipients and, for a text message, adds a preview made from the patient, the written text and
 * the letterhead. The text comes from the draft, not from the letter as it was opened.
 */
import type { Letter } from "../../../actions/UserActions/letters";
import type { Letterhead } from "../../../utils/cases/letterhead";
import { html, type Markup } from "../../../utils/texts/markup";
import { formatPhoneNumber } from "../../../utils/texts/phoneNumbers";
import { toShownDate } from "../../../utils/times/dates";
import type { LetterDraft } from "./letterDraft";

/** What the writer confirms before anything goes out; of a text message they see what will arrive. */
export function sendQuestion(letter: Letter, { recipients, text }: LetterDraft, sender: Letterhead): Markup {
  const isSms = letter.correspondenceType === "SMS";
  const listed = isSms ? recipients.map(formatPhoneNumber) : recipients;
  const check = html`<div class="text-left">
    Please confirm that you have checked that the recipient ${isSms ? "mobile number" : "e-mail address"} is correct.
    <div class="numbers-listing">${listed.join(", ")}</div>
    Please ensure you are complying with your local policies and procedures on sharing patient identifiable data.<br><br>
    Please note that the ${isSms ? "SMS message" : "e-mail"} is NO REPLY - the recipient will not be able to reply to the message directly.
  </div>`;
  return isSms ? html`${check}${smsPreview(letter, text, sender)}` : check;
}

function smsPreview({ patient }: Letter, text: string, { name, company }: Letterhead): Markup {
  const { fullName, dateOfBirth = "", nhsNumber } = patient;
  // A date of birth that toShownDate turns into nothing is shown as it is stored; a missing NHS
  // number leaves its place after the last comma empty.
  const subject = [fullName, toShownDate(dateOfBirth) || dateOfBirth, nhsNumber].join(", ");
  // HTML does not show plain line breaks, so each line gets a break element before it, blank ones
  // included.
  const lines = text.split("\n").map((line) => html`<br>${line}`);
  return html`<div class="alert-notice text-left"><i>
    [VORNALIX AUTOMATED MESSAGE. PLEASE DO NOT REPLY]<br><br>
    FROM: DR ${name}, ${company}<br>
    SUBJECT: ${subject}<br>
    ${lines}
  </i></div>`;
}
