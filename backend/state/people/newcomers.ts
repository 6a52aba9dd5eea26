import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Person } from "./people";

const WEEK = 7 * 24 * 60 * 60_000;

/** Something is theirs to do once their account is set up. Those who were removed before have nothing left. */
export const isAwaited = ({ memberships }: State, person: Person): boolean =>
  !person.isOnboarded && (memberships.of(person).length > 0 || person.rights.length > 0);

/** By a mail with a link to the account set-up; earlier ones stay valid. */
export function invite(state: State, person: Person): void {
  if (person.isOnboarded) throw new Refusal(400, "This account has been set up already.");
  person.invited = Date.now();
  person.invitationDue = undefined;
  const places = state.memberships.of(person).map(({ organisation }) => organisation.name);
  state.accountLinks.invite(person, ` It is for ${[person.fullname, ...places].join(", ")}.`);
}

/** On the day that a manager has chosen, and every week from then on where reminders are on. */
export function inviteNewcomers(state: State): void {
  for (const person of state.people.list()) {
    const { invited, isReminded, invitationDue, isDisabled } = person;
    const isOverdue = isReminded && invited !== undefined && Date.now() - invited >= WEEK;
    const isDue = invitationDue !== undefined && Date.now() >= invitationDue;
    if ((isDue || isOverdue) && !isDisabled && isAwaited(state, person)) invite(state, person);
  }
}
