import type { SmartCardRole } from "../../../src/js/common/records/people/SmartCardSession";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import { mayActAs } from "../administration/powerOverUsers";
import { OneTimeCode, randomToken } from "../secrets";
import { isSame, type OrganisationKey } from "./organisations";
import type { Person } from "./people";
import { ROLE_PAGES } from "./rolePages";

/** What each kind of page works for, under the names that the client knows. */
export type CurrentOrganisations = {
  [Slot in keyof UserRecord as Slot extends `current${string}Id` ? Slot : never]?: number;
};

/** One browser's time with one person. */
export class Session {
  readonly id = randomToken();
  /** The same for all sessions of one browser. */
  browser = randomToken();
  readonly current: CurrentOrganisations = {};
  /** The one that was made current last. */
  workplace?: OrganisationKey;
  /** Until the client has fetched the user once. */
  justSignedIn = true;
  /** The person was away too long: the password opens the session again as it was. */
  locked = false;
  /** Still to be typed before the session counts. */
  accessCode?: { challenge: string; code: OneTimeCode };
  /** The smart card that was read last, and what it opened. */
  card?: { token: string; sessionKey?: string };
  ersRole: SmartCardRole | null = null;

  constructor(
    readonly person: Person,
    /** The session of the administrator who acts as this person. */
    readonly administrator?: Session,
  ) {}

  needAccessCode(): OneTimeCode {
    this.accessCode = { challenge: randomToken(), code: new OneTimeCode(this.person.accessCodeAttempts) };
    return this.accessCode.code;
  }

  /** Whoever signs in anew in the same browser still has what they have read there. */
  get reader(): string {
    return `${this.person.id} ${this.browser}`;
  }

  get isOpen(): boolean {
    const { person, administrator } = this;
    if (this.locked || this.accessCode || person.isDisabled) return false;
    return !administrator || (administrator.isOpen && mayActAs(administrator.person, person));
  }
}

export class Sessions {
  readonly #sessions = new Map<string, Session>();

  start(person: Person, administrator?: Session): Session {
    const session = new Session(person, administrator);
    this.#sessions.set(session.id, session);
    return session;
  }

  /** Also one that is locked or still waits for its access code. */
  any(id: string | undefined): Session | undefined {
    return id === undefined ? undefined : this.#sessions.get(id);
  }

  open(id: string | undefined): Session | undefined {
    const session = this.any(id);
    return session?.isOpen ? session : undefined;
  }

  end({ id }: Session): void {
    this.#sessions.delete(id);
  }

  /** Also where the person acts as others. */
  endAll(person: Person): void {
    for (const session of this.#sessions.values()) if (belongsTo(session, person)) this.end(session);
  }

  /** The person works there no longer. */
  leave(person: Person, organisation: OrganisationKey): void {
    for (const session of this.#of(person)) {
      const { current, workplace } = session;
      if (workplace && isSame(workplace, organisation)) session.workplace = undefined;
      for (const { kind, slot } of Object.values(ROLE_PAGES)) {
        if (kind !== organisation.kind || current[slot] !== organisation.id) continue;
        current[slot] = undefined;
        if (kind === "service") current.currentManagingHospitalId = undefined;
      }
    }
  }

  #of({ id }: Person): Session[] {
    return [...this.#sessions.values()].filter(({ person }) => person.id === id);
  }
}

const belongsTo = ({ person, administrator }: Session, owner: Person): boolean =>
  person.id === owner.id || (administrator !== undefined && belongsTo(administrator, owner));
