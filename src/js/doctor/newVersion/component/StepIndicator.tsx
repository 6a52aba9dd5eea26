import type { ReactElement } from "react";
import { StepCircles, type StepIndicatorProps } from "./StepCircles";

/** Patient, service, way of contact, and the contact itself. */
export function StepIndicator(props: StepIndicatorProps & { separator?: boolean }): ReactElement {
  return <StepCircles {...props} count={4} isAtLast={props.step >= 4} />;
}
