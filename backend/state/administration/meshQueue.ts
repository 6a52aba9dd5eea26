import type { Upload } from "../../fields";

type MeshMessage = { mailbox: string; workflowId: string; subject: string; file: Upload };

/** Files on their way to the national messaging service. Here they stay. */
export class MeshQueue {
  /** Those that exist, by their ids. */
  readonly mailboxes = new Set<string>();
  readonly #waiting: MeshMessage[] = [];

  add(message: MeshMessage): void {
    this.#waiting.push(message);
  }

  list(): readonly MeshMessage[] {
    return this.#waiting;
  }
}
