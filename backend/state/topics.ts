import { EventEmitter } from "node:events";
import type { Id } from "../../src/js/common/records/UserRecord";
import type { Person } from "./people";

export type Message = Record<string, unknown>;

const STATUS_TOPIC = "/topic/betterUptimeStatusReport";
const topicOf = (userId: Id) => `/topic/users/${userId}`;

/** What the live channel carries: whoever changes something says here whom it concerns. */
export class Topics {
  readonly #listeners = new EventEmitter().setMaxListeners(0);

  push(userId: Id, message: Message & { type: string }): void {
    this.#listeners.emit(topicOf(userId), message);
  }

  mayRead(person: Person, topic: string): boolean {
    return topic === STATUS_TOPIC || topic === topicOf(person.id);
  }

  /** Returns how to stop listening. */
  subscribe(topic: string, listener: (message: Message) => void): () => void {
    this.#listeners.on(topic, listener);
    return () => this.#listeners.off(topic, listener);
  }
}
