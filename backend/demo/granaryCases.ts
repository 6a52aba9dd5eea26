/*
 * Fills the state with a practice's cases by playing each one through its steps at times in the
 * past. A place number picks patient, GP, question and way together, so changing a list's order
 * changes which case gets what. The inner functions share the state and the manager. Answered,
 * waiting and deleted cases come first; then two of those on the list get a deletion request. The
 * historical cases and those of a second practice follow.
 */
import { toShownDate } from "../../src/js/common/utils/times/dates";
import type { Upload } from "../fields";
import type { Case, GpSystem } from "../state/cases/Case";
import { deleteCase } from "../state/cases/caseDeletion";
import { caseSteps } from "../state/cases/caseSteps";
import { rejectDeletion, requestDeletion } from "../state/cases/deletionRequests";
import type { GpRelease } from "../state/cases/GpRelease";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { at, DAY, HOUR, hoursAgo, picture } from "./caseParts";
import { SYMPTOMS_FORM } from "./clinicForms";
import { GRANARY_PATIENTS, HERON_PATIENTS } from "./granaryPatients";
import { GRANARY_QUESTIONS } from "./granaryQuestions";
import { ORGANISATIONS } from "./organisations";
import { linkQuestionnaires } from "./patientLinks";
import { demoPerson } from "./people";

const { granaryRoad } = ORGANISATIONS;

/** From which systems a case was started, and to which of them its report was released, with what came of that. */
type WayToRecord = { from: GpSystem[]; released?: GpSystem; trouble?: Partial<GpRelease> };

/**
 * A place picks one entry, so the order decides which case is released and which runs into
 * trouble. An empty list means that the case was started from no system, and a missing release
 * ends the story with the answer.
 */
const WAYS: WayToRecord[] = [
  { from: ["EMIS"] },
  { from: [] },
  { from: ["EMIS"], released: "EMIS" },
  { from: ["SystmOne"] },
  { from: ["EMIS"], released: "EMIS", trouble: { isStuck: true } },
  { from: ["EMIS", "SystmOne"], released: "EMIS" },
  { from: ["SystmOne"], released: "SystmOne", trouble: { writingTime: Number.POSITIVE_INFINITY } },
];

/**
 * The first GP stands here twice and so holds two of the three entries.
 */
const GPS = ["granarygp", "granarygp", "granarypartner"];

const ATTACHMENTS = [picture("Neck.svg", "#e6bfa8", "#a8453a"), picture("Left foot.svg", "#dfae92", "#b4593f")];

/**
 * These three are shared with the drafts, so a place gives the same patient, GP and question there
 * as here.
 */
export const patientAt = (place: number) => at(GRANARY_PATIENTS, place).nhsNumber;
export const gpAt = (place: number) => at(GPS, place);
export const questionAt = (place: number) => at(GRANARY_QUESTIONS, place);

/** For the practice's inbox: 25 answered cases, some that wait, and three that were deleted. */
export function addGranaryCases(state: State): void {
  // Needed before the first call of answer: the functions below are hoisted, but this constant is
  // not, and a released case reads it.
  const manager = demoPerson(state, "granary");
  // From 6 hours ago to 526, which is almost 22 days; each case is 26 hours older than the one
  // before.
  for (let place = 0; place < 21; place += 1) answer(place, 6 + 26 * place);
  answerCall(30);
  answerFormerColleague(200);
  for (const [place, hours] of [50, 400].entries()) {
    const question = "Cataracts on both sides, no longer drives at night.";
    new CaseStory(state, hoursAgo(hours), "granarypartner", { patient: patientAt(place), to: "cataract" })
      .write(question)
      .send();
  }
  addWaiting();
  // The deletion has to come after the answer. Place 2 is asked 12 days ago, answered 6 days ago
  // and deleted 2 days ago; place 8 is asked 18, answered 9 and deleted 8 days ago. From place 10
  // on the order would turn round.
  for (const place of [2, 5, 8]) remove(answer(place, 24 * (place + 10)).consultation, place);
  addRequests();
  // From 400 to 730 days ago, a month apart. They are only opened, neither written nor sent.
  for (let place = 0; place < 12; place += 1) {
    const patient = patientAt(place);
    new CaseStory(state, hoursAgo((400 + 30 * place) * 24), gpAt(place), {
      type: "HISTORICAL",
      to: "diabetes",
      patient,
    });
  }
  for (const { nhsNumber: patient } of HERON_PATIENTS) {
    new CaseStory(state, hoursAgo(20), "herongp", { patient, to: "diabetes", gpSystems: ["SystmOne"] })
      .write(questionAt(0).question)
      .send()
      .at(hoursAgo(9))
      .answer(questionAt(0).advice);
  }

  // Asks at the given age and answers at half of it: a case of 32 hours has its answer 16 hours
  // ago. The way then decides whether its report is released as well.
  function answer(place: number, hours: number): CaseStory {
    const { to, question, advice } = questionAt(place);
    const { from: gpSystems, released, trouble } = at(WAYS, place);
    const story = new CaseStory(state, hoursAgo(hours), gpAt(place), { patient: patientAt(place), to, gpSystems })
      .write(question)
      .send()
      .at(hoursAgo(hours / 2))
      .answer(advice, place % 4 === 3 ? "Outpatient appointment" : undefined);
    // Places 0, 3, 6 and so on keep an unread answer.
    if (place % 3 > 0) story.read();
    if (place % 4 === 1) attach(story, at(ATTACHMENTS, place / 4));
    if (!released) return story;
    return story.happens((consultation) => {
      // The trouble is written onto the release before the report is approved. Without trouble
      // nothing is copied, and if there is no release the values go to an object that is dropped.
      Object.assign(consultation.exchange.releaseTo(released) ?? {}, trouble);
      return caseSteps.approveReport({ state, person: manager, consultation }, released);
    });
  }

  // The file is stored in the requester's name, and a second person is then marked as having seen
  // it.
  function attach({ consultation: { folder, requester } }: CaseStory, file: Upload): void {
    const { seenBy } = state.folders.store(folder, file, { consented: true }, requester);
    seenBy.add(demoPerson(state, "roving").id);
  }

  function answerCall(hours: number): void {
    const called = hoursAgo(hours);
    // The call is claimed at once, ends ten minutes later and is answered at that same moment.
    new CaseStory(state, called, "granarygp", { type: "CALL", patient: patientAt(4), to: "breathing" })
      .call()
      .claim()
      .at(called + HOUR / 6)
      .hangUp()
      .answer("Begin prednisolone tonight, and ring again if the peak flow stays under 250.");
  }

  /** He still worked here then. */
  function answerFormerColleague(hours: number): void {
    const colleague = demoPerson(state, "formergp");
    // The membership lasts while the case is sent and answered, and is retired only after that.
    state.memberships.add(colleague, granaryRoad, { isDoctor: true });
    new CaseStory(state, hoursAgo(hours), "formergp", { patient: patientAt(6), to: "diabetes" })
      .write(questionAt(2).question)
      .send()
      .at(hoursAgo(hours - 30))
      .answer(questionAt(2).advice);
    state.memberships.retire(colleague, granaryRoad);
  }

  /** For a service, with a specialist, and for patients: one of these answers too late. */
  function addWaiting(): void {
    for (const [place, hours] of [2, 19, 45].entries()) ask(place, hours);
    // Asked 70 hours ago and claimed ten hours later, so this one is with a specialist.
    ask(3, 70).at(hoursAgo(60)).claim();
    for (const [place, [id, days]] of [[81, 2] as const, [82, 9] as const].entries()) {
      const questionnaire = { id, phoneNumber: `07700900${id}0`, form: SYMPTOMS_FORM };
      const story = new CaseStory(state, hoursAgo(days * 24), "granarygp", {
        patient: patientAt(place),
        questionnaire,
      });
      // A questionnaire runs for seven days here: the one of 9 days expired 2 days ago, and the
      // one of 2 days stays open.
      if (days > 7) story.at(hoursAgo((days - 7) * 24)).happens((consultation) => consultation.expireQuestionnaire());
    }
    // Comes after the loop, when both questionnaires are in the state.
    linkQuestionnaires(state);
  }

  // The patient is taken five places further on than the question, so question 0 is asked about
  // patient 5.
  function ask(place: number, hours: number): CaseStory {
    const { to, question } = questionAt(place);
    return new CaseStory(state, hoursAgo(hours), gpAt(place), { patient: patientAt(place + 5), to })
      .write(question)
      .send();
  }

  // Files the request in the manager's name and reads it back as the last of the list, so nothing
  // else may be filed in between. An empty list gives undefined, which the callers check.
  function request(consultation: Case, reasonForDeletion: string) {
    const { id, patient } = consultation;
    const patientDob = toShownDate(patient.details.dateOfBirth ?? "");
    const filed = { caseId: String(id), patientName: patient.fullName, patientDob, reasonForDeletion };
    requestDeletion(state, manager, granaryRoad, filed);
    return state.deletionRequests.at(-1);
  }

  function remove(consultation: Case, days: number): void {
    // Request and deletion both run inside the callback, so the journal is set back for the two of
    // them.
    state.journal.datedBack(Date.now() - days * DAY, () => {
      const filed = request(consultation, "The case is about another patient.");
      if (filed) deleteCase(state, demoPerson(state, "deletions"), consultation, filed);
    });
  }

  /** One that still waits for the administrators, and one that they have refused. */
  function addRequests(): void {
    // Takes the first two cases of this practice; with fewer, the steps for the absent ones are
    // skipped.
    const [first, second] = state.cases.list().filter(({ patient }) => patient.practice.id === granaryRoad.id);
    if (first) state.journal.datedBack(hoursAgo(30), () => request(first, "Sent twice."));
    const refused = second && state.journal.datedBack(hoursAgo(200), () => request(second, "No longer needed."));
    if (refused) rejectDeletion(state, String(refused.id));
  }
}
