/*
 * Turns the confirmation fields of the settings into a status and, where a time is known, a line
 * beneath it.
 */
import type { ReactElement } from "react";
import type { TieSettings } from "../../../common/records/administration/HospitalTieMessageConfig";
import type { Persistent } from "../../../common/utils/store/persistent";
import classes from "./TiEIntegrationComponent.module.css";

/** Whether somebody at the hospital has said that the address is theirs. */
export function ConfirmationStatus({ config }: { config: Persistent<TieSettings> }): ReactElement {
  // Three cases are told apart: true is confirmed, false is awaiting, and a missing value is
  // unconfirmed. A plain truth test would merge the last two.
  const confirmed = config.get("confirmed");
  // Either time may be missing, and its line is then left out.
  const [asked, answered] = [config.get("confirmEmailSendTime"), config.get("confirmTime")];
  return (
    <div>
      Email confirmation status{" "}
      {confirmed ? (
        <b className={classes.confirmed}>Confirmed</b>
      ) : (
        <b className={classes.unconfirmed}>{confirmed === false ? "Awaiting confirmation" : "Unconfirmed"}</b>
      )}
      {confirmed === false && asked && <div>Confirmation email sent on {asked}</div>}
      {confirmed && answered && <div>Email confirmation time {answered}</div>}
    </div>
  );
}
