/*
 * Shows a fixed notice about signing in with NHS CIS2; its link to the help article opens in a new
 * tab, so that the sign-in page and what was typed there stay.
 */
import type { ReactElement } from "react";
import { CARE_IDENTITY_HELP_ADDRESS } from "../../common/utils/server/settings";
import classes from "./CareIdentityNotice.module.css";

export function CareIdentityNotice(): ReactElement {
  return (
    <aside className={classes.notice}>
      <i className="fa fa-info-circle" aria-hidden="true" />
      <span>
        You can now log in to Vornalix more easily and securely with NHS Care Identity Service 2 (NHS CIS2). Please see
        our{" "}
        <a href={CARE_IDENTITY_HELP_ADDRESS} target="_blank" rel="noreferrer">
          Setting up your CIS2 Smartcard login
        </a>{" "}
        article to enable this on your account.
      </span>
    </aside>
  );
}
