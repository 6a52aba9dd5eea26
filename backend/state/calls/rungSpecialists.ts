import type { Case } from "../cases/Case";
import { isSpecialistOf } from "../cases/caseAccess";
import type { Person } from "../people/people";
import type { State } from "../State";
import { today } from "../services/callOrder";
import { callStrategyOf } from "../services/choice";
import { isFirstOnCall } from "../services/firstOnCall";
import { specialistsOnCall } from "../services/onCall";
import type { Service } from "../services/services";
import type { Rung } from "./Ring";

/** Unless the service says how long a call waits for one of them. */
const PATIENCE = 20;

/** As the service wants it; those who are talking come last. A booked call is its specialist's. */
export function rungFor(state: State, { booked, specialist, choice, requester }: Case): Rung {
  if (booked && specialist) return { specialists: [specialist] };
  if (!choice) return { specialists: [] };
  const current = state.services.today(choice);
  const strategy = callStrategyOf(current) ?? "Parallel";
  const onCall = specialistsOnCall(state, choice).filter(({ id }) => id !== requester.id);
  const talking = onCall.filter((person) => isInCall(state, person));
  const free = onCall.filter((person) => !talking.includes(person));
  const numbered = strategy.startsWith("FirstOnCall")
    ? free.filter((person) => isNumbered(state, person, current.service))
    : [];
  const others = free.filter((person) => !numbered.includes(person));
  return {
    specialists: [...numbered, ...(strategy.endsWith("Random") ? shuffled(others) : others), ...talking],
    patience: (current.service.callWaitTimeoutSecs ?? PATIENCE) * 1000,
    inTurn: strategy === "Parallel" || strategy === "FirstOnCall" ? numbered.length : undefined,
  };
}

/** The roster shows a place in the call order for whoever has time on duty that day, and for those who are first. */
function isNumbered(state: State, person: Person, service: Service): boolean {
  const day = today();
  const isOnDuty = state.rota.of(person, day, Number(service.id)).some(({ date }) => date === day);
  return isOnDuty || isFirstOnCall(state, person, service);
}

const shuffled = (people: Person[]): Person[] =>
  people
    .map((person) => ({ person, place: Math.random() }))
    .toSorted((one, other) => one.place - other.place)
    .map(({ person }) => person);

/** They talk, or are about to: a video call that all have left, and a further one that nobody took, keep no one busy. */
export const isInCall = (state: State, person: Person): boolean =>
  state.cases.list().some((each) => isTalkedAbout(state, each) && isSpecialistOf(state, person, each));

function isTalkedAbout({ videoRooms }: State, { id, type, calls }: Case): boolean {
  const isLive = calls.isUnderway && (type !== "VIDEO" || videoRooms.hasAnybody(id));
  return isLive || calls.followUp?.isUnderway === true;
}
