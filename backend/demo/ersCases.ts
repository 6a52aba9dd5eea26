import { caseSteps } from "../state/cases/caseSteps";
import type { ErsTrouble } from "../state/cases/EReferrals";
import { recordPatient } from "../state/patients/patientLookUp";
import { Session } from "../state/people/sessions";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { at, hoursAgo } from "./caseParts";
import { ask } from "./haematologyCases";
import { ORGANISATIONS } from "./organisations";
import { demoPerson } from "./people";

const ADVICE = "We would like to see the patient in our clinic, and refer them there through e-RS.";

const SPECIALISTS = ["haematologist", "clots", "anaemia"];

/** What happens to the cases of these patients when they are released. Tried again, they are taken, as others are. */
const TROUBLES: Record<string, ErsTrouble> = {
  "9000003415": "rejected",
  "9000003423": "sessionExpired",
  "9000003458": "answerLost",
};

const WAITING = 9;
const SENT = 10;
const RESOLUTIONS = [
  "Referred by e-mail to the clinic's secretary.",
  "The patient rang us, and has an appointment.",
  "The referral was made on paper.",
];

/** Reports that wait for their release, and what became of others. */
export function addErsCases(state: State): void {
  const clerk = new Session(demoPerson(state, "releases"));
  clerk.ersRole = clerk.person.smartCard?.roles[0] ?? null;

  for (let place = 0; place < WAITING; place += 1) {
    const { consultation } = refer(place, 5 * (WAITING - place));
    const trouble = TROUBLES[consultation.patient.nhsNumber];
    if (trouble) state.eReferrals.expect(consultation, trouble);
  }
  referWithoutNumber();
  referAfterQuestion();
  referAfterCall();

  for (let place = 0; place < SENT; place += 1) {
    submit(refer(place, 60 + 20 * place).at(hoursAgo(50 + 20 * place)), 200).read();
  }
  for (let place = 0; place < 3; place += 1) fail(place, 30 + place);
  for (const [place, resolution] of RESOLUTIONS.entries()) {
    fail(place + 3, 100 + 30 * place)
      .at(hoursAgo(80 + 30 * place))
      .happens((consultation) => caseSteps.resolveFailure({ state, person: clerk.person, consultation }, resolution));
  }

  function refer(place: number, hours: number): CaseStory {
    return ask(state, place, hours + 20)
      .by(at(SPECIALISTS, place))
      .at(hoursAgo(hours))
      .refer(ADVICE);
  }

  function submit(story: CaseStory, status: number): CaseStory {
    const { person } = clerk;
    return story.happens(
      (consultation) => caseSteps.submitToErs({ state, person, consultation }, clerk).status === status,
    );
  }

  function fail(place: number, hours: number): CaseStory {
    const story = refer(place, hours);
    state.eReferrals.expect(story.consultation, "rejected");
    return submit(story.at(hoursAgo(hours - 2)), 422);
  }

  /** Such a case can only be dealt with by hand. */
  function referWithoutNumber(): void {
    const { fernhill } = ORGANISATIONS;
    const details = { firstName: "Piotr", surname: "Zielinski", dateOfBirth: "1990-04-12", gender: "male" } as const;
    const { nhsNumber: patient } = recordPatient(state, fernhill, "", details);
    new CaseStory(state, hoursAgo(9), "fernhill", { patient, to: "anaemia" })
      .write("Haemoglobin 88 g/l. He has just arrived in the country, and has no NHS number yet.")
      .send()
      .at(hoursAgo(4))
      .refer(ADVICE);
  }

  function referAfterCall(): void {
    new CaseStory(state, hoursAgo(7), "fernhill", { patient: "9000003490", to: "clots", type: "CALL" })
      .write("A third clot within a year, on apixaban.")
      .call()
      .claim()
      .hangUp()
      .at(hoursAgo(2))
      .refer(ADVICE);
  }

  function referAfterQuestion(): void {
    ask(state, 5, 40)
      .at(hoursAgo(30))
      .answer("Please repeat the count in a week.")
      .at(hoursAgo(8))
      .ask("It has fallen further. Would you see the patient?")
      .at(hoursAgo(3))
      .refer(ADVICE);
  }
}
