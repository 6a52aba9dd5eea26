import { caseSteps } from "../state/cases/caseSteps";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { at, hoursAgo } from "./caseParts";
import { FERNHILL_PATIENTS } from "./fernhillPatients";
import { HAEMATOLOGY_QUESTIONS } from "./haematologyQuestions";
import { demoPerson } from "./people";

/** For how long the cases of each list have waited; from a week on, lists warn. */
const WAITED = [
  ...[1, 2, 5, 10, 17, 26, 37, 50, 65, 82, 101, 122, 167],
  ...[168, 197, 226, 257, 290, 325, 362, 401, 442, 485, 530, 577],
];

/** Of the specialist who claims every third case, and with whom the manager shares out the rest. */
const COLLEAGUES = ["clots", "anaemia"];

/** Enough of each kind for lists of several pages: unclaimed, with a specialist, and answered. */
export function addHaematologyCases(state: State): void {
  for (const [index, hours] of WAITED.entries()) {
    if (index % 8 === 3) redirect(state, index, hours);
    else ask(state, index, hours);
  }
  for (const [index, hours] of WAITED.entries()) {
    const colleague = COLLEAGUES[index % 3];
    const story = ask(state, WAITED.length + index, hours).at(hoursAgo(hours / 2));
    if (colleague) assign(story, colleague);
    else story.claim();
  }
  for (const [index, hours] of WAITED.entries()) {
    const place = 2 * WAITED.length + index;
    ask(state, place, hours)
      .at(hoursAgo(hours / 2))
      .answer(questionAt(place).advice, index % 3 === 0 ? "Outpatient appointment" : undefined)
      .read();
  }

  function assign(story: CaseStory, who: string): void {
    const person = demoPerson(state, "inbox");
    const { id } = demoPerson(state, who);
    story.happens((consultation) => caseSteps.assignTo({ state, person, consultation }, String(id)));
  }
}

const questionAt = (place: number) => at(HAEMATOLOGY_QUESTIONS, place);
const patientAt = (place: number) => at(FERNHILL_PATIENTS, place).nhsNumber;

export function ask(state: State, place: number, hours: number): CaseStory {
  const { to, question } = questionAt(place);
  return new CaseStory(state, hoursAgo(hours), "fernhill", { patient: patientAt(place), to }).write(question).send();
}

/** The referrer had turned to others first. */
function redirect(state: State, place: number, hours: number): void {
  const { to, question } = questionAt(place);
  new CaseStory(state, hoursAgo(hours + 20), "fernhill", { patient: patientAt(place), to: "veins" })
    .write(question)
    .send()
    .at(hoursAgo(hours))
    .redirect("This is a question for the haematologists.", to);
}
