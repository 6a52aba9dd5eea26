/*
 * Edits the list of addresses that get a copy of the report, each with a tick that says whether it
 * is chosen. The list and the half-typed address belong to the parent: changes go up as a whole
 * new object, and adding is left to onAdd. The address field belongs to the report's form through
 * formId, so its validity can hold up the sending of the report.
 */
import { Button, Checkbox } from "antd";
import { type KeyboardEvent, type ReactElement, useEffect, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { UIActions } from "../../../common/actions/UIActions";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { NO_OFFERS } from "../../../common/components/controls/noOffers";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { firstClick } from "../../../common/utils/screen/firstClick";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { centred } from "../../../common/utils/texts/markup";
import { validEmail } from "../../../common/utils/validate";
import classes from "./EmailCopies.module.css";
import type { ReportCopies } from "./useReportCopies";

type EmailCopiesProps = {
  copies: ReportCopies;
  /** It can't be taken off the list. */
  ownAddress: string;
  /**
   * Gets the complete new list, not the change.
   */
  onChange: (copies: ReportCopies) => void;
  /** An address that is still to be added. */
  typed: string;
  onType: (text: string) => void;
  onAdd: () => void;
  /** The report's form, which is not sent with half an address. */
  formId?: string;
  dispatch: Dispatch;
};

const NOT_VALID = "Please enter a valid e-mail address.";

/** Who else gets the report, by e-mail. */
export function EmailCopies(props: EmailCopiesProps): ReactElement {
  const { copies, ownAddress, onChange, typed, onType, onAdd, formId, dispatch } = props;
  const field = useRef<HTMLInputElement>(null);
  // A count and not a flag, so that startOver gets a new value at each refusal, also when the user
  // has folded the panel again since the last one.
  const [refusals, setRefusals] = useState(0);
  // Counts ticked addresses only: with one ticked and one unticked the header says (1), and with
  // none ticked it has no number.
  const count = Object.values(copies).filter(Boolean).length;
  const isValid = validEmail(typed.trim());
  // A message set here makes the browser refuse to submit the form and fire the invalid event. An
  // empty field, or one with nothing but spaces, gets no message, so it doesn't hold up a report
  // without further copies.
  useEffect(() => field.current?.setCustomValidity(typed.trim() && !isValid ? NOT_VALID : ""), [typed, isValid]);

  function add(): void {
    if (isValid) onAdd();
    else dispatch(UIActions.Actions.ShowAlert(centred(NOT_VALID)));
  }
  // Enter in a field would otherwise submit the form it belongs to, and send the report instead of
  // adding the address.
  function addOnEnter(event: KeyboardEvent): void {
    if (event.key !== "Enter") return;
    event.preventDefault();
    add();
  }
  // Leaves the address out of a copy; the object in the props stays as it is.
  function remove(address: string): void {
    const { [address]: _, ...others } = copies;
    onChange(others);
  }
  // The browser tells what is wrong beside the field, which it can't do in a folded panel.
  const unfold = (): void => flushSync(() => setRefusals(refusals + 1));
  // On a refusal flushSync has the panel rendered open before the browser goes on to show its
  // message, which needs a visible field.
  return (
    <CollapsiblePanel
      header={`Copy report to these e-mail accounts${count > 0 ? ` (${count})` : ""}:`}
      collapsible
      defaultExpanded={refusals > 0}
      startOver={refusals}
    >
      <div className={classes.adding}>
        <input
          ref={field}
          type="email"
          autoComplete={NO_OFFERS}
          form={formId}
          aria-label="E-mail address"
          placeholder="Send a copy of the report to an NHSmail account"
          value={typed}
          onChange={(event) => onType(event.target.value)}
          onInvalid={unfold}
          onKeyDown={addOnEnter}
        />
        <Button aria-label="Add e-mail address" icon={<MaterialIcon name="add" />} onClick={add} />
      </div>
      <ul className={classes.addresses}>
        {Object.entries(copies).map(([address, isChosen]) => (
          <li key={address}>
            <Checkbox checked={isChosen} onChange={({ target }) => onChange({ ...copies, [address]: target.checked })}>
              {address}
            </Checkbox>
            {address !== ownAddress && (
              <Button
                type="text"
                size="small"
                className={classes.remove}
                aria-label={`Remove ${address}`}
                icon={<MaterialIcon name="delete" />}
                onClick={firstClick(() => remove(address))}
              />
            )}
          </li>
        ))}
      </ul>
    </CollapsiblePanel>
  );
}
