import type { Outbox } from "../outbox";
import { Refusal } from "../Refusal";
import { randomToken } from "../secrets";
import type { Person } from "./people";

/** Whoever signs up without having been asked is no person here before the account is set up. */
type Newcomer = Pick<Person, "username" | "profile" | "phoneNumber">;

const RESET_PAUSE = 5 * 60_000;
const RESET_VALID_FOR = 60 * 60_000;
const ANSWER_ATTEMPTS = 5;
/** People are invited long before their first day. */
const INVITED_FOR_DAYS = 90;

/** The links in mails that lead to the account set-up: for newcomers, and for those who forgot their password. */
export class AccountLinks {
  readonly #newcomers = new Map<string, { newcomer: Newcomer; validUntil: number }>();
  readonly #resets = new Map<string, { person: Person; validUntil: number; attemptsLeft: number }>();
  readonly #lastResets = new Map<string, number>();

  constructor(private readonly outbox: Outbox) {}

  /** `whose`: left out where somebody has signed up. Anybody may have typed anything there in place of a name. */
  invite(newcomer: Newcomer, whose = ""): void {
    const code = randomToken();
    this.#newcomers.set(code, { newcomer, validUntil: Date.now() + INVITED_FOR_DAYS * 24 * 60 * 60_000 });
    const text = `Please set up your account within ${INVITED_FOR_DAYS} days.${whose}`;
    this.#mail(newcomer.username, "You are invited to Vornalix", text, code);
  }

  /** Whatever links were sent to them, these open their account to nobody any more. */
  withdraw(owner: Newcomer): void {
    for (const [code, { newcomer }] of this.#newcomers) if (newcomer === owner) this.#newcomers.delete(code);
    for (const [code, { person }] of this.#resets) if (person === owner) this.#resets.delete(code);
  }

  newcomer(code: string): Newcomer | undefined {
    const invitation = this.#newcomers.get(code);
    return invitation && invitation.validUntil > Date.now() ? invitation.newcomer : undefined;
  }

  /** Whether the name exists shows in the mailbox only. */
  sendReset(username: string, person: Person | undefined): void {
    const name = username.trim().toLowerCase();
    if (Date.now() - (this.#lastResets.get(name) ?? 0) < RESET_PAUSE) {
      throw new Refusal(409, "A mail was sent to this user less than five minutes ago.");
    }
    this.#lastResets.set(name, Date.now());
    if (!person?.isOnboarded) return;
    const code = randomToken();
    this.#resets.set(code, { person, validUntil: Date.now() + RESET_VALID_FOR, attemptsLeft: ANSWER_ATTEMPTS });
    this.#mail(person.username, "Your Vornalix password", "Please choose a new password within an hour.", code);
  }

  resetOwner(code: string): Person | undefined {
    const reset = this.#resets.get(code);
    return reset && reset.validUntil > Date.now() ? reset.person : undefined;
  }

  /** Whoever reads the mail is not to guess the answers. Tells whether this one has ended the link. */
  noteWrongAnswer(code: string): boolean {
    const reset = this.#resets.get(code);
    if (!reset) return true;
    reset.attemptsLeft -= 1;
    if (reset.attemptsLeft > 0) return false;
    this.#resets.delete(code);
    return true;
  }

  /** Whoever has chosen a password needs none of the other mails any more. */
  use(code: string, owner: Person): void {
    this.#newcomers.delete(code);
    this.withdraw(owner);
  }

  #mail(to: string, subject: string, text: string, code: string): void {
    this.outbox.send({ by: "email", to, subject, text, link: `/welcome?code=${code}` });
  }
}
