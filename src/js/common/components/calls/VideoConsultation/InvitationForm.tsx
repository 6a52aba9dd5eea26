/*
 * Collects a mobile number and a role and hands them to the caller as an invitation. The text
 * being typed and the number taken from it are kept apart: the second follows the first when the
 * field loses focus or when a submit finds that they differ. Only a submit that finds both in
 * agreement and the number valid calls onInvite.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useId, useState } from "react";
import type { VideoInvitation } from "../../../actions/UserActions/videoConsultations";
import { cleanNumber, mobilePhoneValid } from "../../../utils/texts/phoneNumbers";
import { FormField } from "../../controls/FormField";
import { Option } from "../../controls/FormField/Option";
import { FOCUS_FIRST } from "../../dialogs/Dialog";
import { MobileNumberField } from "../../people/MobileNumberField";
import classes from "./InvitationForm.module.css";

/** Who gets the link to the consultation. */
export function InvitationForm({ onInvite }: { onInvite: (invitation: VideoInvitation) => void }): ReactElement {
  const [typed, setTyped] = useState("");
  const [phoneNumber, setPhoneNumber] = useState("");
  const [isProxy, setIsProxy] = useState(false);
  const [proxyName, setProxyName] = useState("");
  const roleId = useId();
  // The error waits until a number has been taken, and goes as soon as the typed text is valid,
  // before the field is left: with 08700900123 taken, typing 07700900456 clears it.
  const isWrong = phoneNumber !== "" && !mobilePhoneValid(phoneNumber) && !mobilePhoneValid(cleanNumber(typed));

  function takeNumber(): void {
    setPhoneNumber(cleanNumber(typed));
  }
  function invite(event: FormEvent): void {
    // Otherwise the browser would submit the form itself and load a page, which ends the room.
    event.preventDefault();
    // Enter in the middle of a number: it is looked at before anything goes to it.
    if (cleanNumber(typed) !== phoneNumber) takeNumber();
    else if (mobilePhoneValid(phoneNumber)) {
      // The name goes out only with the proxy role and is null for a patient.
      onInvite({
        phoneNumber,
        emailAddress: null,
        recorded: false,
        proxy: isProxy,
        proxyName: isProxy ? proxyName.trim() : null,
      });
    }
  }
  // The name goes with the role, so a return to Proxy starts with an empty field.
  function choosePatient(): void {
    setIsProxy(false);
    setProxyName("");
  }

  return (
    <form className={classes.form} onSubmit={invite}>
      <h2>
        Invite participant to virtual consultation by
        <br />
        SMS text.
      </h2>
      <MobileNumberField
        {...FOCUS_FIRST}
        label="Mobile phone number"
        required
        state={isWrong ? "wrong" : undefined}
        error={isWrong && "Please check the mobile phone number"}
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        onBlur={takeNumber}
      />
      <div role="radiogroup" aria-labelledby={roleId} className={classes.roles}>
        <span id={roleId}>Participant role</span>
        <Option type="radio" name={roleId} text="Patient" checked={!isProxy} onChange={choosePatient} />
        <Option type="radio" name={roleId} text="Proxy" checked={isProxy} onChange={() => setIsProxy(true)} />
      </div>
      {isProxy && (
        <FormField.Text
          name="Name or description of the proxy"
          required
          value={proxyName}
          onChange={({ target }) => setProxyName(String(target.value ?? ""))}
        />
      )}
      <Button type="primary" size="large" htmlType="submit" block>
        Invite Participant
      </Button>
    </form>
  );
}
