/*
 * Sends letters and text messages to patients, previews them as a PDF and lists what was sent.
 * Sending and previewing both build the Letter through letterIn, so the same checks on its kind
 * and on the patient come first. The list is narrowed to practices where the session's person
 * works before it is paged.
 */
import type { FastifyInstance } from "fastify";
import type { CorrespondenceRecord } from "../../../src/js/common/records/patients/CorrespondenceRecord";
import { textList, texts } from "../../fields";
import { describePage } from "../../paging";
import { readablePatient, worksAt } from "../../state/cases/caseAccess";
import { textPages } from "../../state/files/textPages";
import { describeSent, type Letter } from "../../state/patients/correspondence";
import { sendLetter, textOfLetter } from "../../state/patients/letters";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

type CorrespondencePage = {
  items: CorrespondenceRecord[];
  count: number;
  offset: number;
  max: number;
  filter: string | null;
};

export function correspondenceRoutes(app: FastifyInstance, state: State): void {
  app.post("/consultation/sendLetter", ({ session, body }) => {
    // The returned message stands for failure: success is true just when sendLetter gives back
    // undefined.
    const message = sendLetter(state, letterIn(session.person, body));
    return { success: message === undefined, message };
  });

  app.post("/consultation/letterLink", ({ session, body }) => {
    const letter = letterIn(session.person, body);
    if (!letter.text.trim()) throw new Refusal(400, "There is no text.");
    // The first line of the composed text becomes the heading and the rest the body: "A\nB\nC"
    // gives "A" and "B\nC".
    const [writer = "", ...lines] = textOfLetter(state, letter).split("\n");
    return { p: state.downloads.keep(textPages("Letter.pdf", writer, lines.join("\n"))) };
  });

  app.post("/consultation/correspondence", ({ session, body }): CorrespondencePage => {
    const { filter } = texts(body, "filter");
    const sent = state.correspondence
      .by(session.person, filter)
      .filter(({ patient }) => worksAt(state, session.person, patient.practice));
    return { ...describePage(body, sent, (each) => describeSent(state, each)), filter: filter || null };
  });

  function letterIn(sender: Person, body: unknown): Letter {
    // These three fields are taken out because they need a check or a conversion; the remaining
    // strings pass into the Letter as they were typed.
    const { patientId, correspondenceType, ccPatient, ...written } = texts(
      body,
      ...(["patientId", "correspondenceType", "text", "ccPatient", "additionalCc"] as const),
      ...(["recipientName", "recipientAddress", "recipientDepartment"] as const),
    );
    if (correspondenceType !== "EMAIL" && correspondenceType !== "SMS") {
      throw new Refusal(400, "This is neither a letter nor a text message.");
    }
    return {
      ...written,
      sender,
      correspondenceType,
      patient: readablePatient(state, sender, patientId),
      recipients: textList(body, "recipients"),
      ccPatient: ccPatient === "true",
    };
  }
}
