/*
 * Turns the server's answer to a patient look-up into what the referrer sees next. Changed data is
 * put to the referrer first; then the patient is either handed to the caller's callback or refused
 * with a reason. Some refusals lead on: a superseded number starts the look-up again, and a
 * referral's unknown patient can be recorded by hand. The search is passed along for these, since
 * it holds what belongs to the patient's case. Nothing is returned, so callers learn of a patient
 * through the callback alone.
 */
import type { List } from "immutable";
import { confirmed } from "../../common/actions/confirmed";
import { UIActions } from "../../common/actions/UIActions";
import type { ErsPatient } from "../../common/records/cases/ErsPatientInfo";
import type { PatientFileRecord } from "../../common/records/files/PatientFolderRecord";
import type { PatientDetailAnswer } from "../../common/records/patients/PatientDetailAnswer";
import type { PdsPatient } from "../../common/records/patients/PdsPatient";
import type { Id } from "../../common/records/people/UserRecord";
import { INVALIDATED_NUMBER } from "../../common/utils/cases/invalidatedNumber";
import { REAL_PATIENTS_BARRED } from "../../common/utils/cases/realPatientsBarred";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { centred, html, type Markup } from "../../common/utils/texts/markup";
import { toShownDate } from "../../common/utils/times/dates";
import { claimWizard } from "./caseInWizard";
import { LiveCallActions } from "./LiveCallActions";

/** Whom to look up, and what goes with this patient's case alone. */
export type PatientLookUp = {
  nhsNumber: string;
  /** The patient's number in EMIS, when the case was started there. */
  emisInitiatedCase?: string | null;
  systemOneInitiatedCase?: boolean;
  /** The look-up serves a referral from outside, which may name its patient. */
  fromErs?: boolean;
  patient?: ErsPatient;
  /** The referral's answers. */
  referral?: { formData: Record<string, unknown>; referralId: Id };
  stagedFiles?: List<Persistent<PatientFileRecord>>;
  /**
   * Takes the place of the alert when the register can't be reached.
   */
  onPdsApiErrorCallback?: () => void;
};

const CHANGED_DATA = { title: "Key patient data changed", okLabel: "Accept", cancelLabel: "Reject" };

type Context = Pick<HandlerContext, "dispatch">;

/** Lets the referrer know what has changed about the patient, and goes on if the patient may be used. */
export async function onFetchedPatientResponse(
  context: Context,
  answer: PatientDetailAnswer,
  onFound: (patient: PdsPatient) => void,
  search: PatientLookUp,
): Promise<void> {
  const { AcceptPatientKeyValueChange, AcceptPatientKeyValueChangeAndResetSearchResult } = LiveCallActions.Actions;
  const { changedPatientDetail, patient } = answer;
  const changes = answer.changedPatientInfo ?? [];
  const isGenderChanged = changes.includes("gender");

  // A death ends the look-up whatever the referrer answers: the patient is not handed on, and
  // other changes are not asked about. With "gender" and "dateOfDeath" together only the death is
  // mentioned.
  if (changes.includes("dateOfDeath")) {
    const message = acceptQuestion("Death status: alive has been changed to deceased.");
    const isAccepted = await confirmed(context, { ...CHANGED_DATA, message });
    if (isAccepted && patient?.id) context.dispatch(AcceptPatientKeyValueChangeAndResetSearchResult(patient.id));
    return;
  }
  if (isGenderChanged) {
    const { originalGender, newGender } = changedPatientDetail ?? {};
    // Names both values only if both are known; otherwise the general sentence below stands in.
    const change = originalGender && newGender && `Gender: ${originalGender} has been changed to ${newGender}.`;
    const message = acceptQuestion(change || "Gender has been changed.");
    // A rejection ends the look-up without a further message, and the patient is not used.
    if (!(await confirmed(context, { ...CHANGED_DATA, message }))) return;
  } else if (changes.includes("nhsNumber")) {
    const message = html`<div class="text-left">The patient's NHS number ${search.nhsNumber} has been replaced by ${patient?.nhsNumber}. Please inform the patient of the replacement number.</div>`;
    // This is a notice with a single button. There is nothing to accept, and so nothing is
    // confirmed to the server afterwards, unlike with a gender.
    const options = { title: "Alert", message, okLabel: "OK", okStyle: "danger", hideCancel: true } as const;
    if (!(await confirmed(context, options))) return;
  }

  // Comes after the questions, as an answer may report changes and still bring no usable patient.
  if (!answer.success || !patient) {
    await onFetchPatientFailured(context, answer, search);
    return;
  }
  // Sent only now that the patient can be used, so an accepted gender is not confirmed for an
  // answer that was refused. It isn't awaited: the case goes on meanwhile.
  if (isGenderChanged && patient.id) context.dispatch(AcceptPatientKeyValueChange(patient.id));
  onFound(patient);
}

function acceptQuestion(change: string): Markup {
  return html`<div class="text-left">${change}<br>Do you want to accept the change?</div>`;
}

/** In the order in which they count. */
const REFUSALS: [keyof PatientDetailAnswer, Markup][] = [
  [
    "requiresApproval",
    centred(
      "A notification has been sent to the practice manager to authorise your account. We will email you when this is completed.",
    ),
  ],
  ["trial", centred(REAL_PATIENTS_BARRED.trial)],
  ["testing", centred(REAL_PATIENTS_BARRED.testing)],
  ["demo", centred(REAL_PATIENTS_BARRED.demo)],
  ["deceased", centred("The patient has been recorded as deceased.")],
];

const INCOMPLETE = html`<div class="text-center">The patient has incomplete information on SPINE<br>(e.g. name, post code, date of birth).<br><br>Please update the patient details on SPINE before proceeding.</div>`;

/** Says why the patient can't be used, or leads to what can be done instead. */
export async function onFetchPatientFailured(
  context: Context,
  answer: PatientDetailAnswer,
  search: PatientLookUp,
): Promise<void> {
  const { Cancel, FetchNHSNumberDetailByWizard, FetchedFormData, ShowPatientCreationModal } = LiveCallActions.Actions;
  const { ShowAlert } = UIActions.Actions;
  const { dispatch } = context;

  // Several reasons may be set at once, and the first in the list is told alone: requiresApproval
  // together with deceased speaks of the approval.
  const refusal = REFUSALS.find(([reason]) => answer[reason]);
  if (refusal) {
    await dispatch(ShowAlert(refusal[1]));
  } else if (answer.pdsApiError) {
    // The caller explains the failure in its own way, so no alert is added.
    if (search.onPdsApiErrorCallback) search.onPdsApiErrorCallback();
    else await dispatch(ShowAlert("Unable to connect to NHS Personal Demographics Service."));
  } else if (answer.incomplete) {
    await dispatch(ShowAlert(INCOMPLETE));
  } else if (answer.superseded) {
    const message = html`<div class="text-center">The patient's NHS number has been superseded by <b>${answer.superseded}</b>.<br><br>Would you like to proceed with the superseded NHS number?</div>`;
    // Joined before the question is put, because another case may take the wizard while it is
    // open. Joining afterwards would take that case for this one.
    const isSameCase = claimWizard.join();
    const proceeds = await confirmed(context, { title: "Merged NHS Number", message });
    // Stands before both outcomes: a late "yes" would look up a patient in the middle of another
    // case, and a late "no" would cancel that case.
    if (!isSameCase()) return;
    // Everything but the number is kept, so the referral, the staged files and the callback follow
    // the patient to the new number. The new answer goes through all checks again.
    if (proceeds) dispatch(FetchNHSNumberDetailByWizard({ ...search, nhsNumber: answer.superseded }));
    else dispatch(Cancel());
  } else if (answer.invalidated) {
    await dispatch(ShowAlert({ title: "Alert", message: INVALIDATED_NUMBER }));
  } else if (search.fromErs) {
    // Reached only when no other reason was given, so the patient is simply not known. What the
    // referral tells about them fills the form; if it names no patient, the form gets the number
    // alone.
    const { nhsNumber, patient, referral } = search;
    const initialValue = patient && detailsOf(patient);
    dispatch(ShowPatientCreationModal({ nhsNumber, initialValue, skipSearch: true, fromErs: true }));
    if (referral) dispatch(FetchedFormData(referral));
  } else {
    await dispatch(ShowAlert("We couldn't find a patient with those details on the system."));
  }
}

/** For the form in which the referrer records the patient by hand. */
function detailsOf({ name, dateOfBirth, gender, address }: ErsPatient) {
  // A referral may leave out any of these, so the name and address are read with care for gaps,
  // and a missing date is passed on as an empty text.
  return {
    dob: toShownDate(dateOfBirth ?? ""),
    firstName: name?.given,
    surname: name?.family,
    gender,
    postcode: address?.postcode,
  };
}
