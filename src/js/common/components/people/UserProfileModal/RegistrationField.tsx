/*
 * Draws a menu of regulators and a text box side by side under one label. Each of the two reports
 * only its own field through `onChange`, so picking a regulator leaves the typed number alone, and
 * the other way round.
 */
import { Button, Dropdown } from "antd";
import type { ReactElement } from "react";
import { useMenuFocus } from "../../../utils/screen/useMenuFocus";
import type { Holding } from "../../../utils/store/holding";
import { getRegulators } from "../../../utils/texts/regulators";
import { LabelledField } from "../../controls/LabelledField";
import { renderRegulatorOption } from "../JobTitleSelections/RegulatorSelections";
import classes from "./UserProfileModal.module.css";

type RegistrationFieldProps = {
  user: Holding<{ professionalIdType?: string | null; professionalId?: string | null }>;
  onChange: (fields: Record<string, string>) => void;
};

const LABEL = "Registration Number";

/** The number, and before it the register that it stands in. */
export function RegistrationField({ user, onChange }: RegistrationFieldProps): ReactElement {
  const menuFocus = useMenuFocus();
  // An option's value serves both as the key of its menu entry and as the `professionalIdType`
  // that a click reports.
  const regulators = getRegulators()
    .map(renderRegulatorOption)
    .map(({ value, label }) => ({ key: value, label, onClick: () => onChange({ professionalIdType: value }) }));
  // The label's id goes to the text box, not to the menu button, which has a title instead. The
  // box starts from the record and then keeps what is typed, as `defaultValue` counts only when it
  // first appears.
  return (
    <LabelledField label={LABEL}>
      {(id) => (
        <div className={classes.registration}>
          <Dropdown
            trigger={["click"]}
            autoFocus
            transitionName=""
            menu={{ items: regulators, onClick: menuFocus.onClick }}
          >
            <Button ref={menuFocus.button} title="Regulator">
              {user.get("professionalIdType") || "GMC"} <i className="fa fa-caret-down" aria-hidden="true" />
            </Button>
          </Dropdown>
          <input
            id={id}
            className={classes.text}
            placeholder={LABEL}
            defaultValue={user.get("professionalId") ?? ""}
            onChange={(event) => onChange({ professionalId: event.target.value })}
          />
        </div>
      )}
    </LabelledField>
  );
}
