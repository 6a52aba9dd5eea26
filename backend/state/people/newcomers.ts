import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Person } from "./people";

const WEEK = 7 * 24 * 60 * 60_000;

/** By a mail with a link to the account set-up; earlier ones stay valid. */
export function invite(state: State, person: Person): void {
  if (person.isOnboarded) throw new Refusal(400, "This account has been set up already.");
  person.invited = Date.now();
  state.accountLinks.invite(person);
}

/** Those who have been invited, and for whom reminders are on. */
export function remindNewcomers(state: State): void {
  for (const person of state.people.list()) {
    const isDue = person.isReminded && person.invited !== undefined && Date.now() - person.invited >= WEEK;
    if (isDue && !person.isOnboarded) invite(state, person);
  }
}
