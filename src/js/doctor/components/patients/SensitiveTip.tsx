/*
 * Draws a fixed notice that a record is flagged as sensitive and which details are withheld for
 * that reason. It takes no props and decides nothing itself, so whoever draws it must have checked
 * the flag.
 */
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { RESTRICTED_RECORD_ADDRESS } from "../../../common/utils/server/settings";
import classes from "./SensitiveTip.module.css";

/** Why nothing is shown that tells where the patient lives. */
export function SensitiveTip(): ReactElement {
  // The icon is hidden from screen readers, as the text says everything. The explicit space before
  // the link is needed because JSX drops line breaks.
  return (
    <div className={classes.tip}>
      <i className={`fa fa-exclamation-circle ${classes.badge}`} aria-hidden="true" />
      <div>
        This record has been flagged as Sensitive due to safeguarding, meaning that no location data can be displayed.
        This includes:
        <ul>
          <li>Patient addresses</li>
          <li>Telecoms data (e.g.mobile phone number)</li>
          <li>Related persons</li>
          <li>Registered GP practice/pharmacy data</li>
        </ul>
        You can read more about safeguarding{" "}
        <span className={classes.end}>
          <TextLink onClick={() => openBrowser(RESTRICTED_RECORD_ADDRESS, "_system")}>here</TextLink>.
        </span>
      </div>
    </div>
  );
}
