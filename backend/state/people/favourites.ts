import type { CasePerson } from "../../../src/js/common/records/cases/CaseRecord";
import type { FavouriteMark } from "../../../src/js/common/records/people/FavouriteMark";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { describeClinician } from "./clinicianRecord";
import type { Person } from "./people";

export function listFavourites(state: State, { favourites }: Person): CasePerson[] {
  const specialists = state.people.list().filter(({ id }) => favourites.has(id));
  return specialists.map((specialist) => ({
    ...describeClinician(state, specialist),
    favouriteCount: fansOf(state, specialist),
  }));
}

export function markOf(state: State, { favourites }: Person, specialist: Person): FavouriteMark {
  return { isFavourite: favourites.has(specialist.id), favouriteCount: fansOf(state, specialist) };
}

export function specialistWithId({ people, memberships }: State, id: string): Person {
  const found = people.withId(Number(id));
  const isSpecialist = found && memberships.of(found).some(({ roles }) => roles.isSpecialist);
  if (!isSpecialist) throw new Refusal(404, "There is no such specialist.");
  return found;
}

const fansOf = ({ people }: State, { id }: Person) =>
  people.list().filter(({ favourites }) => favourites.has(id)).length;
