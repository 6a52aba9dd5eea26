import { Button, Checkbox } from "antd";
import { type KeyboardEvent, type ReactElement, useState } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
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
  onChange: (copies: ReportCopies) => void;
  dispatch: Dispatch;
};

/** Who else gets the report, by e-mail. */
export function EmailCopies({ copies, ownAddress, onChange, dispatch }: EmailCopiesProps): ReactElement {
  const [typed, setTyped] = useState("");
  const count = Object.values(copies).filter(Boolean).length;

  function add(): void {
    const address = typed.trim();
    if (validEmail(address)) {
      setTyped("");
      onChange({ ...copies, [address]: true });
    } else {
      dispatch(UIActions.Actions.ShowAlert(centred("Please enter a valid e-mail address.")));
    }
  }
  function addOnEnter(event: KeyboardEvent): void {
    if (event.key !== "Enter") return;
    event.preventDefault();
    add();
  }
  function remove(address: string): void {
    const { [address]: _, ...others } = copies;
    onChange(others);
  }
  return (
    <CollapsiblePanel header={`Copy report to these e-mail accounts${count > 0 ? ` (${count})` : ""}:`} collapsible>
      <div className={classes.adding}>
        <input
          type="email"
          aria-label="E-mail address"
          placeholder="Send a copy of the report to an NHSmail account"
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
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
