import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { bookedSlot } from "../calls/bookableTimes";
import { describeForCase } from "../patients/patientForCase";
import type { Person } from "../people/people";
import type { State } from "../State";
import { type Choice, formsOf } from "../services/choice";
import { offersOf } from "../services/serviceOffers";
import type { Case } from "./Case";
import { isForSecretaries } from "./caseAccess";
import { describeFolder } from "./caseRecord";

/** An unsent case as the wizard goes on with it; what the wizard knows while it builds the case is left out. */
export function describeNewCall(state: State, consultation: Case): Partial<NewCall> {
  const { id, patient, choice, status, fieldValues, prescreenValues, questionnaire } = consultation;
  return {
    id: questionnaire && !choice ? undefined : id,
    status,
    nhsNumber: patient.nhsNumber,
    patient: describeForCase(state, patient.practice, patient.nhsNumber),
    ...(choice && describeChoice(choice, fieldValues, prescreenValues)),
    sharedCaseIds: [...consultation.sharedCases].map((shared) => shared.id),
  };
}

/** The same for a wizard that opens it again. */
export function describeDraft(state: State, viewer: Person, consultation: Case): NewCall {
  const { folder, questionnaire, choice } = consultation;
  const lacksService = questionnaire !== undefined && !choice;
  const bookingDetails = bookedSlot(state, consultation);
  return {
    ...describeNewCall(state, consultation),
    ...consultation.destination,
    id: consultation.id,
    // Also of a call that nobody answered: by this the page knows that it was not sent.
    ...(consultation.stage === "draft" && { status: "TERMINATED" }),
    step: lacksService ? 2 : 5,
    option: bookingDetails ? "textBooking" : "text",
    bookingDetails,
    type: "TEXT",
    // With it the form would offer a way back, on which the wizard deletes what was written.
    saveByDraft: lacksService,
    fromQuestion: questionnaire !== undefined,
    requiresSecretarialReview: isForSecretaries(state, consultation),
    questionnairePhoneNumber: questionnaire?.phoneNumber,
    folder: describeFolder(state, viewer, folder),
    specialities: offersOf(state, consultation.patient.practice, { external: true, withForms: false }),
  };
}

function describeChoice(choice: Choice, fieldValues: FieldValue[], prescreenValues: FieldValue[]): Partial<NewCall> {
  const { service, pathway, triageHub } = choice;
  const { inputForm, prescreenForm } = formsOf(choice);
  return {
    specialityId: service.id,
    specialityName: service.name,
    providerName: service.hospitalName,
    pathwayId: pathway?.id ?? null,
    pathwayName: pathway?.name ?? null,
    triageHubId: triageHub?.id ?? null,
    triageHubName: triageHub?.name ?? null,
    inputForm: answered(inputForm, fieldValues),
    prescreenForm: answered(prescreenForm, prescreenValues),
  };
}

/** The form with what was said so far. */
function answered(form: ReferralForm | null, values: FieldValue[]): ReferralForm | null {
  if (!form) return null;
  const fields = form.fields.map((field) => {
    const value = values.find((one) => String(one.field.id) === String(field.id))?.value;
    return value === undefined ? field : { ...field, value, ...(field.valueField && { [field.valueField]: value }) };
  });
  return { ...form, fields };
}
