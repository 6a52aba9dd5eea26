import type { SignInRefusal } from "../../../src/js/common/records/people/SignInAnswer";
import type { SmartCardRole } from "../../../src/js/common/records/people/SmartCardSession";
import type { NotificationSettings, User, UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type { Upload } from "../../fields";
import { Attempts, type PasswordHash, randomToken } from "../secrets";
import type { OrganisationKey } from "./organisations";
import { PasswordLock } from "./PasswordLock";

/** What people tell about themselves, sent to the client as it stands. */
export type Profile = NotificationSettings &
  Pick<
    User,
    | "firstName"
    | "surname"
    | "introduction"
    | "qualification"
    | "professionalIdType"
    | "professionalId"
    | "profile"
    | "receiveReportByEmail"
  >;

export type SystemRight = Extract<keyof UserRecord, `can${string}`>;

export type SecurityQuestion = { question: string; answer: string };

/** Linked to the account once it has a `uuid`. */
export type SmartCard = { number: string; uuid?: string; roles: SmartCardRole[] };

/** Until it ends, one of the specialist's services does not ring them; in milliseconds since 1970. */
export type Pause = { serviceId: number; from: number; till: number; isLong: boolean };

const DEVICE_TRUSTED_FOR = 90 * 24 * 60 * 60_000;

export class Person {
  profile: Profile = {};
  phoneNumber: string | null = null;
  additionalPhoneNumbers: string[] = [];
  securityQuestions: SecurityQuestion[] = [];
  /** In the system; those in an organisation belong to the membership. */
  rights: SystemRight[] = [];
  /** Signing in takes an access code, except on a trusted device. */
  twoStep = false;
  readonly accessCodeAttempts = new Attempts();
  passwordLock = new PasswordLock();
  /** When others have lately opened it for them. */
  unlocked: number[] = [];
  /** Why this account cannot sign in until an administrator changes that. */
  barred?: Exclude<SignInRefusal, "accountLocked">;
  smartCard?: SmartCard;
  /** It is theirs, and not accepted at present. */
  idleSmartCard?: SmartCard;
  /** As the system's administrators have set it. */
  accountType?: "Doctor" | "Specialist";
  photo?: { picture: Upload; quarterTurns: number };
  callPin?: string;
  inviteTemps: string[] = [];
  trainingMode = false;
  acceptedTerms = true;
  /** When they were last asked to set up their account. */
  invited?: number;
  /** When they are to be asked for the first time. */
  invitationDue?: number;
  /** Until they have done so, they are asked again from time to time. */
  isReminded = false;
  /** Until then it holds in place of the specialist's rota. */
  onCallByHand?: { isOn: boolean; till: number };
  /** Also those that are over. */
  pauses: Pause[] = [];
  /** The specialists whom they like to ask, by their ids. */
  readonly favourites = new Set<number>();
  /** Whom they work for, and want to find at the top. */
  favouriteOrganisations: OrganisationKey[] = [];
  /** Counts the changes. */
  version = 1;
  readonly pushTokens = new Set<string>();
  readonly #devices = new Map<string, number>();
  readonly #formerAddresses: string[] = [];

  constructor(
    readonly id: number,
    public username: string,
    /** Chosen when the account is set up. */
    public password?: PasswordHash,
  ) {}

  get isOnboarded(): boolean {
    return this.password !== undefined;
  }

  /** Nobody works with a closed account; a locked one goes on where it is open already. */
  get isDisabled(): boolean {
    return this.barred !== undefined;
  }

  /** Or could soon: a lock ends by itself. */
  get canSignIn(): boolean {
    return this.isOnboarded && !this.isDisabled;
  }

  get fullname(): string {
    return `${this.profile.firstName} ${this.profile.surname}`;
  }

  /** They sign in with it from now on. */
  moveTo(address: string): void {
    this.#formerAddresses.push(this.username);
    this.username = address;
  }

  /** Cases go on with one that has been replaced since they were begun. */
  hasAddress(address: string): boolean {
    return this.username === address || this.#formerAddresses.includes(address);
  }

  trustNewDevice(): string {
    const device = randomToken();
    this.#devices.set(device, Date.now() + DEVICE_TRUSTED_FOR);
    return device;
  }

  trusts(device: string | undefined): boolean {
    return device !== undefined && (this.#devices.get(device) ?? 0) > Date.now();
  }

  get trustedDevices(): number {
    return [...this.#devices.values()].filter((until) => until > Date.now()).length;
  }

  forgetDevices(): void {
    this.#devices.clear();
  }
}

export type PersonDetails = Partial<
  Omit<Person, "id" | "username" | "password" | "isOnboarded" | "isDisabled" | "canSignIn">
>;

export class People {
  readonly #people: Person[] = [];

  add(username: string, password: PasswordHash | undefined, details: PersonDetails): Person {
    const person = Object.assign(new Person(this.#people.length + 1, username.toLowerCase(), password), details);
    this.#people.push(person);
    return person;
  }

  list(): readonly Person[] {
    return this.#people;
  }

  withId(id: number): Person | undefined {
    return this.#people.find((person) => person.id === id);
  }

  named(username: string): Person | undefined {
    return this.#people.find((person) => person.username === username.trim().toLowerCase());
  }
}
