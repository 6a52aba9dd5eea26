import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { randomToken } from "../secrets";

/** Somebody's end of the line. */
export type Participant = { id: string; token: string; send(event: string, data: unknown): void; end(): void };

type Key = { room: Id; person: Id };

/** Where browsers find each other for a video call: what they see and hear goes between them alone. */
export class VideoRooms {
  readonly #keys = new Map<string, Key>();
  readonly #participants = new Map<Id, Participant[]>();

  /** Is told whenever somebody comes to others: who is in the room then, the newcomer last. */
  constructor(private readonly onMeeting: (room: Id, people: Id[]) => void) {}

  /** It alone opens the room. Each person has one, however often they ask. */
  tokenFor(room: Id, person: Id): string {
    const known = [...this.#keys].find(([, key]) => key.room === room && key.person === person);
    if (known) return known[0];
    // The client tells by the beginning whose token it is.
    const token = `local:${randomToken()}`;
    this.#keys.set(token, { room, person });
    return token;
  }

  knows(token: string): boolean {
    return this.#keys.has(token);
  }

  hasAnybody(room: Id): boolean {
    return (this.#participants.get(room) ?? []).length > 0;
  }

  /** Whoever opens the room once more, in another tab, takes it along: nobody is to meet themselves. */
  enter(newcomer: Participant): void {
    const { token } = newcomer;
    const present = this.#othersThan(token, newcomer.id);
    const others = present.filter((each) => each.token !== token);
    for (const former of present) {
      if (former.token !== token) continue;
      former.send("replaced", {});
      former.end();
    }
    newcomer.send("joined", { me: newcomer.id, others: others.map(({ id }) => id) });
    for (const other of others) other.send("arrived", { id: newcomer.id });
    const { room } = this.#keys.get(token) ?? {};
    if (room === undefined) return;
    this.#participants.set(room, [...others, newcomer]);
    const people = [...others, newcomer].flatMap((each) => this.#keys.get(each.token)?.person ?? []);
    if (others.length > 0) this.onMeeting(room, people);
  }

  leave(token: string, id: string): void {
    const others = this.#othersThan(token, id);
    const { room } = this.#keys.get(token) ?? {};
    if (room !== undefined) this.#participants.set(room, others);
    for (const other of others) other.send("left", { id });
  }

  /** Tells whether there is such a participant. */
  signal(token: string, from: string, to: string, data: unknown): boolean {
    const receiver = this.#othersThan(token, from).find(({ id }) => id === to);
    receiver?.send("signal", { from, data });
    return receiver !== undefined;
  }

  close(room: Id): void {
    const present = this.#participants.get(room) ?? [];
    this.#participants.delete(room);
    for (const [token, key] of this.#keys) if (key.room === room) this.#keys.delete(token);
    for (const participant of present) participant.end();
  }

  #othersThan(token: string, id: string): Participant[] {
    const { room } = this.#keys.get(token) ?? {};
    const present = room === undefined ? [] : (this.#participants.get(room) ?? []);
    return present.filter((each) => each.id !== id);
  }
}
