/*
 * Lists the steps up to the start of a consultation and offers the start button once the invited
 * person is there. The ticks come from two dates of the consultation, so the list moves on when a
 * newer version of it arrives in the store.
 */
import { Button, Spin } from "antd";
import type { ReactElement } from "react";
import type { OpenVideoConsultation } from "../../../actions/UserActions/videoConsultations";
import { classNames } from "../../../utils/screen/styled";
import { capitalised } from "../../../utils/texts/capitalised";
import { MaterialIcon } from "../../controls/MaterialIcon";
import classes from "./WaitingChecklist.module.css";

type WaitingChecklistProps = { consultation: OpenVideoConsultation; onStart: () => void };

/** How far the invited person has come. */
export function WaitingChecklist({ consultation, onStart }: WaitingChecklistProps): ReactElement {
  const invited = consultation.get("proxy") ? "proxy" : "patient";
  const Invited = capitalised(invited);
  const hasOpenedLink = Boolean(consultation.get("dateOpenedLink"));
  const isThere = Boolean(consultation.get("dateInteracted"));
  // The first two are done from the outset, because the list appears only after the room was
  // joined and the invitation sent. The arrival date ticks the last two together: a proxy who has
  // merely opened the link has three ticks out of five.
  const steps: [text: string, isDone: boolean][] = [
    ["Sound and video checked", true],
    [`Invitation sent to ${invited}`, true],
    [`${Invited} has opened the private link`, hasOpenedLink],
    [`${Invited} has confirmed ${invited === "proxy" ? "patient " : ""}identity`, isThere],
    [`${Invited} is in the waiting room`, isThere],
  ];
  // Once the consultation is "Engaged" the button goes, so it cannot be started twice while the
  // list waits for the connection.
  return (
    <div className={classes.box}>
      <Spin size="large" />
      <ul className={classes.steps} aria-live="polite">
        {steps.map(([text, isDone]) => (
          <li key={text} className={classNames(isDone && classes.done)}>
            <MaterialIcon name={isDone ? "check_circle" : "radio_button_unchecked"} />
            {text}
            <span className="visually-hidden">{isDone ? ": done" : ": not yet"}</span>
          </li>
        ))}
      </ul>
      {isThere && consultation.get("status") !== "Engaged" && (
        <Button type="primary" size="large" block onClick={onStart}>
          Start Consultation
        </Button>
      )}
    </div>
  );
}
