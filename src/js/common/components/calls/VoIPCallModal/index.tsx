/*
 * Shows the dialer only while the call state says opened, and imports its code separately.
 */
import type { ReactElement } from "react";
import { later } from "../../../utils/pages/later";
import type { DialerProps } from "./Dialer";

const Dialer = later(async () => (await import("./Dialer")).Dialer);

export function VoIPCallModal(props: DialerProps): ReactElement | null {
  return props.voip.get("opened") ? <Dialer {...props} /> : null;
}
