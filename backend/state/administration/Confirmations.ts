import type { Outbox, Sent } from "../outbox";
import { Refusal } from "../Refusal";
import { randomToken } from "../secrets";

type Question = Pick<Sent, "to"> & {
  subject: string;
  text: string;
  /** Runs once. False when what was asked about no longer holds. */
  confirm(): boolean;
};

/** Questions to people outside, who say yes by a link in their mail. */
export class Confirmations {
  readonly #open = new Map<string, Question>();

  constructor(private readonly outbox: Outbox) {}

  ask(question: Question): void {
    const code = randomToken();
    this.#open.set(code, question);
    const { to, subject, text } = question;
    this.outbox.send({ by: "email", to, subject, text, link: `/confirm/${code}` });
  }

  withCode(code: string): Question {
    const question = this.#open.get(code);
    if (!question) throw new Refusal(404, "This link has been used already, or leads nowhere.");
    return question;
  }

  confirm(code: string): void {
    const question = this.withCode(code);
    this.#open.delete(code);
    if (!question.confirm())
      throw new Refusal(409, "This has changed since the mail was sent. Please use the latest one.");
  }
}
