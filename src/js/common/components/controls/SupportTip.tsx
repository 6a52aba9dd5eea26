import type { ReactElement } from "react";
import { SUPPORT_EMAIL } from "../../utils/server/settings";
import { InfoTip } from "./InfoTip";

/** Beside a title: whom to turn to when a telephone number does not work. */
export function SupportTip(): ReactElement {
  return (
    <InfoTip
      about="this number"
      placement="bottomLeft"
      // It would open with the dialog, whose first control it is.
      trigger={["hover", "click"]}
      styles={{ root: { minWidth: "min(380px, 90vw)" } }}
    >
      If this number doesn't work, please contact Vornalix support. You can email us at{" "}
      <a href={`mailto:${SUPPORT_EMAIL}`}>{SUPPORT_EMAIL}</a> or use the chat button in the bottom right of the screen.
    </InfoTip>
  );
}
