/*
 * Shows the dialog in which a user changes the main mobile number, or is made to give a first one.
 * All that is typed lives in the store under changingMobileNumber: NumberVerification reports each
 * edit, request and expiry, which are dispatched as actions, and the changed entry comes back as a
 * prop. The dialog is open just as long as that entry exists, so closing it means clearing the
 * entry by an action.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useId } from "react";
import { UserActions } from "../../actions/UserActions";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import type { MobileNumberChange } from "../../reducers/user";
import type { Dispatch } from "../../utils/store/buildActions";
import { Dialog } from "../dialogs/Dialog";
import { DialogTitle } from "../dialogs/DialogTitle";
import classes from "./ChangeMobilePhoneModal.module.css";
import { NumberVerification } from "./NumberVerification";

const {
  CancelChangingMobileNumber,
  ChangePhoneNumber,
  ClearNewPhoneVerification,
  RequestNewPhoneNumberVerification,
  UpdateNewPhoneNumber,
  UpdateNewPhoneNumberVerificationCode,
} = UserActions.Actions;

/** The user's main mobile number. Who has none yet must give one before going on. */
export function ChangeMobilePhoneModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  // Empty unless a change is under way, and then nothing is rendered.
  const entry = store.get("user").get("changingMobileNumber");
  return entry ? <ChangeDialog entry={entry} dispatch={dispatch} /> : null;
}

function ChangeDialog({ entry, dispatch }: { entry: MapOf<MobileNumberChange>; dispatch: Dispatch }): ReactElement {
  // The submit button stands in the footer, apart from the form, and finds it by this id.
  const formId = useId();
  // A forced dialog has a title without a close button, no Cancel and no onDismiss, so it can't be
  // left by any of these.
  const forced = entry.get("forced");

  const cancel = (): void => {
    dispatch(CancelChangingMobileNumber());
  };

  // The submit button stays disabled until the entry has a verification, which comes with the
  // answer to a PIN request. Clearing it when the number changes keeps a code from being sent for
  // a number it wasn't meant for.
  return (
    <Dialog
      title={
        forced ? (
          "Verify Your Mobile Phone Number"
        ) : (
          <DialogTitle onClose={cancel}>Change Mobile Phone Number</DialogTitle>
        )
      }
      onDismiss={forced ? undefined : cancel}
      footer={
        <>
          {!forced && (
            <Button danger onClick={cancel}>
              Cancel
            </Button>
          )}
          <Button type="primary" htmlType="submit" form={formId} disabled={!entry.get("verification")}>
            {forced ? "Done" : "Save"}
          </Button>
        </>
      }
    >
      {forced && (
        <p className={classes.welcome}>
          Welcome to Vornalix. In order to use your mobile phone as an alternative mean to verify your identity, you
          must first tell us your mobile phone number.
        </p>
      )}
      <NumberVerification
        id={formId}
        entry={entry}
        numberLabel={forced ? "Mobile phone number" : "New Mobile Phone Number"}
        requestLabel="Send Verification PIN by SMS"
        requestAgainLabel="Send another PIN"
        onNumberChange={(number) => dispatch(UpdateNewPhoneNumber(number))}
        onCodeChange={(code) => dispatch(UpdateNewPhoneNumberVerificationCode(code))}
        onRequest={(number) => dispatch(RequestNewPhoneNumberVerification(number))}
        onExpire={() => dispatch(ClearNewPhoneVerification())}
        onSave={() => dispatch(ChangePhoneNumber())}
      />
    </Dialog>
  );
}
