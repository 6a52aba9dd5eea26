/*
 * Tells the user that the service or its cases could not be loaded, as an alert, and leaves the
 * new attempt to the caller through `onRetry`.
 */
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/TextLink";
import classes from "./IntermediateServiceDashboard.module.css";

type LoadFailureProps = { what: "service" | "cases"; onRetry: () => void };

/** Stands in place of what could not be fetched. */
export function LoadFailure({ what, onRetry }: LoadFailureProps): ReactElement {
  return (
    <p className={classes.failure} role="alert">
      The {what} could not be loaded. <TextLink onClick={onRetry}>Try again</TextLink>
    </p>
  );
}
