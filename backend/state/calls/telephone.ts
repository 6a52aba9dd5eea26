import { randomInt } from "node:crypto";
import type { Case } from "../cases/Case";
import type { Entry } from "../journal";
import { randomToken } from "../secrets";
import type { TelephoneLine } from "./TelephoneLine";

const PIN_LENGTH = 6;
const PIN_LIFETIME = 5 * 60_000;

type CaseId = Case["id"];
type Pin = {
  digits: string;
  caseId: CaseId;
  /** Who held the case then: they call back with it as long as they do, and nobody else. */
  holder: Case["specialist"];
  issued: Entry;
};

const VOICE = ["on", "off", "failing"] as const;
type Voice = (typeof VOICE)[number];

export const isVoice = (text: string): text is Voice => VOICE.some((each) => each === text);

/** Knows which case a caller wants: by the PIN that they key in, and by the token that their browser calls with. */
export class Telephone {
  /** One for all services: it asks for the PIN, which tells the case. */
  dialInNumber = "";
  /** Whether browsers can call: "off" hands out no tokens, "failing" refuses the lines. */
  voice: Voice = "on";
  /** By their tokens. */
  readonly lines = new Map<string, TelephoneLine>();
  #pins: Pin[] = [];
  readonly #tokens = new Map<string, CaseId | undefined>();

  /** For whoever is to call back, and may be keying it in while the case is read again. */
  holdersPin(consultation: Case): string {
    const { id, specialist } = consultation;
    const found = this.#pins.find(({ caseId, holder }) => caseId === id && holder === specialist);
    return found?.digits ?? this.issuePin(consultation);
  }

  /** In place of the case's former one. */
  issuePin({ id, latest: issued, specialist: holder }: Case): string {
    this.#pins = this.#pins.filter((pin) => pin.caseId !== id && isValid(pin));
    let digits: string;
    do digits = String(randomInt(10 ** PIN_LENGTH)).padStart(PIN_LENGTH, "0");
    while (this.#pins.some((pin) => pin.digits === digits));
    this.#pins.push({ digits, caseId: id, holder, issued });
    return digits;
  }

  /** It works once. Whoever calls for one case reaches no other with it. */
  redeemPin(keyed: string, ownCase?: CaseId): Pin | undefined {
    const digits = keyed.slice(-PIN_LENGTH);
    const found = this.#pins.find((pin) => pin.digits === digits && isValid(pin));
    if (!found || (ownCase !== undefined && found.caseId !== ownCase)) return undefined;
    this.#pins = this.#pins.filter((pin) => pin !== found);
    return found;
  }

  /** For calls about a case, or to practices. Without one the browser offers no calls. */
  issueToken(caseId?: CaseId): string | undefined {
    if (this.voice === "off") return undefined;
    // The client tells by the beginning whose token it is.
    const token = `local:${randomToken()}`;
    this.#tokens.set(token, caseId);
    return token;
  }

  knows(token: string): boolean {
    return this.#tokens.has(token);
  }

  caseOf(token: string): CaseId | undefined {
    return this.#tokens.get(token);
  }
}

const isValid = ({ holder, issued }: Pin) => holder !== undefined || Date.now() < issued.at + PIN_LIFETIME;
