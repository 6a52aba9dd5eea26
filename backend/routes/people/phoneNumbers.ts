/*
 * Lets the signed-in person change phone numbers, but takes a new one only once a PIN has proved
 * it. The code request answers with a challenge; the client sends this back as verification
 * together with the PIN and the number, and provenNumber decides. Removing a number needs no PIN.
 */
import type { FastifyInstance } from "fastify";
import { texts } from "../../fields";
import { withoutBlanks } from "../../state/people/phonePins";
import type { State } from "../../state/State";

export function phoneNumberRoutes(app: FastifyInstance, state: State): void {
  app.get("/user/requestPhoneVerificationCode", ({ query }) => ({
    challenge: state.phonePins.send(texts(query, "phoneNumber").phoneNumber),
  }));

  app.post("/user/updateMobilePhoneNumber", ({ session: { person }, body }) => {
    const number = provenNumber(state, body);
    if (!number) return { success: false };
    person.phoneNumber = number;
    state.changed(person);
    return { success: true };
  });

  app.post("/user/addMobilePhoneNumber", ({ session: { person }, body }) => {
    const number = provenNumber(state, body);
    if (!number) return { success: false };
    // The Set keeps one copy of a number that is added twice, in its first place.
    person.additionalPhoneNumbers = [...new Set([...person.additionalPhoneNumbers, number])];
    state.changed(person);
    return { success: true };
  });

  app.post("/user/removeMobilePhoneNumber", ({ session: { person }, body }) => {
    const { phoneNumber } = texts(body, "phoneNumber");
    person.additionalPhoneNumbers = person.additionalPhoneNumbers.filter((number) => number !== phoneNumber);
    state.changed(person);
    return { success: true };
  });
}

/** The number that was asked for, if the PIN went to it. */
export function provenNumber({ phonePins }: State, body: unknown): string | undefined {
  const { phoneNumber, verificationCode, verification } = texts(
    body,
    "phoneNumber",
    "verificationCode",
    "verification",
  );
  const proven = phonePins.provenNumber(verification, verificationCode);
  // Both must agree: a right PIN for one number does not prove another, and a failed PIN gives
  // undefined, which equals no text.
  return proven === withoutBlanks(phoneNumber) ? proven : undefined;
}
