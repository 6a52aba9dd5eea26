import type { Case } from "../cases/Case";
import { currentCall } from "../cases/caseLists";
import type { Person } from "../people/people";
import type { State } from "../State";
import { callStrategyOf } from "../services/choice";
import { specialistsOnCall } from "../services/onCall";
import type { Rung } from "./Ring";

/** Unless the service says how long a call waits for one of them. */
const PATIENCE = 20;

/** One after another where the service wants it so; those who are talking come last. A booked call is its specialist's. */
export function rungFor(state: State, { booked, specialist, choice, requester }: Case): Rung {
  if (booked && specialist) return { specialists: [specialist] };
  if (!choice) return { specialists: [] };
  const current = state.services.today(choice);
  const isTalking = (person: Person) => Number(isInCall(state, person));
  const specialists = specialistsOnCall(state, choice)
    .filter(({ id }) => id !== requester.id)
    .toSorted((one, other) => isTalking(one) - isTalking(other));
  const isSequential = callStrategyOf(current)?.endsWith("Sequential");
  return { specialists, patience: isSequential ? (current.service.callWaitTimeoutSecs ?? PATIENCE) * 1000 : 0 };
}

export const isInCall = (state: State, person: Person) => currentCall(state, person, "specialist") !== undefined;
