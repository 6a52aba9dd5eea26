import type { ReactElement } from "react";
import { COMMUNITY_SERVICES_NUMBER } from "../../../../common/utils/server/settings";
import classes from "./VornalixCallStepFour.module.css";

/** These services have a line of their own, which asks for no PIN. */
export function CommunityServicesNotice(): ReactElement {
  return (
    <div className={classes.communityServices}>
      <h2>Please call the clinical access service on:</h2>
      <a className={classes.number} href={`tel:${COMMUNITY_SERVICES_NUMBER.replace(/\s/g, "")}`}>
        {COMMUNITY_SERVICES_NUMBER}
      </a>
      <p className={classes.hours}>8am to 8pm</p>
    </div>
  );
}
