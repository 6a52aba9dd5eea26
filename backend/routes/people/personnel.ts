/*
 * Registers the routes with which a manager finds other people and looks after their profiles. A
 * search takes a keyword, while the other paths carry an id that personManagedBy resolves against
 * the session's person, so each of those handlers works on the record it returns and not on the
 * raw id.
 */
import type { FastifyInstance } from "fastify";
import { type Fields, texts } from "../../fields";
import { refuseInWord } from "../../refuseInWord";
import {
  describeProfile,
  isAddressOfOther,
  personManagedBy,
  saveProfileOf,
  searchPeople,
} from "../../state/people/personnel";
import { userEntry } from "../../state/people/userEntry";
import type { State } from "../../state/State";

/** What managers see and change of other people, whatever organisation they manage. */
export function personnelRoutes(app: FastifyInstance, state: State): void {
  // Whoever has an account can become a specialist or a clinician.
  for (const url of ["personnel", "specialists", "doctors"].map((kind) => `/api/admin/${kind}/public`)) {
    app.get(url, ({ session: { person }, query }) => ({
      items: searchPeople(state, person, texts(query, "keyword").keyword),
    }));
  }

  app.get("/api/admin/personnel/:id/profile", ({ session, params }) =>
    describeProfile(state, personManagedBy(state, session.person, texts(params, "id").id)),
  );

  app.post("/api/admin/personnel/:id/profile", ({ session, params, body }, reply) => {
    const person = personManagedBy(state, session.person, texts(params, "id").id);
    // Checked before anything is saved, so a form with another person's address changes nothing,
    // its other fields included.
    const isTaken = isAddressOfOther(state, person, texts(body, "email").email);
    if (isTaken) return refuseInWord(reply, "email is not unique");
    saveProfileOf(state, session.person, person, body as Fields);
    return describeProfile(state, person);
  });

  app.get("/user/:id/updateSendOnBoardingReminder", ({ session, params }) => {
    const person = personManagedBy(state, session.person, texts(params, "id").id);
    person.isReminded = !person.isReminded;
    return { success: true, user: userEntry(person) };
  });
}
