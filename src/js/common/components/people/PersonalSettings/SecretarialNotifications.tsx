/*
 * Draws a secretary's two rows: own mail and SMS in the first, the address of a group inbox in the
 * second. Typing an address turns own mail off, and clicking the box for own mail empties the
 * address, each in one request. Typed text waits for a pause in `debouncedSaveEmail`, while a
 * click goes through `saveEmail` and replaces an address that still waits. SMS depends on neither
 * and is saved directly.
 */
import { type ChangeEvent, type ReactElement, useEffect, useState } from "react";
import { saveAtOnce } from "../../../utils/typing/autosave";
import { validCheckboxEmail } from "../../../utils/validate";
import { Option } from "../../controls/FormField/Option";
import { DataRow } from "./DataRow";
import { debouncedSaveEmail, saveEmail } from "./debouncedSaveEmail";
import type { SettingsProps } from "./Notifications";
import classes from "./PersonalSettings.module.css";

const GROUP_INBOX = "Send New Case Notifications To Group Inbox";

/** Mail about new cases goes either to the secretary or to a group inbox. */
export function SecretarialNotifications({ user, onSave }: SettingsProps): ReactElement {
  const groupInbox = user.get("receiveGroupInboxEmail");
  /** What is being typed; otherwise the field shows what the server has stored. */
  const [typed, setTyped] = useState<string | null>(null);
  // Hands `saveAtOnce` to React as the cleanup, so an address still waiting for its pause is saved
  // when the rows are taken away.
  useEffect(() => saveAtOnce, []);
  // A stored address wins: own mail shows as off beside it, whatever its own flag says.
  const receivesEmail = !groupInbox && Boolean(user.get("receiveEmailSecretarialCaseNotifications"));

  // Drops the typed text, so that the field follows the stored address again. The checkbox of the
  // group inbox passes no changes: it empties the address and leaves the flag for own mail out of
  // the request.
  function leaveGroupInbox(changes = {}): void {
    setTyped(null);
    saveEmail((isClosing) => onSave({ receiveGroupInboxEmail: "", ...changes }, isClosing));
  }

  function changeAddress({ target: { value } }: ChangeEvent<HTMLInputElement>): void {
    setTyped(value);
    // Text that fails the check is saved as an empty address if the typing pauses there, while the
    // field goes on showing it as typed.
    const receiveGroupInboxEmail = validCheckboxEmail(value) ? value : "";
    const changes = { receiveGroupInboxEmail, receiveEmailSecretarialCaseNotifications: false };
    debouncedSaveEmail((isClosing) => onSave(changes, isClosing));
  }

  return (
    <>
      <DataRow label="New Secretarial Case Notifications">
        <div className={classes.line}>
          <Option
            type="checkbox"
            text="E-mail"
            checked={receivesEmail}
            onChange={({ target }) => leaveGroupInbox({ receiveEmailSecretarialCaseNotifications: target.checked })}
          />
          {receivesEmail && <DefaultDiv />}
        </div>
        <Option
          type="checkbox"
          text="SMS"
          checked={user.get("receiveSmsSecretarialCaseNotifications") ?? false}
          onChange={({ target }) => onSave({ receiveSmsSecretarialCaseNotifications: target.checked })}
        />
      </DataRow>
      <DataRow label={GROUP_INBOX}>
        <div className={classes.line}>
          {groupInbox && <input type="checkbox" aria-label={GROUP_INBOX} checked onChange={() => leaveGroupInbox()} />}
          <input
            type="text"
            inputMode="email"
            aria-label={GROUP_INBOX}
            className={classes.address}
            value={typed ?? groupInbox ?? ""}
            onChange={changeAddress}
          />
          {groupInbox && <DefaultDiv />}
        </div>
      </DataRow>
    </>
  );
}

/** Marks where the mail goes. */
function DefaultDiv(): ReactElement {
  return <span className={classes.default}>Default</span>;
}
