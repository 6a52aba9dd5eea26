import type { Id, PracticeRights, ServiceRights } from "../../../src/js/common/records/people/UserRecord";
import type { Holiday } from "../../../src/js/common/records/services/RosterEntry";
import type { WorkingHoursSlot } from "../../../src/js/common/records/services/WorkingTime";
import type { RedirectRule } from "../services/services";
import type { Organisation, OrganisationKey, OrganisationKind, Organisations } from "./organisations";
import { isSame } from "./organisations";
import type { Person } from "./people";

export type Roles = {
  isAdmin?: boolean;
  isDoctor?: boolean;
  isDoctorAssistant?: boolean;
  isSpecialist?: boolean;
  isSecretary?: boolean;
  /** Which of the service's roles a specialist has. */
  roleIds?: Id[];
  /** At this service, in place of the one in the profile. */
  jobTitle?: string;
  /** Where they may pass cases on to, in place of the service's rules. */
  redirects?: RedirectRule[];
  /** When a specialist does not answer for the service. */
  holidays?: Holiday[];
  /** When a specialist has agreed to work for the service. */
  hours?: WorkingHoursSlot[];
  /** An administrator of a practice hears of new colleagues, and of those who are locked out. */
  newUserAddedReminder?: boolean;
  userLockedAddedReminder?: boolean;
};

export type Rights = PracticeRights &
  ServiceRights & {
    canGenerateReportWithPID?: boolean;
    canViewPracticeFiles?: boolean;
    canAdministerAuthority?: boolean;
  };

export type Membership = {
  person: Person;
  organisation: Organisation;
  roles: Roles;
  rights: Rights;
  hasLeft?: boolean;
};

type Row = Omit<Membership, "organisation"> & { key: OrganisationKey };

/** What the administrators of a service or commissioning group may do without being given it by itself. */
const ADMINISTRATION: Rights = { canRead: true, canWrite: true };

/** Who works where, as what, and what they may do there. */
export class Memberships {
  #rows: Row[] = [];

  constructor(private readonly organisations: Organisations) {}

  add(person: Person, { kind, id }: OrganisationKey, roles: Roles, rights: Rights = {}): void {
    const key = { kind, id };
    const isFormer = isOf(person, key);
    this.#rows = [...this.#rows.filter((row) => !isFormer(row)), { person, key, roles, rights }];
  }

  change(
    person: Person,
    organisation: OrganisationKey,
    { roles, rights }: Partial<Pick<Row, "roles" | "rights">>,
  ): void {
    for (const row of this.#rows.filter(isOf(person, organisation))) {
      row.roles = { ...row.roles, ...roles };
      row.rights = { ...row.rights, ...rights };
    }
  }

  /** The organisation still knows what they were there. */
  retire(person: Person, organisation: OrganisationKey): void {
    for (const row of this.#rows.filter(isOf(person, organisation))) row.hasLeft = true;
  }

  /** From everywhere: whoever waits for a first place has not. */
  hasLeft(person: Person): boolean {
    const own = this.#rows.filter((row) => row.person === person);
    return own.length > 0 && own.every(({ hasLeft }) => hasLeft);
  }

  /** In the order in which the person joined. */
  of(person: Person, kind?: OrganisationKind): Membership[] {
    return this.#present(({ person: { id }, key }) => id === person.id && (!kind || key.kind === kind));
  }

  find(person: Person, organisation: OrganisationKey): Membership | undefined {
    const found = this.findEver(person, organisation);
    return found?.hasLeft ? undefined : found;
  }

  /** Also of somebody who has left, where that is remembered. */
  findEver(person: Person, organisation: OrganisationKey): Membership | undefined {
    const row = this.#rows.find(isOf(person, organisation));
    return row && this.#described(row);
  }

  /** Of somebody on whom colleagues and patients can rely there: nobody answers behind a closed account. */
  atWork(person: Person, organisation: OrganisationKey): Membership | undefined {
    return person.canSignIn ? this.find(person, organisation) : undefined;
  }

  /** Also those who have not set up their account yet. */
  at(organisation: OrganisationKey): Membership[] {
    return this.everAt(organisation).filter(({ hasLeft }) => !hasLeft);
  }

  /** Also those who have left, where that is remembered. */
  everAt(organisation: OrganisationKey): Membership[] {
    return this.#with(({ key }) => isSame(key, organisation));
  }

  /** Those who are at work there. */
  members(organisation: OrganisationKey): Person[] {
    const present = this.#rows.filter(({ key, hasLeft }) => isSame(key, organisation) && !hasLeft);
    return present.map(({ person }) => person).filter(({ canSignIn }) => canSignIn);
  }

  /** Of a colleague, or of one of the person's organisations. */
  isOwnAddress(person: Person, address: string): boolean {
    return this.of(person).some(({ organisation }) => this.isAddressAt(organisation, address));
  }

  isAddressAt(organisation: Organisation, address: string): boolean {
    const addresses = [organisation.reportEmailAddress, ...this.members(organisation).map(({ username }) => username)];
    return Boolean(address) && addresses.some((own) => own?.toLowerCase() === address.toLowerCase());
  }

  #present(fits: (row: Row) => boolean): Membership[] {
    return this.#with((row) => !row.hasLeft && fits(row));
  }

  #with(fits: (row: Row) => boolean): Membership[] {
    return this.#rows.filter(fits).flatMap((row) => this.#described(row) ?? []);
  }

  #described({ person, key, roles, rights, hasLeft }: Row): Membership | undefined {
    const organisation = this.organisations.find(key);
    const isAdministrator = key.kind !== "practice" && roles.isAdmin;
    return (
      organisation && {
        person,
        organisation,
        roles,
        rights: isAdministrator ? { ...rights, ...ADMINISTRATION } : rights,
        hasLeft,
      }
    );
  }
}

const isOf =
  ({ id }: Person, organisation: OrganisationKey) =>
  ({ person, key }: Row) =>
    person.id === id && isSame(key, organisation);
