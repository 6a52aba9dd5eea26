import type { ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import { TextLink } from "../controls/TextLink";
import classes from "./Loaded.module.css";

type LoadFailureProps = {
  /** Such as "cases". */
  what: string;
  /** The screen takes no keys until then: whoever has scrolled sees why. */
  staysInSight?: boolean;
  onRetry: () => void;
};

/** Stands in place of what could not be fetched. */
export function LoadFailure({ what, staysInSight, onRetry }: LoadFailureProps): ReactElement {
  return (
    <p className={classNames(classes.failure, staysInSight && classes.inSight)} role="alert">
      The {what} could not be loaded. <TextLink onClick={onRetry}>Try again</TextLink>
    </p>
  );
}
