/*
 * Warns about an outcome that goes to eRS and names the service it is linked to. Any other
 * outcome, or none yet, shows nothing.
 */
import type { ReactElement } from "react";
import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import classes from "./ErsOutcomeNotice.module.css";

/** What the specialist has to know before an outcome goes to the e-Referral Service. */
export function ErsOutcomeNotice({ outcome }: { outcome?: ReportOutcome | null }): ReactElement | null {
  if (!outcome?.isErs) return null;
  // The link may be null or absent. The empty object keeps the destructuring from throwing then.
  const { serviceId, serviceLabel } = outcome.ersServiceLink ?? {};
  // As an alert, it is read out by screen readers when it appears.
  return (
    <div role="alert" className={classes.notice}>
      <i className="fa fa-exclamation-triangle" aria-hidden="true" />
      <span>
        This outcome is linked to the service{"\u00a0"}
        <i>
          {serviceId} - {serviceLabel}
        </i>{" "}
        in eRS. A new URBN will be generated and sent to the referring clinician once this case is released by the
        booking team. Your advice reaches them only then, too: call them about anything that can't wait. Please ensure
        the correct outcome is selected. Once sent to eRS, the outcome report cannot be changed.
      </span>
    </div>
  );
}
