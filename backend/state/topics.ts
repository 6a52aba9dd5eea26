import { EventEmitter } from "node:events";
import type { Id } from "../../src/js/common/records/people/UserRecord";
import type { Memberships } from "./people/memberships";
import type { Person } from "./people/people";

export type Message = Record<string, unknown>;

const STATUS_TOPIC = "/topic/betterUptimeStatusReport";
export const userTopic = (userId: Id) => `/topic/users/${userId}`;
/** Of the service's shared inbox. */
export const serviceTopic = (serviceId: Id) => `/topic/unclaimed/${serviceId}`;

/** What the live channel carries: whoever changes something says here whom it concerns. */
export class Topics {
  readonly #listeners = new EventEmitter().setMaxListeners(0);

  constructor(private readonly memberships: Memberships) {}

  get hasListeners(): boolean {
    return this.#listeners.eventNames().length > 0;
  }

  push(userId: Id, message: Message & { type: string }): void {
    this.#listeners.emit(userTopic(userId), message);
  }

  /** Something has changed at a service; whoever did it knows already. */
  inform(serviceId: Id, originator?: Id): void {
    this.#listeners.emit(serviceTopic(serviceId), { originator });
  }

  /** Their own, and those of the services that they answer for. */
  mayRead(person: Person, topic: string): boolean {
    const isTheirService = this.memberships
      .of(person, "service")
      .some(({ organisation, roles }) => roles.isSpecialist && topic === serviceTopic(organisation.id));
    return topic === STATUS_TOPIC || topic === userTopic(person.id) || isTheirService;
  }

  /** Returns how to stop listening. */
  subscribe(topic: string, listener: (message: Message) => void): () => void {
    this.#listeners.on(topic, listener);
    return () => this.#listeners.off(topic, listener);
  }
}
