import type { Person } from "../people/people";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Case } from "./Case";
import { answersFor, isOwn, isSent } from "./caseAccess";

/** What a change was, where the client treats it apart from others. */
export type Command = "completeSummarisation" | "deleteCase";

type News = {
  by?: Person;
  command?: Command;
  /** It was with the service before the change: who dealt with it there has to hear where it went. */
  wasSent?: boolean;
  /** The specialist who held it before the change. */
  formerHolder?: Person;
  /** Where it was before the change. */
  formerChoice?: Choice;
};

/** To be called after every change of a case: the pages of its people and of its services ask again. */
export function announce(state: State, changed: Case, news: News = {}): void {
  const { by, command, wasSent = false, formerHolder, formerChoice } = news;
  const choices = [changed.choice, formerChoice, ...changed.exchange.reports.map(({ choice }) => choice)];
  const isServices = wasSent || isSent(changed);
  if (changed.type === "VIDEO" && changed.status !== "ASSIGNED") state.videoRooms.close(changed.id);
  // As long as a demonstration is given its past, which is most of what ever happens in it.
  if (!state.topics.hasListeners) return;
  const informed = isServices ? choices.filter((choice) => choice !== undefined) : [];
  const isCall = isServices && (changed.type === "CALL" || changed.type === "VIDEO");
  for (const person of state.people.list()) {
    const isTheirs = isOwn(person, changed) || [changed.specialist?.id, formerHolder?.id].includes(person.id);
    if (isTheirs && (isCall || command)) {
      // The client sends this back when it asks for its call.
      const type = changed.type === "VIDEO" && !command ? "video" : "call";
      state.topics.push(person.id, { type, id: changed.id, command });
    }
    if (isTheirs || informed.some((choice) => answersFor(state, person, choice))) {
      state.topics.push(person.id, { type: "stats" });
    }
  }
  if (by && [formerHolder?.id, changed.specialist?.id].includes(by.id)) refreshLists(state, by);
  for (const serviceId of new Set(informed.map(({ service }) => service.id))) state.topics.inform(serviceId, by?.id);
}

/** What the referrer doesn't get to know yet. */
export function announceAtService(state: State, { choice }: Case, by: Person): void {
  refreshLists(state, by);
  state.topics.push(by.id, { type: "stats" });
  if (choice) state.topics.inform(choice.service.id, by.id);
}

/** A specialist's page disregards what the service's inbox tells of their own steps, and may have left the case early. */
function refreshLists({ topics }: State, { id }: Person): void {
  topics.push(id, { type: "message" });
}
