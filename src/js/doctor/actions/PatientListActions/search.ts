/*
 * Looks patients up in the register by number or by personal details, and records a patient by
 * hand. The look-ups go through askRegister, which keeps "nobody found" (null) apart from "could
 * not be asked" (undefined), and hand the result to the caller's callback. CreatePatientRecord
 * saves the record and goes on with the case, through enterCreated or, for an assistant doctor, by
 * cancelling the case and starting from the new number. The checks that claimWizard.join returns
 * tell after a wait whether the same case is still being built.
 */
import type { MapOf } from "immutable";
import { attempt, isToldByThePage, notCompleted, wordOn } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { recordPatient } from "../../../common/actions/recordPatient";
import { UIActions } from "../../../common/actions/UIActions";
import type { NewPatientDetails } from "../../../common/records/patients/NewPatientDetails";
import type { PdsAnswer, PdsPatient } from "../../../common/records/patients/PdsPatient";
import { INVALIDATED_NUMBER } from "../../../common/utils/cases/invalidatedNumber";
import { http, isLost } from "../../../common/utils/server/http";
import { isAssistantDoctor } from "../../../common/utils/session/assistants";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { centred, html } from "../../../common/utils/texts/markup";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { LiveCallActions } from "../LiveCallActions";
import type { PatientLookUp } from "../patientAnswer";

type Demographics = { firstName?: string; surname?: string; dob?: string | null; gender?: string };

/** It hears null when there is nobody, and nothing when the register could not be asked. */
type Callback<Answer> = { callback?: (answer: Answer | null | undefined) => void };

type NumberSearch = Omit<Demographics, "gender"> & { nhsNumber: string } & Callback<PdsPatient>;

type WideSearch = Demographics & {
  fuzzy?: boolean;
  exactMatch?: boolean;
  history?: boolean;
  email?: string;
  phone?: string;
} & Callback<FoundPatients>;

type FoundPatients = { patients?: PdsPatient[]; nhsNumber?: string };

/** Looks patients up in the national register. */
export const searchHandlers = {
  async GetPatientDetailsByNHSNumber(context: HandlerContext, search: NumberSearch): Promise<void> {
    const { SearchBusy, SearchNotBusy, ShowAlert } = UIActions.Actions;
    const { nhsNumber, dob, firstName, surname, callback } = search;
    context.dispatchMe();
    context.dispatch(SearchBusy());
    const answer = await askRegister(context, () =>
      http.get<PdsAnswer>("/pds/getPatientDetailsByNHSNumber", { nhsNumber, dob, firstName, surname }),
    );
    // Reached after a failed request as well, since askRegister turns the failure into null or
    // undefined.
    context.dispatch(SearchNotBusy());
    // Either spelling of the flag brings the alert, and the callback is then not called. Otherwise
    // an answer without a patient becomes null, while null and undefined pass through unchanged.
    if (answer?.Invalidated || answer?.invalidated)
      await context.dispatch(ShowAlert({ title: "Alert", message: INVALIDATED_NUMBER }));
    else callback?.(answer && (answer.patient ?? null));
  },

  async SearchPatients(context: HandlerContext, search: WideSearch): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    const { firstName, surname, dob, gender, fuzzy, exactMatch, history, email, phone, callback } = search;
    // The fields are picked by name so that the callback stays out of the query.
    const criteria = { firstName, surname, dob, gender, fuzzy, exactMatch, history, email, phone };
    context.dispatchMe();
    const answer = await askRegister(context, () =>
      http.get<FoundPatients & { multiple_matches?: boolean }>("/pds/findPatients", criteria),
    );
    // Too many matches is neither a result nor "nobody", so the callback hears nothing and only
    // the alert is shown.
    if (answer?.multiple_matches) {
      const message = "Too many matches. Please refine your search criteria or search by NHS number.";
      await context.dispatch(ShowAlert(message));
    } else {
      // The && passes null and undefined on untouched, so that the caller can still tell them
      // apart.
      callback?.(answer && { patients: answer.patients, nhsNumber: answer.nhsNumber });
    }
  },

  async SearchPatient(context: HandlerContext, search: Demographics & Callback<string>): Promise<void> {
    const { firstName, surname, dob, gender, callback } = search;
    context.dispatchMe();
    const answer = await askRegister(context, () =>
      http.get<{ nhsNumber?: string }>("/pds/getNHSNumber", { firstName, surname, dob, gender }),
    );
    // An answer without a number counts as nobody: {} gives null, and a lost request gives
    // undefined.
    callback?.(answer && (answer.nhsNumber ?? null));
  },

  /** The search over the wizard. No patient who was looked up before comes up over it. */
  SearchingPatient({ dispatchMe }: HandlerContext): void {
    // Claimed before the search is announced, so that an earlier look-up has lost its place by the
    // time the search shows.
    claimWizard();
    dispatchMe();
  },
  CancelSearchPatient: SimpleAction(),

  /** The patient who was found: the new case goes on with them. */
  async SelectingPatient({ dispatch, dispatchMe }: HandlerContext, patient: PatientLookUp): Promise<void> {
    dispatchMe();
    await dispatch(LiveCallActions.Actions.FetchNHSNumberDetail(patient));
  },

  /** A record that the referrer makes by hand; the new case goes on with its patient. */
  async CreatePatientRecord(context: HandlerContext, details: NewPatientDetails): Promise<void> {
    const { Cancel, FetchNHSNumberDetailByWizard } = LiveCallActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    const state = context.currentState<DoctorState>();
    // Joined before the first wait; asked after it, the check tells whether the wizard still
    // belongs to this case.
    const isSameCase = claimWizard.join();
    context.dispatchMe();
    const record = { ...details, practiceId: state.getIn(["user", "currentPracticeId"]) };
    // After a lost answer the record may exist all the same, so the message doesn't speak of a
    // failed creation. NOT_CREATED, which asks for the fields to be checked, is kept for the other
    // errors.
    const created = await attempt(
      context,
      () => recordPatient(record),
      (error) => (isLost(error) ? notCompleted(error) : wordOn(error, NOT_CREATED)),
    );
    // When another case has taken over meanwhile, the record stays on the server but isn't entered
    // into that case.
    if (!created || !isSameCase()) return;

    const { patient } = created;
    // The inner number goes before the outer one, and hyphens are removed: "943-476-5919" becomes
    // "9434765919". With neither there, the result is an empty string.
    const nhsNumber = (patient.patient.nhsNumber ?? patient.nhsNumber ?? "").replaceAll("-", "");
    // Comes before the check for an assistant, so that no case goes on for a patient who has died,
    // whoever is signed in.
    if (patient.dateOfDeath) {
      await context.dispatch(ShowAlert(centred("The patient has been recorded as deceased.")));
      await context.dispatch(Cancel());
    } else if (isAssistantDoctor(state.get("user"))) {
      // Read from the state taken at the start and before Cancel, so the referral outlives the
      // case that is being cancelled.
      const referral = referralOf(state);
      await context.dispatch(Cancel());
      await context.dispatch(FetchNHSNumberDetailByWizard({ nhsNumber, referral }));
    } else {
      await enterCreated(context, nhsNumber);
    }
  },
};

/** Typed in once more, the patient could get a second record. */
async function enterCreated(context: HandlerContext, nhsNumber: string): Promise<void> {
  // The dispatch starts first and the join follows before its result is awaited. If the entry
  // takes a new claim as it starts, the check belongs to that claim and not to the one before.
  const isEntered = context.dispatch(LiveCallActions.Actions.EnteredNHSNumber({ nhsNumber }));
  const isStillWanted = claimWizard.join();
  // A falsy result means that the patient wasn't entered. The question below is asked only then,
  // and only while the wizard is still on this case.
  if ((await isEntered) || !isStillWanted()) return;
  // The error gives way to the question, which tells the user that the record does exist.
  context.dispatch(UIActions.Actions.HideErrorModal());
  const isAgain = await confirmed(context, { message: NO_SERVICES, okLabel: "Try again", cancelLabel: "Cancel" });
  // Checked again because the question may have stood open for long. Each round repeats only the
  // entry, never the creation, and rounds go on until one succeeds, the user cancels or the case
  // changes.
  if (isAgain && isStillWanted()) await enterCreated(context, nhsNumber);
}

/** Whoever is told that a patient is unknown makes a second record: only the server's own answer may say so. */
async function askRegister<Answer>(
  context: HandlerContext,
  request: () => Promise<Answer>,
): Promise<Answer | null | undefined> {
  const isSameCase = claimWizard.join();
  // Starts as true and is changed only by an error, so a request that succeeds with an empty
  // answer counts as asked and gives null.
  let isAsked = true;
  // Two kinds of error mean that the register gave no verdict: a lost answer, and one that
  // isToldByThePage picks out. Another error is taken as the server's own answer and ends as null
  // without a message from here. The message for an unasked register is also left out once the
  // case has changed.
  const answer = await attempt(context, request, (error) => {
    isAsked = !isLost(error) && !isToldByThePage(error);
    return isAsked || !isSameCase() ? undefined : notCompleted(error);
  });
  return answer ?? (isAsked ? null : undefined);
}

const NOT_CREATED = html`<p class="text-center">There was an error creating the patient record. Please check all fields are completed correctly.</p>`;

const NO_SERVICES = "The patient record has been created, but the services could not be loaded.";

/** What the referral that the patient came with has answered already. */
function referralOf(state: MapOf<DoctorState>): PatientLookUp["referral"] {
  // Both the form data and the id are needed; with either missing there is no referral. toJS turns
  // the stored form into plain objects.
  const newCall = state.getIn(["livecall", "newCall"]);
  const [formData, referralId] = [newCall.get("thirdFormData"), newCall.get("referralId")];
  return formData && referralId ? { formData: formData.toJS(), referralId } : undefined;
}
