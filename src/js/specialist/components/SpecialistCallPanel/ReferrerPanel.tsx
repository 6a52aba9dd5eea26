/*
 * Shows the referrer with the case's practice as workplace, or the referrer's own company where
 * the practice is empty.
 */
import type { ReactElement } from "react";
import { ReferrerDetails, type ReferrerPanelProps } from "./ReferrerDetails";

/** Whom the report goes to. */
export function ReferrerPanel(props: ReferrerPanelProps): ReactElement {
  const { doctor, practice, ccgName } = props.call;
  return <ReferrerDetails {...props} workplace={{ company: practice || doctor?.company, ccgName }} isBooked={false} />;
}
