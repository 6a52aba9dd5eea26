import type { ReactElement } from "react";
import classes from "./LoadFailure.module.css";
import { TextLink } from "./TextLink";

type LoadFailureProps = { what: "service" | "cases" | "rota"; onRetry: () => void };

/** Stands in place of what could not be fetched. */
export function LoadFailure({ what, onRetry }: LoadFailureProps): ReactElement {
  return (
    <p className={classes.failure} role="alert">
      The {what} could not be loaded. <TextLink onClick={onRetry}>Try again</TextLink>
    </p>
  );
}
