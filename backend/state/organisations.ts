/*
 * Keeps a flat list of memberships, each tying one person to one organisation with the roles held
 * there. The lookups scan that list from either side: by person, narrowed to a kind and then to an
 * id, or by organisation.
 */
import type { Person } from "./people";

export type OrganisationKind = "practice" | "service" | "ccg";

export type Organisation = {
  kind: OrganisationKind;
  /** Unique among its kind. */
  id: number;
  name: string;
  /** Of a service. */
  hospitalId?: number;
  hospitalName?: string;
  /** The commissioning groups that pay for it. */
  ccgs?: Organisation[];
  testing?: boolean;
};

export type Roles = {
  isAdmin?: boolean;
  isDoctor?: boolean;
  isDoctorAssistant?: boolean;
  isSpecialist?: boolean;
  isSecretary?: boolean;
};

export type Membership = { person: Person; organisation: Organisation; roles: Roles };

/** Who works where, and as what. */
export class Organisations {
  readonly #organisations: Organisation[] = [];
  readonly #memberships: Membership[] = [];

  add(organisation: Organisation): Organisation {
    this.#organisations.push(organisation);
    return organisation;
  }

  /**
   * Appends without looking for an earlier entry: joining twice gives two memberships, and a
   * search by id returns the first.
   */
  join(person: Person, organisation: Organisation, roles: Roles): void {
    this.#memberships.push({ person, organisation, roles });
  }

  /**
   * Compares the person object itself, so a copy with the same id finds nothing.
   */
  of(person: Person, kind?: OrganisationKind): Membership[] {
    return this.#memberships.filter(
      ({ person: member, organisation }) => member === person && (!kind || organisation.kind === kind),
    );
  }

  /**
   * The kind is needed as well, since a practice and a service may share an id.
   */
  membership(person: Person, kind: OrganisationKind, id: number): Membership | undefined {
    return this.of(person, kind).find(({ organisation }) => organisation.id === id);
  }

  members(organisation: Organisation): Person[] {
    return this.#memberships
      .filter((membership) => membership.organisation === organisation)
      .map(({ person }) => person);
  }
}
