/*
 * Edits the list of addresses that is stored on the outcome as one comma-separated text. The text
 * is split when the dialog opens, edited as an array in local state, and joined again on
 * finishing. An address that is typed but not yet added counts as part of the list: it is unsaved
 * work on cancelling, and is checked and added on finishing.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { TextBox } from "../../../../common/components/controls/TextBox";
import { FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import { useUnsavedWork } from "../../../../common/utils/typing/useUnsavedWork";
import { validEmail } from "../../../../common/utils/validate";
import { ServiceActions } from "../../../actions/ServiceActions";
import { ItemAction } from "../settings/ItemAction";
import type { NodeProps } from "../settings/NodeProps";
import { SettingDialog } from "../settings/SettingDialog";
import classes from "./dialogs.module.css";
import { type Outcome, useOutcomeChange } from "./SpecialistOutcomeSettings/useOutcomeChange";

const { CancelEditOutcomeReportMail } = ServiceActions.Actions;

type OutcomeReportMailSettingModalProps = Pick<NodeProps, "dispatch" | "selected"> & { item: Outcome };

/** Who receives the reports of cases that are closed with the outcome. */
export function OutcomeReportMailSettingModal(props: OutcomeReportMailSettingModalProps): ReactElement {
  const { dispatch, item } = props;
  const changeOutcome = useOutcomeChange(props);
  const former = [...new Set((item.get("mailbox") ?? "").split(",").filter((address) => address.trim()))];
  const [mails, setMails] = useState(former);
  const [newMail, setNewMail] = useState("");
  // An address stays in the field once it has been added.
  const [isAdded, setAdded] = useState(false);
  // Without `isAdded`, finishing right after an address was added would try to add it again and be
  // told that it exists.
  const isTyped = newMail.trim() !== "" && !isAdded;
  const close = (): void => void dispatch(CancelEditOutcomeReportMail());
  // Compares the joined texts, so removing an address and adding it again counts as a change if
  // its place in the list is different.
  const isChanged = isTyped || mails.join() !== former.join();
  const cancel = useUnsavedWork(close, isChanged && { name: `outcome ${item.get("id")}` });

  // Returns the list with the typed address at its end, or null after an alert if it is a
  // duplicate or not valid. It leaves the state alone, so `add` and `finish` can each use the
  // result in their own way.
  function withTyped(): string[] | null {
    const address = newMail.trim();
    const fault = mails.includes(address) ? "is existed." : !validEmail(address) && "is not a valid NHS mailbox.";
    if (fault) dispatch(UIActions.Actions.ShowAlert(`The e-mail address ${address} ${fault}`));
    return fault ? null : [...mails, address];
  }
  function add(event: FormEvent): void {
    event.preventDefault();
    const added = withTyped();
    if (!added) return;
    setMails(added);
    setAdded(true);
  }
  function finish(): void {
    // Uses the returned list because state set here would not be readable before the next render.
    const complete = isTyped ? withTyped() : mails;
    // A null list keeps the dialog open so the address can be corrected. An empty list is truthy
    // and is stored, which is how the last address is removed.
    if (complete && changeOutcome(item, { mailbox: complete.join().trim() })) close();
  }
  return (
    <SettingDialog title="E-mail address to receive report of this outcome." onDone={finish} onCancel={cancel}>
      {mails.length > 0 && (
        <ul className={classes.addresses}>
          {mails.map((address) => (
            <li key={address}>
              {address}
              <ItemAction
                title={`Remove ${address}`}
                icon="fa-trash-o"
                onClick={() => setMails(mails.filter((one) => one !== address))}
              />
            </li>
          ))}
        </ul>
      )}
      <form noValidate className={classes.add} onSubmit={add}>
        <TextBox
          required
          type="email"
          aria-label="E-mail address"
          {...FOCUS_FIRST}
          value={newMail}
          onChange={({ target }) => {
            setNewMail(target.value);
            // Any edit makes the text a new address, which has to be added again.
            setAdded(false);
          }}
        />
        <Button htmlType="submit">Add E-mail</Button>
      </form>
    </SettingDialog>
  );
}
