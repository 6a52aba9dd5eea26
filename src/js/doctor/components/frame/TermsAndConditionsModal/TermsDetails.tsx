/*
 * Joins the terms to their accept button through two flags that the terms raise by callback. The
 * button appears once a text has arrived, is enabled once its end was in sight, and then
 * dispatches the acceptance.
 */
import { type ReactElement, useState } from "react";
import { UserActions } from "../../../../common/actions/UserActions";
import { PrimaryButton } from "../../../../common/components/controls/PrimaryButton";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { Terms } from "./Terms";
import classes from "./TermsAndConditionsModal.module.css";

const { AcceptTermsAndConditions } = UserActions.Actions;

/** The terms, and the button that waits until they were read to the end. */
export function TermsDetails({ dispatch }: { dispatch: Dispatch }): ReactElement {
  const [arrived, setArrived] = useState(false);
  // Never goes back to false, so repeated reports of the end change nothing and the user may
  // scroll up again before accepting.
  const [read, setRead] = useState(false);
  return (
    <>
      <h3>Please review the updated terms carefully before proceeding</h3>
      <Terms onShowAcceptButton={() => setArrived(true)} onScrollBottom={() => setRead(true)} />
      <div className={classes.footer}>
        {arrived && (
          <PrimaryButton block confirmation disabled={!read} onClick={() => dispatch(AcceptTermsAndConditions())}>
            I accept the terms and conditions
          </PrimaryButton>
        )}
      </div>
    </>
  );
}
