/*
 * Shows the name of a day or month between two buttons that lead to its neighbours. It keeps no
 * date itself: the parent works out the new one and passes its name as `children`, which is
 * announced politely to screen readers.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import classes from "./Stepper.module.css";

type StepperProps = {
  unit: "day" | "month";
  /** The shown one's name. */
  children: ReactNode;
  /**
   * Gets -1 for the earlier neighbour and 1 for the later one.
   */
  onStep: (by: 1 | -1) => void;
};

/** From one day or month to its neighbours. */
export function Stepper({ unit, children, onStep }: StepperProps): ReactElement {
  const button = (by: 1 | -1, label: string, side: "left" | "right"): ReactElement => (
    <Button
      type="text"
      title={label}
      aria-label={label}
      icon={<i className={`fa fa-chevron-${side}`} aria-hidden="true" />}
      onClick={() => onStep(by)}
    />
  );
  return (
    <div className={classes.stepper}>
      {button(-1, `Previous ${unit}`, "left")}
      <h3 className={classes.shown} aria-live="polite">
        {children}
      </h3>
      {button(1, `Next ${unit}`, "right")}
    </div>
  );
}
