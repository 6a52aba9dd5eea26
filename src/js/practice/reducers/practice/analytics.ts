/*
 * Keeps what a practice manager asks of the figures, such as people, role and page, and the
 * answers that come back. It extends the shared analytics reactions and adds the practice's own
 * page of cases. The choice of people outlives a reload: when the same practice or its figures
 * arrive again, withNewcomers gets the former list and the new one to bring the choice up to date.
 */
import type { MapOf } from "immutable";
import type { AnalyticsCasePage } from "../../../common/records/figures/AnalyticsCases";
import type { PracticeAnalyticsResult } from "../../../common/records/figures/AnalyticsResult";
import type { PracticeReferrerStatistics } from "../../../common/records/figures/ReferrerStatistics";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { type AnalyticsState, INITIAL_ANALYTICS_STATE } from "../../../common/reducers/analytics";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import {
  analyticsReactions,
  chosen,
  countCases,
  inRole,
  listCounted,
  NO_FIGURES,
  narrowCases,
  openTab,
  withNewcomers,
} from "../../../service/reducers/analyticsReactions";
import type { PracticeActions } from "../../actions/PracticeActions";
import { peopleOf } from "../../utils/peopleOf";
import type { PracticeState } from ".";

type Practice = Persistent<PracticeRecord>;

export type PracticeAnalyticsState = AnalyticsState<PracticeAnalyticsResult, PracticeReferrerStatistics> & {
  practiceCases: Persistent<AnalyticsCasePage> | null;
};

export const INITIAL_PRACTICE_ANALYTICS_STATE: PracticeAnalyticsState = {
  ...INITIAL_ANALYTICS_STATE,
  practiceCases: null,
};

const cliniciansOf = (practice: Practice) => peopleOf(practice).filter((person) => person.get("isDoctor"));

/** The practice's record has come. At first all its clinicians are chosen. */
export function analysed(state: MapOf<PracticeState>, practice: Practice): Partial<PracticeAnalyticsState> {
  // Here selected must still hold the former record: were the new one already set, the ids would
  // always match and nobody would count as new.
  const [former, params, people] = [state.get("selected"), state.get("analyticsParams"), cliniciansOf(practice)];
  // Before the first record former is null and its id undefined, so the second branch starts
  // afresh, as it does for another practice: the former figures and cases are dropped.
  return former?.get("id") === practice.get("id")
    ? chosen(state, withNewcomers(params, cliniciansOf(former), people))
    : { ...NO_FIGURES, practiceCases: null, analyticsParams: inRole(params, people, null) };
}

/** Those that the screen offers. */
function listedIn(state: MapOf<PracticeState>) {
  // The people in the last figures come before the practice's own clinicians, who serve until some
  // arrive. An answer of nobody counts too: ?? passes over null, not over an empty list.
  const [answered, practice] = [state.get("reportedPeople"), state.get("selected")];
  return answered?.filter((person) => person.get("isDoctor")) ?? (practice ? cliniciansOf(practice) : []);
}

/** How the practice's manager looks at its figures. */
export const practiceAnalyticsReactions = {
  ...analyticsReactions,
  UpdateStatisticsPeriod: analyticsReactions.UpdateAnalyticsPeriod,
  UpdateCaseAnalyticsFilter: narrowCases,
  SelectAnalyticsRole: (state, role) =>
    patch(state, chosen(state, inRole(state.get("analyticsParams"), listedIn(state), role))),
  SelectPracticeAnalyticsTab: openTab,

  FetchedPracticeAnalytics(state, figures) {
    const analytics = figures && keepUnchanged(state.get("analytics"), persist(figures));
    // With null figures analytics is cleared but reportedPeople stays, so the people on offer do
    // not change and both lists compared below are alike.
    const answered = patch(state, { analytics, ...(analytics && { reportedPeople: analytics.get("doctors") }) });
    // Who has referred, and is no clinician any more, is known from here alone.
    return answered.update("analyticsParams", (params) => withNewcomers(params, listedIn(state), listedIn(answered)));
  },
  FetchedPracticeStatistics: countCases,
  UpdateDoctorCasesParams: (state, page) => state.update("caseParams", (params) => patch(params, page)),
  FetchedDoctorCases: listCounted,
  // Moves the offset only; the page shown before stays in practiceCases until FetchedPracticeCases
  // replaces it.
  FetchPracticeCases: (state, offset) => state.update("analyticsParams", (params) => params.set("offset", offset)),
  FetchedPracticeCases: (state, page) => state.set("practiceCases", page && persist(page)),
  FetchedPracticeReferrerStatistics: (state, referrers) =>
    state.set("referrerStatistics", referrers && keepUnchanged(state.get("referrerStatistics"), persist(referrers))),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
