/*
 * Shows the dialog for a further phone number while the store holds an entry for it. The number
 * and the state of its verification live in that entry, so the dialog keeps no copy of its own;
 * what is typed goes out as actions and comes back in a new entry. The user enters a number,
 * requests a PIN and types the code, and Add stays disabled until the entry holds a verification.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useId } from "react";
import { UserActions } from "../../actions/UserActions";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import type { NumberEntry } from "../../reducers/numberEntry";
import type { Dispatch } from "../../utils/store/buildActions";
import { mobileAndLandlinePhoneValid } from "../../utils/texts/phoneNumbers";
import { Dialog } from "../dialogs/Dialog";
import { NumberVerification } from "./NumberVerification";

const {
  AddPhoneNumber,
  CancelAddingMobileNumber,
  ClearAddPhoneVerification,
  RequestAddPhoneNumberVerification,
  UpdateAddPhoneNumber,
  UpdateAddPhoneNumberVerificationCode,
} = UserActions.Actions;

/** A further telephone number of the user, for being called back. */
export function AddMobilePhoneModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const entry = store.get("user").get("addingMobileNumber");
  return entry ? <AddDialog entry={entry} dispatch={dispatch} /> : null;
}

function AddDialog({ entry, dispatch }: { entry: MapOf<NumberEntry>; dispatch: Dispatch }): ReactElement {
  // Ties the Add button to the form in the dialog's body. The button stands in the footer, outside
  // that form, and could not submit it without the id.
  const formId = useId();
  const number = entry.get("phoneNumber");
  const way = wayToReach(number);

  const cancel = (): void => {
    dispatch(CancelAddingMobileNumber());
  };

  return (
    <Dialog
      title="Add phone number"
      hideTitle
      onDismiss={cancel}
      footer={
        <>
          <Button danger onClick={cancel}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId} disabled={!entry.get("verification")}>
            Add
          </Button>
        </>
      }
    >
      <p className="text-center">Add an additional phone number for receiving Call Back</p>
      <hr />
      <NumberVerification
        id={formId}
        entry={entry}
        numberLabel="Enter new phone number"
        requestLabel={`Get verification PIN ${way}`}
        requestAgainLabel={`Get another PIN ${way}`}
        canRequest={mobileAndLandlinePhoneValid(number)}
        onNumberChange={(typed) => dispatch(UpdateAddPhoneNumber(typed))}
        onCodeChange={(code) => dispatch(UpdateAddPhoneNumberVerificationCode(code))}
        onRequest={(typed) => dispatch(RequestAddPhoneNumberVerification(typed))}
        onExpire={() => dispatch(ClearAddPhoneVerification())}
        onSave={() => dispatch(AddPhoneNumber())}
      />
    </Dialog>
  );
}

function wayToReach(number: string): string {
  // The longer prefix has to be tested first, since 07 also begins with 0. So 07700900556 gives
  // "by SMS" and 01614960000 gives "by call"; anything else, such as a number with a country code,
  // leaves both open.
  if (number.startsWith("07")) return "by SMS";
  return number.startsWith("0") ? "by call" : "by SMS or call";
}
