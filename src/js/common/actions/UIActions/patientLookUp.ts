/*
 * Finds a patient by NHS number or by personal details, creates one by hand, and shows a patient's
 * telephone numbers. Each search for the prompt is first dispatched, which makes it the awaited
 * one, and its answer counts only while `isAwaited` still finds that same object in the state. A
 * search by details goes on to a search by number, and `handleAnswer` then decides between an
 * alert, a question, a hand-over and an offer. Failures of the server are told through `attempt`.
 */
import type { CheckedNhsNumber, ConfirmationOptions, FoundPatient, PatientSearch } from "../../records/dialogs";
import type { NewPatientDetails } from "../../records/patients/NewPatientDetails";
import type { PdsAnswer, PdsPatient } from "../../records/patients/PdsPatient";
import { INVALIDATED_NUMBER } from "../../utils/cases/invalidatedNumber";
import { http } from "../../utils/server/http";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { centred, html, type Markup } from "../../utils/texts/markup";
import { attempt } from "../attempt";
import { confirmed } from "../confirmed";
import { recordPatient } from "../recordPatient";
import { UIActions } from ".";

/** Further fields go to the server with the number. */
type NhsNumberSearch = {
  nhsNumber: string;
  /**
   * Its presence also tells that the user has already been asked for the date of birth, which
   * changes what follows when nobody is found.
   */
  dob?: string;
  /**
   * Not a flag but the text shown when a test patient is found. Without it, test patients are
   * accepted.
   */
  noTestPatient?: string;
  /**
   * The patient goes straight to the prompt's callback after a short delay, without the questions
   * of `mayBeOffered`.
   */
  noConfirmation?: boolean;
};

/**
 * In milliseconds.
 */
const HAND_OVER_DELAY = 1000;
const SPINE_FAILED = "There was a temporary issue connecting to NHS Spine. Please try again later.";

const getPatientDetailsByNhsNumber = (search: PatientSearch): Promise<PdsAnswer> =>
  http.get("/pds/getPatientDetailsByNHSNumber", search);

/**
 * Removes dashes only. "943-476-5919" becomes "9434765919", while spaces and letters stay.
 */
const digitsOf = (nhsNumber: string): string => nhsNumber.replaceAll("-", "");

/** The prompt still waits for this look-up: it was neither closed nor asked for another patient. */
function isAwaited({ currentState }: Pick<HandlerContext, "currentState">, search: PatientSearch): boolean {
  // Compares the object itself and not its fields, so a second search for the same number is a
  // different one. The very object that was dispatched must be passed here.
  return currentState().getIn(["ui", "showNhsNumberPrompt", "search"]) === search;
}

export const patientLookUpHandlers = {
  async CheckNhsNumber(context: HandlerContext<PatientSearch>, search: NhsNumberSearch): Promise<void> {
    context.dispatchMe(search);
    await attempt(
      context,
      async () => {
        const answer = await getPatientDetailsByNhsNumber(search);
        if (isAwaited(context, search)) handleAnswer(context, search, answer);
      },
      SPINE_FAILED,
    );
  },

  CheckedNhsNumber: SimpleAction<CheckedNhsNumber>(),

  async SearchNhsNumber(
    context: HandlerContext<PatientSearch>,
    details: PatientSearch & { dob?: string },
  ): Promise<void> {
    const { CheckNhsNumber, CheckedNhsNumber } = UIActions.Actions;
    context.dispatchMe(details);
    await attempt(
      context,
      async () => {
        const { nhsNumber } = await http.get<{ nhsNumber?: string }>("/pds/getNHSNumber", details);
        if (!isAwaited(context, details)) return;
        // The new search takes the place of this one as the awaited search. The date of birth goes
        // along, so that a number without a patient leads to the offer of a new record and not to
        // a question for the date again.
        if (nhsNumber) await context.dispatch(CheckNhsNumber({ nhsNumber, dob: details.dob }));
        else await context.dispatch(CheckedNhsNumber({ patient: null, createNewTip: true }));
      },
      SPINE_FAILED,
    );
  },

  async CreatePatientRecord(context: HandlerContext<PatientSearch>, details: NewPatientDetails): Promise<void> {
    const { CheckedNhsNumber } = UIActions.Actions;
    const user = context.currentState().get("user");
    const practiceId = user.get("currentPracticeId");
    const departmentId = user.get("currentManagingServiceId");
    console.log("createPatientRecord", practiceId, departmentId);
    // Dispatched, sent and compared as one object; a copy made in between would fail the
    // `isAwaited` check and drop the new patient.
    const record = { ...details, practiceId, departmentId };
    context.dispatchMe(record);
    await attempt(
      context,
      async () => {
        const { patient } = await recordPatient(record);
        if (!isAwaited(context, record)) return;
        const { nhsNumber, type } = patient.patient;
        // The number and type lie in the nested `patient` and are lifted to the top, where a
        // patient from the national look-up has them too.
        const created: FoundPatient = { ...patient, createNew: false, nhsNumber, type };
        await context.dispatch(CheckedNhsNumber({ patient: created }));
      },
      "There was an error creating a new patient record. Please try again later.",
    );
  },

  async SyncAndShowPatientPhone(context: HandlerContext<PhoneRequest>, request: PhoneRequest): Promise<void> {
    const { ShowConfirmation } = UIActions.Actions;
    context.dispatchMe(request);
    await attempt(
      context,
      async () => {
        // Thrown inside `attempt`, so a missing number ends like a failed look-up and no request
        // is sent.
        if (!request.nhsNumber) throw new Error("There is no NHS number to look up");
        const { patient } = await getPatientDetailsByNhsNumber({ nhsNumber: digitsOf(request.nhsNumber) });
        await context.dispatch(
          ShowConfirmation({
            title: `Contact number for ${request.fullName}`,
            message: phoneMessage(patient),
            okLabel: "Done",
            okStyle: "danger",
            hideCancel: true,
          }),
        );
      },
      SPINE_FAILED,
    );
  },
};

type PhoneRequest = { fullName: string; nhsNumber?: string; phoneNumber?: string };

function phoneMessage(patient: PdsPatient | null | undefined): Markup {
  // Checked before the numbers, so that those of a sensitive patient are never shown. "U" and a
  // missing value both count as not sensitive.
  if (patient?.sensitive && patient.sensitive !== "U") {
    return html`<div class="phone-notice">We are not able to display the phone number for a sensitive patient.</div>`;
  }
  if (patient?.allPhoneNumbers) {
    // "07700900123,020 7946 0958" gives two lines; the spaces within a number stay, those around
    // it go.
    const lines = patient.allPhoneNumbers.split(",").map((number) => html`<div>${number.trim()}</div>`);
    return html`<div class="phone-number">${lines}</div>`;
  }
  return html`<div class="phone-notice">There is no phone number for this patient.</div>`;
}

/** Nobody waits for this: it may ask the user. */
async function handleAnswer(
  context: HandlerContext<PatientSearch>,
  search: NhsNumberSearch,
  answer: PdsAnswer,
): Promise<void> {
  const { CheckedNhsNumber, HideNhsNumberPrompt, ShowAlert } = UIActions.Actions;
  const { dispatch } = context;
  const { patient } = answer;

  // The order of the cases matters: an invalidated number is refused even when the answer also
  // contains a patient.
  if (answer.invalidated) {
    dispatch(ShowAlert({ title: "Alert", message: INVALIDATED_NUMBER }));
  } else if (!patient) {
    // Without a date of birth the prompt asks for it first. With one, as in `dob: "1999-02-03"`,
    // the search has been tried with all that is known, and a new record is suggested.
    dispatch(
      CheckedNhsNumber(
        search.dob ? { patient: null, createNewTip: true } : { requiresDob: true, patient: null, createNew: false },
      ),
    );
  } else if (patient.test && search.noTestPatient) {
    dispatch(ShowAlert(centred(search.noTestPatient)));
  } else if (search.noConfirmation) {
    // Asked again when the delay is over, because the prompt may have been closed or used for
    // another search by then. The patient keeps the number that was entered.
    setTimeout(() => {
      if (isAwaited(context, search)) dispatch(HideNhsNumberPrompt({ ...patient, nhsNumber: search.nhsNumber }));
    }, HAND_OVER_DELAY);
  } else if ((await mayBeOffered(context, search, answer, patient)) && isAwaited(context, search)) {
    // Reached only if the prompt was still waiting after the user had answered, since a question
    // can stay open for any length of time.
    dispatch(CheckedNhsNumber({ patient: foundPatient(patient, search.nhsNumber) }));
  }
}

/** Tells what speaks against the patient; a change of key data has to be accepted first, and a death ends the matter. */
async function mayBeOffered(
  context: Pick<HandlerContext, "dispatch">,
  { nhsNumber }: NhsNumberSearch,
  { changedPatientInfo, changedPatientDetail }: PdsAnswer,
  patient: PdsPatient,
): Promise<boolean> {
  const changes = changedPatientInfo ?? [];
  if (changes.includes("dateOfDeath")) {
    // The answer is awaited but not used: the patient is refused either way.
    await confirmed(context, changeQuestion("Death status: alive has been changed to deceased."));
    return false;
  }
  if (changes.includes("gender")) {
    // The detail may be missing or incomplete, and the question then names the change without its
    // values.
    const { originalGender, newGender } = changedPatientDetail ?? {};
    const change =
      originalGender && newGender
        ? `Gender: ${originalGender} has been changed to ${newGender}.`
        : "Gender has been changed.";
    // Only an explicit yes counts; closing the question in another way refuses the patient.
    return (await confirmed(context, changeQuestion(change))) === true;
  }
  if (changes.includes("nhsNumber")) {
    const accepted = await confirmed(context, {
      title: "Alert",
      message: html`<div class="text-left">The patient's NHS number ${nhsNumber} has been replaced by ${patient.nhsNumber}. Please inform the patient of the replacement number.</div>`,
      okLabel: "OK",
      okStyle: "danger",
      hideCancel: true,
    });
    return accepted === true;
  }
  // Covers a death already on record, as opposed to one reported as a change above. It needs no
  // answer, so an alert is enough.
  if (patient.dateOfDeath) {
    const { ShowAlert } = UIActions.Actions;
    context.dispatch(ShowAlert(centred("The patient has been recorded as deceased.")));
    return false;
  }
  return true;
}

function changeQuestion(change: string): ConfirmationOptions {
  return {
    title: "Key patient data changed",
    message: html`<div class="text-left">${change}<br>Do you want to accept the change?</div>`,
    okLabel: "Accept",
    cancelLabel: "Reject",
  };
}

function foundPatient(patient: PdsPatient, entered: string): FoundPatient {
  const current = patient.nhsNumber ? digitsOf(patient.nhsNumber) : "";
  // Compared without dashes or regard to case, as numbers such as "P000000042" contain letters.
  // Entered "943-476-5919" against a current "943-476-5870" gives `newNhsNumber` "9434765870";
  // equal or missing numbers give `null`.
  const replaced = current !== "" && current.toLowerCase() !== digitsOf(entered).toLowerCase();
  return { ...patient, createNew: false, nhsNumber: entered, newNhsNumber: replaced ? current : null };
}
