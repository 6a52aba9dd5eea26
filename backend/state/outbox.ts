export type Sent = {
  by: "text" | "call" | "email" | "engine" | "upload";
  to: string;
  subject?: string;
  text: string;
  /** What mail programs show in place of the text. */
  html?: string;
  /** What the recipient would copy from the message. */
  code?: string;
  link?: string;
};

type Dated = Sent & { at: string };

/** What the server would send to telephones and mailboxes. Nothing leaves this machine: people read it here. */
export class Outbox {
  readonly #sent: Dated[] = [];

  send(message: Sent): void {
    this.#sent.unshift({ at: new Date().toISOString(), ...message });
  }

  /** The newest first. */
  list(): readonly Dated[] {
    return this.#sent;
  }
}
