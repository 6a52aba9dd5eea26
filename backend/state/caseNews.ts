import type { Case } from "./Case";
import { answersFor, isOwn } from "./caseAccess";
import type { State } from "./State";

/** What a change was, where the client treats it apart from others. */
export type Command = "completeSummarisation";

/** To be called after every change of a case: the pages of its people and of its services ask again. */
export function announce(state: State, changed: Case, command?: Command): void {
  const choices = [changed.choice, ...changed.reports.map(({ choice }) => choice)];
  const concerned = state.people
    .list()
    .filter(
      (person) =>
        isOwn(person, changed) ||
        person.id === changed.specialist?.id ||
        choices.some((choice) => answersFor(state, person, choice)),
    );
  for (const { id } of concerned) {
    state.topics.push(id, { type: "call", command });
    state.topics.push(id, { type: "stats" });
  }
}
