import type { ReactElement } from "react";
import { StepCircles, type StepIndicatorProps } from "./StepCircles";

/** For a case that goes from the service straight to the written request. */
export function StepIndicatorForMail(props: StepIndicatorProps): ReactElement {
  return <StepCircles {...props} count={3} isAtLast={props.step === 5} />;
}
