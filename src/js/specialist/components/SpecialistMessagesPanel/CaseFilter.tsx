/*
 * Offers two buttons for whose cases are listed and a checkbox for training cases. It keeps no
 * state: what is pressed follows from `filter`, and a click only reports the wish through
 * `onChange`.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import type { CaseFilter as CaseFilterFields } from "../../../common/reducers/messageList";
import classes from "./CaseFilter.module.css";

type CaseFilterProps = {
  filter: MapOf<CaseFilterFields>;
  /**
   * A change carries just the field that was clicked, so the receiver has to merge it into the
   * filter and not replace it.
   */
  onChange: (change: Pick<CaseFilterFields, "global" | "training">) => void;
};

/** Whose answered cases are listed, and whether those for training are among them. */
export function CaseFilter({ filter, onChange }: CaseFilterProps): ReactElement {
  // A field that is not set counts as false, so an empty filter shows "My cases" as pressed.
  const isGlobal = Boolean(filter.get("global"));
  const hasTraining = Boolean(filter.get("training"));
  const owner = (label: string, global: boolean): ReactElement => (
    <Button
      size="small"
      danger={global === isGlobal}
      aria-pressed={global === isGlobal}
      onClick={() => onChange({ global })}
    >
      {label}
    </Button>
  );
  return (
    <div className={classes.filter}>
      {owner("My cases", false)}
      {owner("All service cases", true)}
      <Button
        size="small"
        type="link"
        role="checkbox"
        aria-checked={hasTraining}
        icon={<i className={`fa fa-${hasTraining ? "check-square-o" : "square-o"}`} aria-hidden="true" />}
        onClick={() => onChange({ training: !hasTraining })}
      >
        Includes training cases
      </Button>
    </div>
  );
}
