import type { Holiday } from "../../../src/js/common/records/RosterEntry";
import type { Id, PracticeRights, ServiceRights } from "../../../src/js/common/records/UserRecord";
import type { WorkingHoursSlot } from "../../../src/js/common/records/WorkingTime";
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
};

export type Rights = PracticeRights & ServiceRights & { canGenerateReportWithPID?: boolean };

export type Membership = { person: Person; organisation: Organisation; roles: Roles; rights: Rights };

type Row = Omit<Membership, "organisation"> & { key: OrganisationKey };

/** What the administrators of a service may do without being given it by itself. */
const ADMINISTRATION: Rights = { canRead: true, canWrite: true };

/** Who works where, as what, and what they may do there. */
export class Memberships {
  #rows: Row[] = [];

  constructor(private readonly organisations: Organisations) {}

  add(person: Person, { kind, id }: OrganisationKey, roles: Roles, rights: Rights = {}): void {
    this.#rows.push({ person, key: { kind, id }, roles, rights });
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

  end(person: Person, organisation: OrganisationKey): void {
    const isEnded = isOf(person, organisation);
    this.#rows = this.#rows.filter((row) => !isEnded(row));
  }

  /** In the order in which the person joined. */
  of(person: Person, kind?: OrganisationKind): Membership[] {
    return this.#with(({ person: { id }, key }) => id === person.id && (!kind || key.kind === kind));
  }

  find(person: Person, organisation: OrganisationKey): Membership | undefined {
    return this.#with(isOf(person, organisation))[0];
  }

  /** Also those who have not set up their account yet. */
  at(organisation: OrganisationKey): Membership[] {
    return this.#with(({ key }) => isSame(key, organisation));
  }

  /** Those who are at work there. */
  members(organisation: OrganisationKey): Person[] {
    const people = this.#rows.filter(({ key }) => isSame(key, organisation)).map(({ person }) => person);
    return people.filter(({ isOnboarded }) => isOnboarded);
  }

  #with(fits: (row: Row) => boolean): Membership[] {
    return this.#rows.filter(fits).flatMap(({ person, key, roles, rights }) => {
      const organisation = this.organisations.find(key);
      const isServiceAdmin = key.kind === "service" && roles.isAdmin;
      return organisation
        ? [{ person, organisation, roles, rights: isServiceAdmin ? { ...rights, ...ADMINISTRATION } : rights }]
        : [];
    });
  }
}

const isOf =
  ({ id }: Person, organisation: OrganisationKey) =>
  ({ person, key }: Row) =>
    person.id === id && isSame(key, organisation);
