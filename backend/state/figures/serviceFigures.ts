import type { ServiceAnalyticsResult } from "../../../src/js/common/records/figures/AnalyticsResult";
import type { Case } from "../cases/Case";
import { serviceKey } from "../people/organisations";
import type { State } from "../State";
import type { Service } from "../services/services";
import { callsBeforeWriting } from "./callsBeforeWriting";
import { caseFigures } from "./caseFigures";
import { casesByHours } from "./casesByHours";
import {
  type Chosen,
  type CountedCase,
  countedCases,
  endsIn,
  isReceivedIn,
  lastsBeyond,
  type Period,
  type Turn,
} from "./countedCases";
import { tally } from "./counting";
import { averageRating, isUnconnected, monthlyAverages } from "./monthlyAverages";
import { onCallHours } from "./onCallHours";
import { byPerson, describeReported, peopleAt } from "./reportedPeople";

/** What a service has been asked, and how its specialists have dealt with it. */
export function serviceFigures(state: State, service: Service, period: Period, chosen: Chosen): ServiceAnalyticsResult {
  const organisation = serviceKey(service);
  const cases = countedCases(state, organisation, chosen);
  const received = cases.filter((each) => isReceivedIn(period, each));
  const taken = received.filter((each) => each.state === "assigned");
  const beforeWriting = callsBeforeWriting(state, organisation, chosen).filter((each) => isReceivedIn(period, each));
  const unconnected = [...received.filter(isUnconnected), ...beforeWriting];
  const report = { state, organisation, period, chosen, cases };

  const people = peopleAt(state, organisation, countedCases(state, organisation));
  const completed = tally(cases.flatMap((each) => peopleOf(each, (turn) => endsIn(period, turn))));
  const open = tally(cases.flatMap((each) => peopleOf(each, (turn) => lastsBeyond(period, turn))));
  const missed = tally(unconnected.flatMap(({ consultation }) => [...calledFor(consultation)]));
  const unclaimed = open.get(undefined) ?? 0;
  return {
    ...caseFigures(report, taken),
    specialists: people.map((each) => ({ ...describeReported(each), isSpecialist: each.isClinician })),
    callNotConnectedCount: unconnected.length,
    averageRating: averageRating(received),
    casesBySpecialists: byPerson(people, chosen, "completed", (person) => completed.get(person) ?? 0),
    incompleteCasesBySpecialists: [
      ...(unclaimed > 0 ? [{ doctor: "<Unassigned>", incomplete: unclaimed }] : []),
      ...byPerson(people, chosen, "incomplete", (person) => open.get(person) ?? 0),
    ],
    notConnectedCasesBySpecialists: byPerson(people, chosen, "notConnected", (person) => missed.get(person) ?? 0),
    rotaBySpecialists: byPerson(people, chosen, "hours", (person) =>
      onCallHours(state, person, organisation.id, period),
    ),
    casesByHours: casesByHours(state, service, period, received),
    ...monthlyAverages(report, received, unconnected),
  };
}

/** Whose turns they are, each of them once. */
const peopleOf = ({ turns }: CountedCase, isWanted: (turn: Turn) => boolean) => [
  ...new Set(turns.filter(isWanted).map(({ person }) => person)),
];

/** Each of them once, however often the referrer tried. Nobody is rung for a call-back. */
const calledFor = ({ calls }: Case) =>
  new Set(calls.rings.flatMap(({ attempts }) => attempts.flatMap(({ person }) => person ?? [])));
