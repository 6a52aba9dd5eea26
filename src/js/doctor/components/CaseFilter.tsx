/*
 * A dropdown with two choices, to include or exclude training entries. The parent owns the value:
 * a choice is only reported through onChange, and the button's text and the marked entry follow
 * when the new value comes back as a prop.
 */
import { Button, Dropdown } from "antd";
import type { ReactElement } from "react";
import { useMenuFocus } from "../../common/utils/useMenuFocus";
import classes from "./CaseFilter.module.css";

type CaseFilterProps = {
  training: boolean;
  /** What the list holds. */
  items?: "cases" | "patients";
  onChange: (training: boolean) => void;
};

/** Whether a list includes what is there for training. */
export function CaseFilter({ training, items = "cases", onChange }: CaseFilterProps): ReactElement {
  const menuFocus = useMenuFocus();
  const choices = [
    { key: "include", label: `Include training ${items}`, onClick: () => onChange(true) },
    { key: "exclude", label: `Exclude training ${items}`, onClick: () => onChange(false) },
  ];
  // The same word runs through the button and both choices: with "patients" and training on, the
  // button reads "All patients (including training)".
  return (
    <Dropdown
      trigger={["click"]}
      placement="bottomRight"
      autoFocus
      transitionName=""
      onOpenChange={menuFocus.onOpenChange}
      menu={{ items: choices, selectedKeys: [training ? "include" : "exclude"], onClick: menuFocus.onClick }}
    >
      <Button ref={menuFocus.button} id="case-filter" type="link" className={classes.filter}>
        {`All ${items}${training ? " (including training)" : ""}`}
        <i className="fa fa-caret-down" aria-hidden="true" />
      </Button>
    </Dropdown>
  );
}
