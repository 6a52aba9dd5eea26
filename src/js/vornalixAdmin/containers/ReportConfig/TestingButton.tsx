/*
 * Shows one button whose look is the state of a connection test: untried, running, passed or
 * failed. A click sends the given settings and the answer picks the next look; a finished test can
 * be run again.
 */
import { Button, type ButtonProps } from "antd";
import { type ReactElement, useState } from "react";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { DeliveryTest } from "../../actions/VornalixAdminActions/reportConfigs";

const { ConnectionTest } = VornalixAdminActions.Actions;

const LOOKS = {
  untried: { children: "Connection Test" },
  testing: { children: "Connecting ...", loading: true },
  passed: { children: "Connection successful", type: "primary" },
  failed: { children: "Connection failure", type: "primary", danger: true },
} as const satisfies Record<string, ButtonProps>;

/** Tries a delivery, and says what came of it. */
export function TestingButton({ delivery, dispatch }: { delivery: DeliveryTest; dispatch: Dispatch }): ReactElement {
  const [state, setState] = useState<keyof typeof LOOKS>("untried");
  async function test(): Promise<void> {
    // Set before the request goes out, as a loading button takes no further clicks.
    setState("testing");
    const { success } = await dispatch(ConnectionTest(delivery));
    // Anything but a plain true counts as a failure. If the button has been replaced meanwhile,
    // this no longer shows anywhere.
    setState(success === true ? "passed" : "failed");
  }
  return (
    <div aria-live="polite">
      <Button {...LOOKS[state]} onClick={test} />
    </div>
  );
}
