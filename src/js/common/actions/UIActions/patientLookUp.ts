import type { CheckedNhsNumber, FoundPatient, PatientSearch } from "../../records/dialogs";
import type { PdsAnswer, PdsPatient } from "../../records/PdsPatient";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { http } from "../../utils/http";
import { INVALIDATED_NUMBER } from "../../utils/invalidatedNumber";
import { html, type Markup } from "../../utils/markup";
import { reportFailure } from "../attempt";
import { whileBusy } from "../whileBusy";
import type { UIActions } from ".";

type UI = typeof UIActions.Actions;

/** Further fields go to the server with the number. */
type NhsNumberSearch = {
  nhsNumber: string;
  dob?: string;
  noTestPatient?: string;
  noConfirmation?: boolean;
};

type NewPatientRecord = Record<string, string | number | undefined>;

const HAND_OVER_DELAY = 1000;
const CHANGED_DATA_TITLE = "Key patient data changed";

const getPatientDetailsByNhsNumber = (search: PatientSearch): Promise<PdsAnswer> =>
  http.get("/pds/getPatientDetailsByNHSNumber", search);

const digitsOf = (nhsNumber: string): string => nhsNumber.replaceAll("-", "");

/** The prompt still waits for this look-up: it was neither closed nor asked for another patient. */
function isAwaited({ currentState }: Pick<HandlerContext, "currentState">, search: PatientSearch): boolean {
  return currentState().getIn(["ui", "showNhsNumberPrompt", "search"]) === search;
}

/** Work with the national record; whatever goes wrong, the user hears that it is worth another try. */
async function askSpine(
  context: Pick<HandlerContext, "Actions" | "dispatch">,
  work: () => Promise<void>,
): Promise<void> {
  const { ShowAlert }: UI = context.Actions;
  try {
    await whileBusy(context, work);
  } catch (error) {
    reportFailure(error);
    await context.dispatch(ShowAlert("There was a temporary issue connecting to NHS Spine. Please try again later."));
  }
}

export const patientLookUpHandlers = {
  async CheckNhsNumber(context: HandlerContext<PatientSearch>, search: NhsNumberSearch): Promise<void> {
    context.dispatchMe(search);
    await askSpine(context, async () => {
      const answer = await getPatientDetailsByNhsNumber(search);
      if (isAwaited(context, search)) handleAnswer(context, search, answer);
    });
  },

  CheckedNhsNumber: SimpleAction<CheckedNhsNumber>(),

  async SearchNhsNumber(
    context: HandlerContext<PatientSearch>,
    details: PatientSearch & { dob?: string },
  ): Promise<void> {
    const { CheckNhsNumber, CheckedNhsNumber }: UI = context.Actions;
    context.dispatchMe(details);
    await askSpine(context, async () => {
      const { nhsNumber } = await http.get<{ nhsNumber?: string }>("/pds/getNHSNumber", details);
      if (!isAwaited(context, details)) return;
      if (nhsNumber) await context.dispatch(CheckNhsNumber({ nhsNumber, dob: details.dob }));
      else await context.dispatch(CheckedNhsNumber({ patient: null, createNewTip: true }));
    });
  },

  async CreatePatientRecord(context: HandlerContext<PatientSearch>, details: NewPatientRecord): Promise<void> {
    const { CheckedNhsNumber, ShowAlert }: UI = context.Actions;
    const user = context.currentState().get("user");
    const practiceId = user.get("currentPracticeId");
    const departmentId = user.get("currentManagingServiceId");
    console.log("createPatientRecord", practiceId, departmentId);
    const record = { ...details, practiceId, departmentId };
    context.dispatchMe(record);
    await whileBusy(context, async () => {
      try {
        const { patient } = await http.post<{ patient: PdsPatient & { patient: PdsPatient } }>(
          "/patients/create",
          record,
        );
        if (!isAwaited(context, record)) return;
        const created: FoundPatient = { ...patient, createNew: false, nhsNumber: patient.patient.nhsNumber };
        await context.dispatch(CheckedNhsNumber({ patient: created }));
      } catch (error) {
        reportFailure(error);
        await context.dispatch(ShowAlert("There was an error creating a new patient record. Please try again later."));
      }
    });
  },

  async SyncAndShowPatientPhone(context: HandlerContext<PhoneRequest>, request: PhoneRequest): Promise<void> {
    const { ShowConfirmation }: UI = context.Actions;
    context.dispatchMe(request);
    await askSpine(context, async () => {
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
    });
  },
};

type PhoneRequest = { fullName: string; nhsNumber?: string; phoneNumber?: string };

function phoneMessage(patient: PdsPatient | null | undefined): Markup {
  if (patient?.sensitive && patient.sensitive !== "U") {
    return html`<div class="phone-notice">We are not able to display the phone number for a sensitive patient.</div>`;
  }
  if (patient?.allPhoneNumbers) {
    const lines = patient.allPhoneNumbers.split(",").map((number) => html`<div>${number.trim()}</div>`);
    return html`<div class="phone-number">${lines}</div>`;
  }
  return html`<div class="phone-notice">There is no phone number for this patient.</div>`;
}

function handleAnswer(context: HandlerContext<PatientSearch>, search: NhsNumberSearch, answer: PdsAnswer): void {
  const { CheckedNhsNumber, HideNhsNumberPrompt, ShowAlert, ShowConfirmation }: UI = context.Actions;
  const { dispatch } = context;
  const { patient } = answer;

  if (answer.invalidated) {
    dispatch(ShowAlert({ title: "Alert", message: INVALIDATED_NUMBER }));
  } else if (!patient) {
    dispatch(
      CheckedNhsNumber(
        search.dob ? { patient: null, createNewTip: true } : { requiresDob: true, patient: null, createNew: false },
      ),
    );
  } else if (patient.test && search.noTestPatient) {
    dispatch(ShowAlert(html`<div class="text-center">${search.noTestPatient}</div>`));
  } else if (search.noConfirmation) {
    setTimeout(() => {
      if (isAwaited(context, search)) dispatch(HideNhsNumberPrompt({ ...patient, nhsNumber: search.nhsNumber }));
    }, HAND_OVER_DELAY);
  } else {
    const store = (): void => {
      if (isAwaited(context, search)) dispatch(CheckedNhsNumber({ patient: foundPatient(patient, search.nhsNumber) }));
    };
    const changes = answer.changedPatientInfo ?? [];
    if (changes.includes("dateOfDeath")) {
      dispatch(
        ShowConfirmation({
          title: CHANGED_DATA_TITLE,
          message: changeQuestion("Death status: alive has been changed to deceased."),
          okLabel: "Accept",
          cancelLabel: "Reject",
        }),
      );
    } else if (changes.includes("gender")) {
      const { originalGender, newGender } = answer.changedPatientDetail ?? {};
      dispatch(
        ShowConfirmation({
          title: CHANGED_DATA_TITLE,
          message: changeQuestion(
            originalGender && newGender
              ? `Gender: ${originalGender} has been changed to ${newGender}.`
              : "Gender has been changed.",
          ),
          okLabel: "Accept",
          cancelLabel: "Reject",
          callback: (accepted) => accepted && store(),
        }),
      );
    } else if (changes.includes("nhsNumber")) {
      dispatch(
        ShowConfirmation({
          title: "Alert",
          message: html`<div class="text-left">The patient's NHS number ${search.nhsNumber} has been replaced by ${patient.nhsNumber}. Please inform the patient of the replacement number.</div>`,
          okLabel: "OK",
          okStyle: "danger",
          hideCancel: true,
          callback: (accepted) => accepted && store(),
        }),
      );
    } else if (patient.dateOfDeath) {
      dispatch(ShowAlert(html`<div class="text-center">The patient has been recorded as deceased.</div>`));
    } else {
      store();
    }
  }
}

function changeQuestion(change: string): Markup {
  return html`<div class="text-left">${change}<br>Do you want to accept the change?</div>`;
}

function foundPatient(patient: PdsPatient, entered: string): FoundPatient {
  const current = patient.nhsNumber ? digitsOf(patient.nhsNumber) : "";
  const replaced = current !== "" && current.toLowerCase() !== digitsOf(entered).toLowerCase();
  return { ...patient, createNew: false, nhsNumber: entered, newNhsNumber: replaced ? current : null };
}
