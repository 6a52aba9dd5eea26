/*
 * Shows the referrer's details with the company as the whole workplace, and counts any booking on
 * the call as being booked.
 */
import type { ReactElement } from "react";
import { ReferrerDetails, type ReferrerPanelProps } from "./ReferrerDetails";

/** Whom the specialist talks to. */
export function LiveReferrerPanel(props: ReferrerPanelProps): ReactElement {
  const { doctor, booking } = props.call;
  return <ReferrerDetails {...props} workplace={{ company: doctor?.company }} isBooked={Boolean(booking)} />;
}
