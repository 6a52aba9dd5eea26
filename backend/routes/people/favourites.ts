/*
 * Lists a person's favourite specialists and lets them ask about, add or remove one. The three
 * requests differ just in what they do to the person's favourites; finding the specialist and
 * answering with the resulting mark are shared.
 */
import type { FastifyInstance } from "fastify";
import type { CasePerson } from "../../../src/js/common/records/cases/CaseRecord";
import { texts } from "../../fields";
import { listFavourites, markOf, specialistWithId } from "../../state/people/favourites";
import type { Person } from "../../state/people/people";
import type { State } from "../../state/State";

const REQUESTS: Record<string, (person: Person, id: number) => void> = {
  // Changes nothing: the mark that every request answers with is all that is asked for.
  isFavouriteSpecialist: () => {},
  addFavouriteSpecialist: ({ favourites }, id) => favourites.add(id),
  removeFavouriteSpecialist: ({ favourites }, id) => favourites.delete(id),
};

export function favouriteRoutes(app: FastifyInstance, state: State): void {
  app.get("/doctor/favouriteSpecialists", ({ session }): { specialists: CasePerson[] } => ({
    specialists: listFavourites(state, session.person),
  }));

  for (const [name, take] of Object.entries(REQUESTS)) {
    app.post(`/doctor/${name}/:id`, ({ session: { person }, params }) => {
      // Looked up first, so that a failed look-up leaves the favourites untouched. The mark is
      // read after the change and reflects it.
      const specialist = specialistWithId(state, texts(params, "id").id);
      take(person, specialist.id);
      return { success: true, ...markOf(state, person, specialist) };
    });
  }
}
