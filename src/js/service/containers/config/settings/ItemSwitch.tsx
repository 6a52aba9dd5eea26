/*
 * Draws a small switch with a tooltip and optional words beside it. It keeps no state: `checked`
 * comes from the parent, and a press reports the new value through `onChange`.
 */
import { Switch } from "antd";
import { type ReactElement, type ReactNode, useId } from "react";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import classes from "./ItemSwitch.module.css";

export type ItemSwitchProps = {
  /**
   * Both the tooltip and the name that is read out for the switch.
   */
  title: string;
  icon: ReactNode;
  disabled?: boolean;
  /** In words, where there is room for them. */
  children?: ReactNode;
};

/** A small switch for one item of a list. */
export function ItemSwitch({
  title,
  icon,
  disabled,
  children,
  checked,
  onChange,
}: ItemSwitchProps & { checked: boolean; onChange: (on: boolean) => void }): ReactElement {
  // Ties the label to its switch, so a click on the words toggles it too.
  const id = useId();
  return (
    <CustomTooltip title={title}>
      <label htmlFor={id} className={classes.label}>
        <Switch
          id={id}
          size="small"
          aria-label={title}
          checked={checked}
          disabled={disabled}
          checkedChildren={icon}
          unCheckedChildren={icon}
          onChange={onChange}
        />
        {children}
      </label>
    </CustomTooltip>
  );
}
