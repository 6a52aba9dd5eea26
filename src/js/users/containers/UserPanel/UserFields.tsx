/*
 * Shows the account fields of the user in the editor, read-only or open for typing. No text is
 * kept here: each value is read from the user record, and each keystroke is dispatched as
 * UpdateUserField, which writes it to that record in the store and marks it as changed. The same
 * inputs serve both states, so only their readOnly flag switches with editing.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { RowButton } from "../../../common/components/controls/RowButton";
import { TextBox } from "../../../common/components/controls/TextBox";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { UserManagementActions } from "../../actions/UserManagementActions";
import type { EditedUser } from "../../reducers/userManagement";
import classes from "./UserPanel.module.css";

const { MakeTestCall, SendTestMessage, UpdateUserField } = UserManagementActions.Actions;

type Field = "firstName" | "surname" | "username" | "phoneNumber" | "smartCardUuid";
type UserFieldsProps = { user: EditedUser; editing: boolean; dispatch: Dispatch };

export function UserFields({ user, editing, dispatch }: UserFieldsProps): ReactElement {
  // Without a number the two test buttons get no handler. They are left out while editing, so a
  // half-typed number is never called.
  const phoneNumber = user.get("phoneNumber");
  // The username is the e-mail address, too: typing in it sends both username and email with the
  // same text. For another field the condition is false, and spreading false adds nothing, so a
  // surname goes alone.
  const change = (name: Field, text: string): unknown =>
    dispatch(UpdateUserField({ [name]: text, ...(name === "username" && { email: text }) }));

  // A field without a value shows an empty text.
  const field = (name: Field, label: string, required = false): ReactElement => (
    <LabelledField label={label} required={required}>
      {(id) => (
        <TextBox
          id={id}
          readOnly={!editing}
          required={required}
          value={user.get(name) ?? ""}
          onChange={(event) => change(name, event.target.value)}
        />
      )}
    </LabelledField>
  );
  // The warning is for users who are stored already; a new one has a null id and no sign-in to
  // disturb.
  return (
    <>
      <div className={classes.fields}>
        {field("firstName", "First Name", true)}
        {field("surname", "Surname", true)}
        {field("username", "Username / E-mail Address", true)}
        <div className={classes.phone}>
          {field("phoneNumber", "Mobile number")}
          {!editing && (
            <>
              <RowButton
                title="Make a test call to the number with a computer generated message"
                glyph="phone"
                onClick={phoneNumber ? () => dispatch(MakeTestCall({ phoneNumber })) : undefined}
              />
              <RowButton
                title="Send a test SMS message to the number with a computer generated message"
                glyph="comment"
                onClick={phoneNumber ? () => dispatch(SendTestMessage({ phoneNumber })) : undefined}
              />
            </>
          )}
        </div>
        {user.get("canSmartCardAuthentication") && field("smartCardUuid", "NHS User UUID")}
      </div>
      {editing && user.get("id") !== null && (
        <p className={classes.hint}>
          <b>NOTE</b>: Changing the email or the mobile number may affect how the user will sign in to Vornalix. Please
          confirm details with the user before changing.
        </p>
      )}
    </>
  );
}
