/*
 * Asks for a patient's mobile number and has it verified by a texted code before it can be saved.
 * Number, code and verification live in the store under updatingPatientMobileNumber, and each
 * input dispatches an action instead of keeping state here. The usual order is to enter a number,
 * request the text, enter the code and save; a number already on record needs no code. The patient
 * comes from the new case of the live call.
 */
import { Button } from "antd";
import { type ReactElement, useId } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { PatientInfoInline } from "../../../common/components/patients/PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import { NumberVerification } from "../../../common/components/people/NumberVerification";
import type { StoreProps } from "../../../common/immutable-store";
import { mobileAndLandlinePhoneValid } from "../../../common/utils/texts/phoneNumbers";
import { PatientRecordActions } from "../../actions/PatientRecordActions";
import type { DoctorState } from "../../store";

const {
  CancelPatientPhoneEditing,
  ClearPatientPhoneVerification,
  RequestPatientPhoneVerification,
  SavePatientPhoneNumber,
  UpdatePatientPhoneNumber,
  UpdatePatientPhoneVerificationCode,
} = PatientRecordActions.Actions;

const REQUEST_LABEL = "Send verification text";
/**
 * Takes six digits with at most one space in the middle, so "123456" and "123 456" pass but "12
 * 3456" does not.
 */
const WHOLE_CODE = /^\d{3} ?\d{3}$/;

/**
 * Lets numbers be compared whatever their spacing: "07700 900 123" and "07700900123" come out the
 * same. A missing number gives an empty text.
 */
const digitsOf = (number = ""): string => number.replace(/\D/g, "");

/** The mobile number of the patient whose case is being built, for reports by text message. */
export function EditPatientMobilePhoneModal({
  store,
  dispatch,
  title = "Verify patient’s mobile number",
}: StoreProps<DoctorState> & { title?: string }): ReactElement | null {
  // Ties the submit button in the dialog's footer to the form, which lies outside it. As a hook it
  // has to run before the early return.
  const formId = useId();
  const entry = store.get("patientRecord").get("updatingPatientMobileNumber");
  const patient = store.get("livecall").get("newCall").get("patient");
  const patientRecordId = patient?.get("id");
  // The id is compared with undefined, so that an id of 0 would still count.
  if (!entry || !patient || patientRecordId === undefined) return null;

  const number = entry.get("phoneNumber");
  // The first test keeps two empty numbers from passing as equal.
  const isOnRecord = digitsOf(number) !== "" && digitsOf(number) === digitsOf(entry.get("originalPhoneNumber"));
  // A whole code counts only once a verification is under way. This checks the code's shape, not
  // whether it is the one that was sent.
  const hasCode = Boolean(entry.get("verification")) && WHOLE_CODE.test(entry.get("verificationCode"));
  const canSave = isOnRecord || hasCode;

  const cancel = (): void => {
    dispatch(CancelPatientPhoneEditing());
  };
  const save = (): void => {
    // Checked here as well as on the button, since the form calls save by itself.
    if (canSave) dispatch(SavePatientPhoneNumber(patientRecordId));
  };

  // Requesting a text needs a valid number but no code, and the request carries the record id
  // along with the number.
  return (
    <Dialog
      title={<DialogTitle onClose={cancel}>{title}</DialogTitle>}
      onDismiss={cancel}
      footer={
        <Button type="primary" danger htmlType="submit" form={formId} disabled={!canSave}>
          {entry.get("actionType") === "SEND_REPORT" ? "Send" : "Verify and add"}
        </Button>
      }
    >
      <PatientInfoHeader>
        <PatientInfoInline compact patient={patient} dispatch={dispatch} />
      </PatientInfoHeader>
      <h2 className="part-heading">Enter patient’s mobile number</h2>
      <NumberVerification
        id={formId}
        entry={entry}
        numberLabel="Mobile phone number"
        requestLabel={REQUEST_LABEL}
        requestAgainLabel={REQUEST_LABEL}
        hideCodeLabel
        isProven={isOnRecord}
        canRequest={mobileAndLandlinePhoneValid(number)}
        onNumberChange={(typed) => dispatch(UpdatePatientPhoneNumber(typed))}
        onCodeChange={(code) => dispatch(UpdatePatientPhoneVerificationCode(code))}
        onRequest={(phoneNumber) => dispatch(RequestPatientPhoneVerification({ patientRecordId, phoneNumber }))}
        onExpire={() => dispatch(ClearPatientPhoneVerification())}
        onSave={save}
      />
    </Dialog>
  );
}
