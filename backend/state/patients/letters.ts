/*
 * Checks a letter, records it in the correspondence and queues one outbox entry per recipient. An
 * e-mail carries the whole text built by textOfLetter, while a text message carries a notice, the
 * sender and a link holding the code under which the letter was recorded. textOfMessage builds the
 * wording that stays out of the text message itself. Every check comes before the first change to
 * the state.
 */
import { dateOfBirthLabel } from "../../../src/js/common/utils/cases/patientDates";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import type { Organisation } from "../people/organisations";
import type { State } from "../State";
import type { Letter } from "./correspondence";
import { describeWithPractice, hasDied } from "./patientForCase";

const RECIPIENT = { EMAIL: /\S@\S+\.\S/, SMS: /^07\d{9}$/ };

const NOTICE = "[VORNALIX AUTOMATED MESSAGE. PLEASE DO NOT REPLY]";

/** Why a letter can't be sent, or nothing: then it is on its way. */
export function sendLetter(state: State, letter: Letter): string | undefined {
  const { correspondence, outbox } = state;
  const { correspondenceType: type, recipients, sender, text } = letter;
  // One bad recipient stops the letter for everybody, before anything is recorded.
  const refused = recipients.find((recipient) => !RECIPIENT[type].test(recipient.trim()));
  // A blank recipient is found as an empty string, which is falsy, hence the comparison with
  // undefined.
  if (refused !== undefined)
    return `"${refused}" is not ${type === "SMS" ? "a mobile phone number" : "an e-mail address"}.`;
  // An empty list gets past the check above, which finds nothing to refuse in it.
  if (recipients.length === 0) return "There is no recipient.";
  if (!text.trim()) return "There is no text.";
  // Only a text message is held back after a death; an e-mail still goes out.
  if (type === "SMS" && hasDied(state, letter.patient)) return "The patient has been recorded as deceased.";

  // This must come before the loop, because the links need the code. All recipients of one letter
  // share it.
  const { code } = correspondence.add(letter);
  for (const to of recipients) {
    if (type === "EMAIL") {
      outbox.send({ by: "email", to, subject: `A letter from ${sender.fullname}`, text: textOfLetter(state, letter) });
    } else {
      // What is written about the patient stands behind the link.
      const invitation = [NOTICE, fromLine(letter), "Please open this link to read the message:"].join("\n\n");
      outbox.send({ by: "text", to: to.trim(), text: invitation, link: `/messages/${code}` });
    }
  }
  return undefined;
}

/** A text message as its recipient reads it. */
export function textOfMessage(message: Letter): string {
  const { patient, text } = message;
  const subject = [patient.fullName, toShownDate(patient.details.dateOfBirth ?? ""), patient.nationalNumber];
  return `${NOTICE}\n\n${fromLine(message)}\nSUBJECT: ${subject.filter(Boolean).join(", ")}\n\n${text}`;
}

const fromLine = ({ sender, patient }: Letter) =>
  `FROM: DR ${sender.fullname}, ${letterheadOf(patient.practice).company}`;

/** A letter as its addressee reads it; the first line is the writer's name. */
export function textOfLetter(state: State, letter: Letter): string {
  const { sender, patient, text, recipientName, recipientDepartment, recipientAddress, ccPatient, additionalCc } =
    letter;
  const { introduction, qualification } = sender.profile;
  const { company, address } = letterheadOf(patient.practice);
  // Read this way and not from patient.details, because describeWithPractice blanks the home
  // fields of a restricted patient.
  const { dateOfBirth, address: home } = describeWithPractice(state, patient);
  const reference = [patient.fullName, dateOfBirthLabel(dateOfBirth), `NHS Number: ${patient.nationalNumber}`];
  const blocks = [
    [sender.fullname, introduction, company, ...linesOf(address)],
    [recipientName, recipientDepartment, ...linesOf(recipientAddress)],
    [recipientName && `Dear ${recipientName},`],
    [`RE: ${reference.join(", ")}`],
    [text],
    ["Best regards,"],
    [[sender.fullname, qualification].filter(Boolean).join(", "), introduction, company],
    [ccPatient && `cc: ${[patient.fullName, home].filter(Boolean).join(", ")}`],
    [additionalCc && `cc: ${additionalCc}`],
  ];
  // Empty lines drop out within a block, then empty blocks drop out of the letter. Without a
  // recipientName, for example, the "Dear" block becomes an empty string and leaves no gap.
  const paragraphs = blocks.map((lines) => lines.filter(Boolean).join("\n"));
  return paragraphs.filter(Boolean).join("\n\n");
}

/** For whom its people write. */
export function letterheadOf({ name, hospitalName, address, location }: Organisation) {
  // The address of a practice begins with its name.
  return { company: hospitalName ?? name, address: location?.address ?? address };
}

/**
 * "1 High Street, Leeds" gives two lines; a missing address gives none.
 */
const linesOf = (address: string | null | undefined) => address?.split(",").map((line) => line.trim()) ?? [];
