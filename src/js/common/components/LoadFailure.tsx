import type { ReactElement } from "react";
import classes from "./Loaded.module.css";
import { TextLink } from "./TextLink";

type LoadFailureProps = {
  /** Such as "cases". */
  what: string;
  onRetry: () => void;
};

/** Stands in place of what could not be fetched. */
export function LoadFailure({ what, onRetry }: LoadFailureProps): ReactElement {
  return (
    <p className={classes.failure} role="alert">
      The {what} could not be loaded. <TextLink onClick={onRetry}>Try again</TextLink>
    </p>
  );
}
