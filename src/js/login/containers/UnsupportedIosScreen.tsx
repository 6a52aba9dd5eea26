import type { ReactElement } from "react";
import { SUPPORT_EMAIL } from "../../common/utils/server/settings";
import { SignInFrame } from "../components/SignInFrame";
import { SignInPanel } from "../components/SignInPanel";

/** All that the phone application shows on a system that its web view does not work on. */
export function UnsupportedIosScreen(): ReactElement {
  return (
    <SignInFrame>
      <SignInPanel label="Unsupported version of iOS">
        <p>
          Our system have detected that you are using an unspported version of iOS. Please upgrade to iOS 16 or above.
          Please contact <a href={`mailto:${SUPPORT_EMAIL}`}>{SUPPORT_EMAIL}</a> .
        </p>
      </SignInPanel>
    </SignInFrame>
  );
}
