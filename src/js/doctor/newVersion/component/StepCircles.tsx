import { Fragment, type ReactElement } from "react";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./livecall.module.css";

export type StepIndicatorProps = {
  step: number;
  /** Lets the steps already passed be gone back to. */
  onSwitchStep?: (step: number) => void;
};

type StepCirclesProps = StepIndicatorProps & {
  count: number;
  /** Whether the case has come to the last circle, which stands for every way of contact. */
  isAtLast: boolean;
  separator?: boolean;
};

/** How far the case has come. */
export function StepCircles({ count, isAtLast, step, onSwitchStep, separator }: StepCirclesProps): ReactElement {
  const numbers = Array.from({ length: count }, (_, index) => index + 1);
  return (
    <ol className={classes.stepIndicator} aria-label="Steps">
      {numbers.map((number) => {
        const isLast = number === count;
        const isActive = isLast ? isAtLast : step === number;
        const isPassed = !isLast && step > number;
        return (
          <Fragment key={number}>
            {separator && number > 1 && <li className={classes.separator} aria-hidden="true" />}
            <li
              className={classNames(classes.indicator, isActive && classes.active, isPassed && classes.stepClickable)}
              aria-current={isActive ? "step" : undefined}
            >
              {onSwitchStep && isPassed ? (
                <button type="button" onClick={() => onSwitchStep(number)}>
                  {number}
                </button>
              ) : (
                number
              )}
            </li>
          </Fragment>
        );
      })}
    </ol>
  );
}
