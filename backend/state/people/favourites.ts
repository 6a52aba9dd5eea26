import type { CasePerson } from "../../../src/js/common/records/cases/CaseRecord";
import type { FavouriteMark } from "../../../src/js/common/records/people/FavouriteMark";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { describeClinician } from "./clinicianRecord";
import type { Person } from "./people";

/**
 * Each where they are asked: some see patients of a practice as well. Nobody asks whoever has left, or has a closed
 * account: they are listed again when they come back.
 */
export function listFavourites(state: State, { favourites }: Person): CasePerson[] {
  const specialists = state.people.list().filter(({ id, isDisabled }) => favourites.has(id) && !isDisabled);
  return specialists.flatMap((specialist) => {
    const role = specialistRoleOf(state, specialist);
    if (!role) return [];
    return { ...describeClinician(state, specialist, role.organisation), favouriteCount: fansOf(state, specialist) };
  });
}

export function markOf(state: State, { favourites }: Person, specialist: Person): FavouriteMark {
  return { isFavourite: favourites.has(specialist.id), favouriteCount: fansOf(state, specialist) };
}

export function specialistWithId(state: State, id: string): Person {
  const found = state.people.withId(Number(id));
  if (!found || !specialistRoleOf(state, found)) throw new Refusal(404, "There is no such specialist.");
  return found;
}

const specialistRoleOf = ({ memberships }: State, person: Person) =>
  memberships.of(person).find(({ roles }) => roles.isSpecialist);

const fansOf = ({ people }: State, { id }: Person) =>
  people.list().filter(({ favourites }) => favourites.has(id)).length;
