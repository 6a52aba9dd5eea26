/*
 * Shows the newer invitation dialog while the store holds an image request, or a plain notice when
 * no number is known and none may be typed. NewImageRequestModal settles which number is on record
 * and whether the practice may type one; RequestDialog compares the number with its confirmation
 * and, on submit, dispatches the invitation. The judge function gives both fields their state and
 * error. The invitation carries a phone number alone, with no e-mail address to fall back on.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { StoreProps } from "../../../immutable-store";
import type { OrganisationEntry } from "../../../records/people/UserRecord";
import type { CommonState } from "../../../reducers/CommonState";
import type { Dispatch } from "../../../utils/store/buildActions";
import type { Persistent } from "../../../utils/store/persistent";
import { cleanNumber, mobilePhoneValid } from "../../../utils/texts/phoneNumbers";
import { Dialog, FOCUS_FIRST } from "../../dialogs/Dialog";
import { MobileNumberField } from "../../people/MobileNumberField";
import { type ImageRequest, InvitationDialog } from "./InvitationDialog";
import { QuestionnaireSelect } from "./QuestionnaireSelect";

const { CancelPatientImageRequest, InvitePatientToAnswerQuestion } = UserActions.Actions;

type NewImageRequestModalProps = StoreProps<CommonState> & { practice: Persistent<OrganisationEntry> };

/** Asks a patient of a questionnaire practice for answers and pictures. */
export function NewImageRequestModal({ store, dispatch, practice }: NewImageRequestModalProps): ReactElement | null {
  const request = store.get("user").get("imageRequest");
  if (!request) return null;
  const canInputPhoneNumber = practice.getIn(["patientSmsFeatureConfig", "canInputPhoneNumber"]) ?? false;
  const patient = request.get("patient");
  // The operator is || and not ??, so that an empty phoneNumber gives way to pdsPhone as well.
  const onRecord = cleanNumber(patient.get("phoneNumber") || patient.get("pdsPhone"));
  // Neither a number nor leave to type one: the form could not be completed, so only closing is
  // offered, which cancels the request.
  if (!canInputPhoneNumber && !onRecord) return <NoNumberDialog dispatch={dispatch} />;
  return (
    <RequestDialog
      key={request.get("id")}
      request={request}
      onRecord={onRecord}
      canInputPhoneNumber={canInputPhoneNumber}
      dispatch={dispatch}
    />
  );
}

function NoNumberDialog({ dispatch }: { dispatch: Dispatch }): ReactElement {
  const close = (): void => {
    dispatch(CancelPatientImageRequest());
  };
  return (
    <Dialog
      title="Vornalix"
      onDismiss={close}
      footer={
        <Button type="primary" {...FOCUS_FIRST} onClick={close}>
          OK
        </Button>
      }
    >
      <p className="text-center">Patient's phone number is empty.</p>
    </Dialog>
  );
}

type RequestDialogProps = {
  request: ImageRequest;
  onRecord: string;
  canInputPhoneNumber: boolean;
  dispatch: Dispatch;
};

function RequestDialog({ request, onRecord, canInputPhoneNumber, dispatch }: RequestDialogProps): ReactElement {
  const forms = request.get("questionnaireForms");
  // Undefined until the first change; after that an emptied field is "" and does not fall back to
  // the number on record.
  const [typed, setTyped] = useState<string>();
  const [confirmation, setConfirmation] = useState("");
  const [questionnaire, setQuestionnaire] = useState("");

  const shown = typed ?? onRecord;
  // A practice that may not type sees the number on record in both fields, so they match and only
  // its validity matters.
  const shownAgain = canInputPhoneNumber ? confirmation : onRecord;
  const number = cleanNumber(shown);
  const confirmed = cleanNumber(shownAgain);
  const isSame = number === confirmed;
  const areValid = mobilePhoneValid(number) && mobilePhoneValid(confirmed);

  // InvitationDialog calls this only when canInvite holds, so number is a valid mobile here and
  // there is no reason left to give false.
  const invite = (): boolean => {
    dispatch(
      InvitePatientToAnswerQuestion({
        phoneNumber: number,
        questionnaire: questionnaire || null,
        ifManualPatientPhoneNumber: canInputPhoneNumber,
      }),
    );
    return true;
  };

  // In the second field the mismatch error is spread after judge's result, so it adds its text to
  // the "wrong" state; it needs two valid numbers, and thus never hides the error for an invalid
  // one.
  return (
    <InvitationDialog
      title="Invite patient to send images, and answer questionnaire"
      request={request}
      dispatch={dispatch}
      canInvite={areValid && isSame}
      onInvite={invite}
    >
      <MobileNumberField
        {...FOCUS_FIRST}
        label="Mobile phone number"
        disabled={!canInputPhoneNumber}
        value={shown}
        onChange={({ target }) => setTyped(target.value)}
        {...judge(number, isSame)}
      />
      <MobileNumberField
        label="Confirm mobile phone number"
        disabled={!canInputPhoneNumber}
        value={shownAgain}
        onChange={({ target }) => setConfirmation(target.value)}
        {...judge(confirmed, isSame)}
        {...(areValid && !isSame && { error: "The mobile phone number does not match" })}
      />
      {forms && forms.size > 0 && (
        <QuestionnaireSelect
          label="Select Questionnaire"
          forms={forms}
          value={questionnaire}
          onChange={setQuestionnaire}
        />
      )}
    </InvitationDialog>
  );
}

/**
 * Two empty fields give {}. A valid number against an empty confirmation makes both fields "wrong"
 * without a text, and a landline is "wrong" with the error even if both fields agree.
 */
function judge(number: string, isSame: boolean): { state?: "right" | "wrong"; error?: string } {
  if (number && !mobilePhoneValid(number)) return { state: "wrong", error: "Please check the mobile phone number" };
  if (!isSame) return { state: "wrong" };
  return number ? { state: "right" } : {};
}
