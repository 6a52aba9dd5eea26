import type { PracticeRights } from "../../../src/js/common/records/UserRecord";
import type { Organisation, OrganisationKey, OrganisationKind, Organisations } from "./organisations";
import { isSame } from "./organisations";
import type { Person } from "./people";

export type Roles = {
  isAdmin?: boolean;
  isDoctor?: boolean;
  isDoctorAssistant?: boolean;
  isSpecialist?: boolean;
  isSecretary?: boolean;
  /** Specialists whom the service's administrator has given no role yet can't be rung. */
  hasSpecialistRole?: false;
};

export type Membership = { person: Person; organisation: Organisation; roles: Roles; rights: PracticeRights };

type Row = Omit<Membership, "organisation"> & { key: OrganisationKey };

/** Who works where, as what, and what they may do there. */
export class Memberships {
  readonly #rows: Row[] = [];

  constructor(private readonly organisations: Organisations) {}

  add(person: Person, { kind, id }: OrganisationKey, roles: Roles, rights: PracticeRights = {}): void {
    this.#rows.push({ person, key: { kind, id }, roles, rights });
  }

  /** In the order in which the person joined. */
  of(person: Person, kind?: OrganisationKind): Membership[] {
    return this.#with(({ person: { id }, key }) => id === person.id && (!kind || key.kind === kind));
  }

  find(person: Person, organisation: OrganisationKey): Membership | undefined {
    return this.#with(({ person: { id }, key }) => id === person.id && isSame(key, organisation))[0];
  }

  members(organisation: OrganisationKey): Person[] {
    return this.#rows.filter(({ key }) => isSame(key, organisation)).map(({ person }) => person);
  }

  #with(fits: (row: Row) => boolean): Membership[] {
    return this.#rows.filter(fits).flatMap(({ key, ...membership }) => {
      const organisation = this.organisations.find(key);
      return organisation ? [{ ...membership, organisation }] : [];
    });
  }
}
