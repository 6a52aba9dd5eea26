import type { PracticeAnalyticsResult } from "../../../src/js/common/records/figures/AnalyticsResult";
import type { Organisation } from "../people/organisations";
import type { State } from "../State";
import { caseFigures } from "./caseFigures";
import { type Chosen, countedCases, isReceivedIn, type Period } from "./countedCases";
import { tally } from "./counting";
import { byPerson, describeReported, peopleAt } from "./reportedPeople";

/** What the practice's clinicians have asked, and what came of it. */
export function practiceFigures(
  state: State,
  organisation: Organisation,
  period: Period,
  chosen: Chosen,
): PracticeAnalyticsResult {
  const cases = countedCases(state, organisation, chosen);
  const created = cases.filter((each) => isReceivedIn(period, each));
  const people = peopleAt(state, organisation, countedCases(state, organisation));
  const types = tally(created.map(({ type }) => type));
  const creators = tally(created.map(({ person }) => person));
  return {
    ...caseFigures({ state, organisation, period, chosen, cases }, created),
    emailConsultationCount: types.get("email") ?? 0,
    patientQuestionnaireConsultationCount: types.get("patientQuestionnaire") ?? 0,
    doctors: people.map((each) => ({ ...describeReported(each), isDoctor: each.isClinician })),
    casesByDoctors: byPerson(people, chosen, "created", (person) => creators.get(person) ?? 0),
  };
}
