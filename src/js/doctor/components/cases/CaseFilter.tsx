/*
 * Offers a link-like button whose menu switches training items in or out of a list. It keeps no
 * state: the button's words and the marked choice change only when the owner passes a new
 * `training`.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import classes from "./CaseFilter.module.css";

type CaseFilterProps = {
  training: boolean;
  /** What the list holds. */
  items?: "cases" | "patients";
  onChange: (training: boolean) => void;
};

/** Whether a list includes what is there for training. */
export function CaseFilter({ training, items = "cases", onChange }: CaseFilterProps): ReactElement {
  // The keys must match those given to `selected` below.
  const choices = [
    { key: "include", label: `Include training ${items}`, onClick: () => onChange(true) },
    { key: "exclude", label: `Exclude training ${items}`, onClick: () => onChange(false) },
  ];
  return (
    <MenuButton items={choices} selected={training ? "include" : "exclude"} placement="bottomRight">
      <Button id="case-filter" type="link" className={classes.filter}>
        {`All ${items}${training ? " (including training)" : ""}`}
        <i className="fa fa-caret-down" aria-hidden="true" />
      </Button>
    </MenuButton>
  );
}
