/*
 * Works out the figures that practices and services share, from two sets of cases. The
 * consultations handed in separately give the plain counts and the average times, while the
 * report's own cases give completed and open counts and the daily course, all by their turns.
 * Bookings are read straight from the state, and therefore have to be matched with organisation,
 * period and chosen people here.
 */
import type { CaseFigures } from "../../../src/js/common/records/figures/AnalyticsResult";
import type { ConsultationType } from "../../../src/js/common/records/figures/ConsultationType";
import { isSettled } from "../calls/bookings";
import { callTimes } from "../calls/callTimes";
import type { Case } from "../cases/Case";
import type { OrganisationKey } from "../people/organisations";
import type { State } from "../State";
import {
  type Chosen,
  type CountedCase,
  endsIn,
  isChosen,
  isCompletedIn,
  isOpenAfter,
  isWithin,
  type Period,
  placeAt,
} from "./countedCases";
import { average } from "./counting";
import { countUntil, spansIn } from "./spans";

/** What a manager asks for, and the cases that are meant. */
export type Report = {
  state: State;
  organisation: OrganisationKey;
  period: Period;
  /**
   * The bookings are filtered by this; the cases below are used as they come.
   */
  chosen: Chosen;
  cases: CountedCase[];
};

/** What services and practices are told alike; each has an own view of what a consultation is. */
export function caseFigures(report: Report, consultations: CountedCase[]): CaseFigures {
  const { period, cases } = report;
  // Cases without the time in question are left out of an average instead of counting as zero, and
  // an average of nothing is null.
  return {
    ...countTypes("Count", consultations),
    ...countTypes(
      "CompletedCount",
      cases.filter((each) => isCompletedIn(period, each)),
    ),
    ...countTypes(
      "IncompletedCount",
      cases.filter((each) => isOpenAfter(period, each)),
    ),
    averageCallDurationInSecs: average(timesOf("talked", consultations, "call", "callback")),
    averageVideoDurationInSecs: average(timesOf("talked", consultations, "video")),
    averageCallWaitDurationInSecs: average(waitingTimes(consultations)),
    ...countBookings(report),
    caseStatistics: followCases(report),
  };
}

/**
 * E-mails and patient questionnaires are also types of a counted case, but get no count here.
 */
const TYPES = ["call", "callback", "text", "video"] as const;

function countTypes<Ending extends string>(ending: Ending, cases: CountedCase[]) {
  // The type and the ending make up the key: "call" and "CompletedCount" give
  // "callConsultationCompletedCount". A type without cases is still there, with 0.
  const counts = TYPES.map((wanted) => [
    `${wanted}Consultation${ending}`,
    cases.filter(({ type }) => type === wanted).length,
  ]);
  return Object.fromEntries(counts) as Record<`${(typeof TYPES)[number]}Consultation${Ending}`, number>;
}

const timesOf = (time: keyof ReturnType<typeof callTimes>, cases: CountedCase[], ...types: ConsultationType[]) =>
  cases.flatMap(({ type, consultation }) => (types.includes(type) ? (callTimes(consultation)[time] ?? []) : []));

/** Nobody holds the line for a call-back. */
export const waitingTimes = (cases: CountedCase[]): number[] => timesOf("waited", cases, "call", "video");

/** A time is booked when its case is begun. */
function countBookings({ state, organisation, period, chosen }: Report) {
  const isMeant = isChosen(chosen);
  const booked = state.bookings.list().flatMap(({ consultation, specialist }) => {
    // The day on which the case was created decides, not the booked time.
    const isCounted = isSettled({ consultation }) && isWithin(period, consultation.created);
    // Undefined for a case that is not this organisation's, which drops the booking below.
    const place = isCounted && placeAt(organisation, consultation);
    // At a service the people chosen are its specialists, at a practice its referrers.
    const person = organisation.kind === "service" ? specialist : consultation.requester;
    return place && isMeant({ consultation, person }) ? consultation : [];
  });
  const count = (wanted: Case["type"]) => booked.filter(({ type }) => type === wanted).length;
  return { callBookingCount: count("CALL"), videoBookingCount: count("VIDEO"), textBookingCount: count("TEXT") };
}

/** What had been completed by the end of each day, each case once, and what was open then. */
function followCases({ state, period, cases }: Report): CaseFigures["caseStatistics"] {
  const days = spansIn(state, period, "day");
  // A case asked about again has several turns, and each weighs in the open count below. They are
  // not narrowed to the period, so work left from earlier is handed on as well.
  const turns = cases.flatMap((each) => each.turns);
  const begun = countUntil(
    days,
    turns.map(({ from }) => from),
  );
  const ended = countUntil(
    days,
    turns.flatMap(({ completed }) => completed ?? []),
  );
  // Takes the first turn that ends within the period, so a case reported on twice in it adds one,
  // on the day of the first report.
  const completed = countUntil(
    days,
    cases.flatMap((each) => each.turns.find((turn) => endsIn(period, turn))?.completed ?? []),
  );
  // Open is what had begun less what had ended: 5 turns begun and 3 completed by a day's end leave
  // 2.
  return days.map(({ date }, day) => ({
    date,
    completed: completed[day] ?? 0,
    incomplete: (begun[day] ?? 0) - (ended[day] ?? 0),
  }));
}
