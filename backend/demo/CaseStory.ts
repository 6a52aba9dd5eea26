/*
 * Tells how a demonstration case went by letting its people take the steps of `caseSteps`. The
 * constructor begins the case; later methods pick the referrer or a specialist and hand a step to
 * `#takes`, which goes through `happens`. That runs the step dated back to `time` and throws if
 * the case refuses it. The methods return the story, so calls are chained in the order in which
 * things happened, and `at` sets the time for those that come after it.
 */
import type { CaseType } from "../../src/js/common/records/cases/CaseRecord";
import type { Upload } from "../fields";
import type { Case, GpSystem, Questionnaire } from "../state/cases/Case";
import { caseSteps, type Situation } from "../state/cases/caseSteps";
import { type NewReport, REDIRECT } from "../state/cases/reporting";
import type { Patient } from "../state/patients/patients";
import type { Person } from "../state/people/people";
import type { State } from "../state/State";
import { caseSettingsOf } from "../state/services/choice";
import { formForOutcome } from "../state/services/outcomes";
import { CHOICES, type ChoiceName, choose, filledIn, specialistOf } from "./caseParts";
import { demoPerson } from "./people";

/**
 * `patient` is an NHS number, and `to`, `signpostedBy` and `assistant` are names that the
 * constructor looks up. Fields that it does not take out by name go to `cases.begin` as they are.
 */
type Beginning = {
  patient: string;
  to?: ChoiceName;
  type?: CaseType;
  assistant?: string;
  questionnaire?: Questionnaire;
  booked?: boolean;
  pin?: string;
  training?: boolean;
  pathwaySelectionReason?: string;
  signpostedBy?: ChoiceName;
  gpSystems?: GpSystem[];
};

/** What became of a case: told by the steps that its people take, at the times that are named between them. */
export class CaseStory {
  readonly consultation: Case;
  /**
   * Unset until `by` is called, and then kept for the rest of the story or until the next `by`.
   */
  #colleague?: Person;

  /** Begun by one of the demonstration's referrers, about a patient of their practice. */
  constructor(
    private readonly state: State,
    private time: number,
    who: string,
    { patient, to, type = "TEXT", assistant, signpostedBy, ...beginning }: Beginning,
  ) {
    const referrer = demoPerson(state, who);
    // Without `to` the case begins with no choice: its settings are then empty, and a specialist's
    // step throws.
    this.consultation = state.journal.datedBack(time, () =>
      state.cases.begin(type, referrer, patientOf(state, referrer, patient), {
        ...beginning,
        choice: to && choose(state, to),
        signpostedBy: signpostedBy && choose(state, signpostedBy),
        assistant: assistant ? demoPerson(state, assistant) : undefined,
      }),
    );
  }

  /**
   * Times are not compared with each other, so keeping them in order is up to the caller.
   */
  at(time: number): this {
    this.time = time;
    return this;
  }

  write(question: string): this {
    const { inputForm, prescreenForm } = this.#settings;
    const answers = [filledIn(inputForm, question), filledIn(prescreenForm, question)] as const;
    return this.#referrer((situation) => caseSteps.fillIn(situation, ...answers));
  }

  send(): this {
    return this.#referrer(caseSteps.send);
  }

  call(callback = false): this {
    return this.#referrer((situation) => caseSteps.call(situation, callback));
  }

  hangUp(): this {
    return this.#referrer(caseSteps.hangUp);
  }

  /** From here on this specialist of the service answers, in place of the usual one. */
  by(who: string): this {
    this.#colleague = demoPerson(this.state, who);
    return this;
  }

  claim(): this {
    return this.#specialist(caseSteps.claim);
  }

  /** The specialist rings once more. */
  callBack(): this {
    // The follow-up is opened first, then moved on by two `pickUp` steps and one `end`; a move
    // that is refused stops the story.
    return this.#specialist(caseSteps.followUp)
      .happens((consultation) => consultation.calls.moveFollowUp("pickUp"))
      .happens((consultation) => consultation.calls.moveFollowUp("pickUp"))
      .happens((consultation) => consultation.calls.moveFollowUp("end"));
  }

  answer(advice: string, outcomeName = "Advice given", uploads: Upload[] = []): this {
    // Made before the step, not inside it: `#report` may itself have to claim the case, which is a
    // step of its own.
    const report = this.#report(advice, outcomeName, uploads);
    return this.#specialist((situation) => caseSteps.answer(situation, report));
  }

  /** Through e-RS, as soon as a manager releases the report. */
  refer(advice: string): this {
    const report = this.#report(advice, "Referral through e-RS");
    return this.#specialist((situation) => caseSteps.queueReport(situation, report));
  }

  /** Begun, and kept for later. */
  draftAnswer(advice: string, outcome = "Advice given"): this {
    const report = this.#report(advice, outcome);
    return this.#specialist((situation) => caseSteps.saveDraft(situation, report));
  }

  redirect(findings: string, to: ChoiceName): this {
    const [serviceId, pathwayId, triageHubId] = CHOICES[to];
    const destination = { serviceId, pathwayId, triageHubId, specialistId: "" };
    // Called without an outcome's name, `#report` finds none. The id of `REDIRECT` stands after
    // the spread and so replaces the one that came with the report.
    const report = { ...this.#report(findings), outcomeId: REDIRECT.id, destination };
    return this.#specialist((situation) => caseSteps.answer(situation, report));
  }

  beginAddendum(): this {
    return this.#specialist(caseSteps.beginAddendum);
  }

  amend(addendum: string): this {
    return this.beginAddendum().answer(addendum);
  }

  /** The specialist leaves it to the others. */
  release(): this {
    return this.#specialist(caseSteps.release);
  }

  read(): this {
    return this.#referrer(caseSteps.markAsRead);
  }

  rate(stars: number): this {
    return this.#referrer((situation) => caseSteps.rate(situation, stars));
  }

  /** About the latest report, which is read before. */
  ask(text: string, uploads: Upload[] = []): this {
    // Reading is part of asking here, so a story needs no `read` of its own before it.
    return this.read().#referrer((situation) => caseSteps.ask(situation, { text, fileIds: [], uploads }));
  }

  comment(text: string, uploads: Upload[]): this {
    for (const upload of uploads) this.#referrer((situation) => caseSteps.attach(situation, upload));
    return this.#referrer((situation) => caseSteps.comment(situation, text));
  }

  /** For what nobody with an account does. */
  happens(step: (consultation: Case) => boolean): this {
    // The steps of this class all end here. One that returns false would leave a case that differs
    // from its story, so it stops the building of the demonstration instead.
    const isTaken = this.state.journal.datedBack(this.time, () => step(this.consultation));
    if (!isTaken) throw new Error(`Case ${this.consultation.id} of the demonstration refuses a step.`);
    return this;
  }

  /**
   * An empty object stands in where there is no choice, so that callers can take fields from it
   * and get undefined.
   */
  get #settings() {
    return this.consultation.choice ? caseSettingsOf(this.consultation.choice) : {};
  }

  /** By a specialist who has claimed the case for it. */
  #report(words: string, outcomeName?: string, uploads: Upload[] = []): NewReport {
    const { outputForm, specialistOutcomes = [] } = this.#settings;
    // The outcome is found by its exact name. The form that belongs to it comes first; where there
    // is none, the `outputForm` of the settings is filled in.
    const outcome = specialistOutcomes.find(({ name }) => name === outcomeName);
    const { choice } = this.consultation;
    const form = (choice && formForOutcome(choice.service, outcome)) ?? outputForm;
    if (this.consultation.isUnclaimed) this.claim();
    // Nobody answers without having looked at everything.
    const { folder, specialist } = this.consultation;
    // `specialist` is read after the claim above, which may have set it; taken any earlier, it
    // could be missing and the files would stay unmarked.
    for (const { seenBy } of folder.files) if (specialist) seenBy.add(specialist.id);
    return { outcomeId: String(outcome?.id ?? ""), answers: filledIn(form, words), uploads };
  }

  #referrer(step: (situation: Situation) => boolean): this {
    return this.#takes(this.consultation.requester, step);
  }

  #specialist(step: (situation: Situation) => boolean): this {
    const { choice } = this.consultation;
    if (!choice) throw new Error("This case went to no service.");
    // A colleague named with `by` comes first; otherwise it is the usual specialist for the choice
    // that the case has at this moment.
    return this.#takes(this.#colleague ?? specialistOf(this.state, choice), step);
  }

  #takes(person: Person, step: (situation: Situation) => boolean): this {
    return this.happens((consultation) => step({ state: this.state, person, consultation }));
  }
}

function patientOf({ memberships, patients }: State, referrer: Person, nhsNumber: string): Patient {
  // Goes through the referrer's practices in order and takes the first patient found under the
  // number. Without one the story cannot begin, and the error names the referrer and the number.
  const known = memberships
    .of(referrer, "practice")
    .map(({ organisation }) => patients.withNumber(organisation, nhsNumber))
    .find((patient) => patient !== undefined);
  if (!known) throw new Error(`${referrer.fullname} has no patient ${nhsNumber}.`);
  return known;
}
