/*
 * Leads a session from smart card to reference data, in steps that each need the one before. A
 * token is pushed to the person, `openErsSession` trades it for a session key, and `chooseErsRole`
 * wants both before it stores a role, without which `readReferenceData` answers 401. Progress is
 * kept on the `Session`, as `card` and `ersRole`. Refusals are returned with a status, not thrown.
 */
import type { ErsReferenceData } from "../../../src/js/common/records/cases/ErsReferenceData";
import type {
  ErsAnswer,
  SmartCardRole,
  SmartCardSession,
} from "../../../src/js/common/records/people/SmartCardSession";
import type { State } from "../State";
import { randomToken } from "../secrets";
import type { Session } from "./sessions";

const CARD_READING_TIME = 500;
const UNKNOWN_CARD: ErsAnswer = { status: 401, error: "The smart card was not recognised." };

/** The desktop application reads the card and hands over its token. Without a card nothing ever comes. */
export function readSmartCard(state: State, session: Session): void {
  const { person } = session;
  if (!person.smartCard) return;
  // The timer is unreferenced, so a pending reading does not keep the process running.
  setTimeout(() => {
    // Replaces the whole card: a session key from an earlier reading is gone, and the session must
    // be opened again.
    session.card = { token: randomToken() };
    state.topics.push(person.id, { type: "smartcard_token_response", token: session.card.token });
  }, CARD_READING_TIME).unref();
}

export function openErsSession({ card, person }: Session, token: string): ErsAnswer | SmartCardSession {
  if (!person.smartCard || card?.token !== token) return UNKNOWN_CARD;
  // Opening again with the same token makes a new key, and the former one is refused from then on.
  card.sessionKey = randomToken();
  const { number, roles } = person.smartCard;
  const { firstName, surname } = person.profile;
  const user = { firstName, lastName: surname, identifier: number, permissions: roles };
  return { status: 200, id: card.sessionKey, user };
}

export function chooseErsRole(
  session: Session,
  { token, sessionKey }: { token: string; sessionKey: string },
  wanted: Pick<SmartCardRole, "orgIdentifier" | "businessFunction">,
): ErsAnswer {
  const { card, person } = session;
  if (!person.smartCard || card?.token !== token || card.sessionKey !== sessionKey) return UNKNOWN_CARD;
  // The stored role comes from the person's own card; the request only selects it.
  const role = person.smartCard.roles.find(
    ({ orgIdentifier, businessFunction }) =>
      orgIdentifier === wanted.orgIdentifier && businessFunction === wanted.businessFunction,
  );
  if (!role) return { status: 403, error: "The smart card does not hold this role." };
  session.ersRole = role;
  return { status: 200 };
}

/** Clinic types are told to those alone who act for a provider. */
export function readReferenceData(state: State, { ersRole }: Session, codeType: string): ErsReferenceData {
  if (!ersRole) return { status: 401 };
  const concept = state.ersReferenceData.get(codeType);
  if (!concept) return refusal("INVALID_CODE_TYPE", "There is no such list.");
  // Compares the beginning only, so longer names with this prefix count as well.
  const isProvider = ersRole.businessFunction.startsWith("SERVICE_PROVIDER");
  if (codeType === "CLINIC-TYPE" && !isProvider) {
    return refusal("INVALID_BUSINESS_FUNCTION", "Your role may not see clinic types.");
  }
  return { status: 200, concept };
}

const refusal = (code: string, text: string): ErsReferenceData => ({ status: 422, error: { code, text } });
