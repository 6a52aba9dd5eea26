/*
 * Replaces parts of three server answers with generated figures before the page reads them: a
 * service's statistics, its outcome flow and its referrer statistics. Each handler edits the
 * answer in place, because changeAnswers sends on that same object, and fields that are not
 * assigned keep what the server sent. The counts are drawn afresh for every request.
 */
import type { Page } from "@playwright/test";
import dayjs from "dayjs";
import type { OutcomeFlowResult, ServiceAnalyticsResult } from "../../src/js/common/records/figures/AnalyticsResult";
import type { ServiceReferrerStatistics } from "../../src/js/common/records/figures/ReferrerStatistics";
import { changeAnswers } from "./changeAnswers";

const DAYS = 365;
const PEOPLE = 40;
const PRACTICES = 200;
const OUTCOMES = ["Advice given", "Outpatient appointment", "More information needed"];

const many = <Item>(count: number, make: (index: number) => Item): Item[] =>
  Array.from({ length: count }, (_, index) => make(index));

/** Each answer has others, so that everything is drawn again. */
const someCases = (): number => 1 + Math.floor(50 * Math.random());

/**
 * Counts back from today, so the days ascend and end with yesterday: day 0 is 365 days ago, day
 * 364 is one day ago.
 */
const dateOf = (day: number): string =>
  dayjs()
    .subtract(DAYS - day, "day")
    .format("DD-MM-YYYY");

/** Gives the figures that the page shows a year of days, forty specialists and two hundred practices. */
export async function growFigures(page: Page): Promise<void> {
  await changeAnswers<ServiceAnalyticsResult>(page, "**/api/admin/statistics/departments/*", (figures) => {
    // The pattern for all forty; when the list is empty, the spread adds nothing and the rows hold
    // only id, fullname and removed.
    const [first] = figures.specialists;
    const doctors = many(PEOPLE, (index) => `Specialist ${index + 1}`);
    Object.assign(figures, {
      specialists: doctors.map((fullname, index) => ({ ...first, id: index + 1, fullname, removed: false })),
      casesBySpecialists: doctors.map((doctor) => ({ doctor, completed: someCases() })),
      incompleteCasesBySpecialists: doctors.map((doctor) => ({ doctor, incomplete: someCases() })),
      notConnectedCasesBySpecialists: doctors.map((doctor) => ({ doctor, notConnected: someCases() })),
      rotaBySpecialists: doctors.map((doctor) => ({ doctor, hours: someCases() })),
      caseStatistics: many(DAYS, (day) => ({
        date: dateOf(day),
        completed: someCases(),
        incomplete: someCases(),
      })),
    } satisfies Partial<ServiceAnalyticsResult>);
  });
  await changeAnswers<OutcomeFlowResult>(page, "**/outcomes/statistics", (flow) => {
    const counted = () => Object.fromEntries(OUTCOMES.map((outcome) => [outcome, someCases()]));
    // Nested by outcome, then by pathway id. The ids come from the server's own answer; without
    // pathways the inner objects stay empty.
    const byPathway = () =>
      Object.fromEntries(
        OUTCOMES.map((outcome) => [outcome, Object.fromEntries(flow.pathways.map(({ id }) => [id, someCases()]))]),
      );
    const data = many(DAYS, (day) => ({
      date: dateOf(day),
      so: byPathway(),
      ro: byPathway(),
      soc: counted(),
      roc: counted(),
    }));
    Object.assign(flow, { so: OUTCOMES, ro: OUTCOMES, data } satisfies Partial<OutcomeFlowResult>);
  });
  await changeAnswers<ServiceReferrerStatistics>(page, "**/referrer/statistics", (referrals) => {
    const names = many(PRACTICES, (index) => `Practice ${index + 1}`);
    // A new point at each call, with a latitude from 54 to 55 and a longitude from -2 to -1.
    const place = () => ({ lat: 54 + Math.random(), lng: -2 + Math.random() });
    Object.assign(referrals, {
      casesByPractices: names.map((name) => ({ practice: { ...place(), name }, count: someCases() })),
      casesByDoctors: names.map((practice) => ({
        doctor: { fullname: `GP of ${practice}`, practice },
        count: someCases(),
      })),
      casesByLatLngs: names.map(place),
    } satisfies Partial<ServiceReferrerStatistics>);
  });
}
