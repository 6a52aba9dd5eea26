/*
 * Adds drafts that GPs have written and want reviewed, then lets secretaries claim some and send
 * two of those. A draft is a story that stops before it is sent; claim and takes carry it on in a
 * secretary's name.
 */
import { caseSteps, type Situation } from "../state/cases/caseSteps";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { hoursAgo } from "./caseParts";
import { gpAt, patientAt, questionAt } from "./granaryCases";
import { demoPerson } from "./people";

/** For the practice's secretaries: 12 drafts that wait, three that they have claimed, and two that they have sent. */
export function addGranaryDrafts(state: State): void {
  for (let place = 0; place < 12; place += 1) draft(place, 3 + 9 * place);
  claim("letters", draft(12, 30));
  claim("letters", draft(13, 52));
  claim("typist", draft(14, 40));
  for (const place of [15, 16]) {
    const story = draft(place, 3 * place);
    // The same secretary claims first and then sends, both two hours ago.
    claim("letters", story);
    takes("letters", story, caseSteps.send);
  }

  function draft(place: number, hours: number): CaseStory {
    const { to, question } = questionAt(place);
    return new CaseStory(state, hoursAgo(hours), gpAt(place), { patient: patientAt(place), to })
      .write(question)
      .happens((consultation) => caseSteps.wantReview({ state, person: consultation.requester, consultation }, true));
  }

  // Moves the story to two hours ago, so the draft must be older; the youngest claimed here is 30
  // hours old.
  function claim(who: string, story: CaseStory): void {
    takes(who, story.at(hoursAgo(2)), caseSteps.claimDraft);
  }

  function takes(who: string, story: CaseStory, step: (situation: Situation) => boolean): void {
    const person = demoPerson(state, who);
    story.happens((consultation) => step({ state, person, consultation }));
  }
}
