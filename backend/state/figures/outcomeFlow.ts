import dayjs from "dayjs";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { OutcomeFlowResult } from "../../../src/js/common/records/figures/AnalyticsResult";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { finishedAt } from "../cases/Exchange";
import { serviceKey } from "../people/organisations";
import type { State } from "../State";
import { inList } from "../services/ownLists";
import type { Service } from "../services/services";
import { type Chosen, countedCases, endsIn, type Period } from "./countedCases";
import { grouped } from "./counting";
import { countUntil, type Span, spansIn } from "./spans";

/** A case counts from the day of its report, also with what its referrer says came of it. */
type Ended = { outcome: OutcomeDefinition; pathwayId: string; at: number };

/** For each day how many cases have ended so until then, in all and by pathway. */
type Course = { name: string; total: number[]; byPathway: [pathwayId: string, counts: number[]][] };

/** How a service's cases ended, day by day. */
export function outcomeFlow(state: State, service: Service, period: Period, chosen: Chosen): OutcomeFlowResult {
  const completed = countedCases(state, serviceKey(service), chosen).flatMap(({ consultation, choice, turns }) => {
    // What was asked and answered after the period changes nothing in it.
    const at = turns.findLast((turn) => endsIn(period, turn))?.completed;
    return at === undefined ? [] : { consultation, at, pathwayId: String(choice?.pathway?.id ?? "") };
  });
  const days = spansIn(state, period, "day");
  const endedWith = (outcomeOf: (each: (typeof completed)[number]) => OutcomeDefinition | undefined) =>
    completed.flatMap((each): Ended[] => {
      const { at, pathwayId } = each;
      const outcome = outcomeOf(each);
      return outcome ? [{ outcome, pathwayId, at }] : [];
    });
  const specialists = endedWith(({ consultation: { exchange }, at }) => {
    return exchange.reports.find((report) => report.choice.service.id === service.id && finishedAt(report) === at)
      ?.outcome;
  });
  const referrers = endedWith(({ consultation }) => consultation.feedback.outcome);
  const so = coursesOf(days, service.specialistOutcomes, specialists);
  const ro = coursesOf(days, service.outcomes, referrers);
  return {
    so: so.map(({ name }) => name),
    ro: ro.map(({ name }) => name),
    data: days.map(({ date }, day) => ({
      date,
      so: countsOn(day, so),
      ro: countsOn(day, ro),
      soc: Object.fromEntries(so.map(({ name, total }) => [name, total[day] ?? 0])),
      roc: Object.fromEntries(ro.map(({ name, total }) => [name, total[day] ?? 0])),
    })),
    pathways: (service.pathways ?? []).map(({ id, name }) => ({ id, name })),
  };
}

/** Outcomes are shown as the service has them today, and those that it has no longer by their former names. */
function coursesOf(days: Span[], defined: OutcomeDefinition[] = [], ended: Ended[]): Course[] {
  const counted = ended
    .map((each) => ({ ...each, outcome: inList(defined, each.outcome.id)[0] ?? each.outcome }))
    .filter(({ outcome, at }) => !(effectiveFrom(outcome) > at));
  const names = new Set([...defined, ...counted.map(({ outcome }) => outcome)].map(({ name }) => name));
  const byName = grouped(counted, ({ outcome }) => outcome.name);
  return [...names].map((name) => {
    const cases = byName.get(name) ?? [];
    const follow = (some: Ended[]) =>
      countUntil(
        days,
        some.map(({ at }) => at),
      );
    const pathways = [...grouped(cases, ({ pathwayId }) => pathwayId)];
    return { name, total: follow(cases), byPathway: pathways.map(([id, some]) => [id, follow(some)]) };
  });
}

/** Not a number for those that have always counted. */
const effectiveFrom = ({ effectiveDate }: OutcomeDefinition) => dayjs(effectiveDate ?? "", SHOWN_DATE, true).valueOf();

const countsOn = (day: number, courses: Course[]) =>
  Object.fromEntries(
    courses.map(({ name, byPathway }) => [
      name,
      Object.fromEntries(
        byPathway
          .map(([id, counts]) => [id, (counts[day] ?? 0) - (counts[day - 1] ?? 0)] as const)
          .filter(([, count]) => count > 0),
      ),
    ]),
  );
