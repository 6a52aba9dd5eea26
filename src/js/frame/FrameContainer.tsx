/*
 * Shows a signed-in user a notice in place of an application: either the role has no screens here,
 * or there is no organisation yet. Both the texts and the buttons are derived from the user in the
 * store. When that user changes from waiting to having a role, an effect reloads the page at the
 * root address, provided that the page may be left.
 */
import { Button } from "antd";
import { type ReactElement, useEffect, useRef } from "react";
import { isFreeToGo } from "../common/actions/leavePage";
import { UserActions } from "../common/actions/UserActions";
import { ModernHeaderBanner } from "../common/components/frame/ModernHeaderBanner";
import { PageFrame } from "../common/components/frame/PageFrame";
import type { StoreProps } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { reloadPage } from "../common/utils/pages/openPage";
import { canSwitchRole } from "../common/utils/session/canSwitchRole";
import type { Dispatch } from "../common/utils/store/buildActions";
import classes from "./FrameContainer.module.css";

const { Logout, PromptForOrganisation } = UserActions.Actions;

/** Who is signed in, and the ways out. */
export function FrameContainer({ store, dispatch }: StoreProps<CommonState>): ReactElement {
  const user = store.get("user");
  const organisations = ["managingPractices", "managingServices", "managingCcgs"] as const;
  const hasRole = canSwitchRole(user) || organisations.some((list) => !user.get(list)?.isEmpty());
  const isWaiting = Boolean(user.get("id")) && !hasRole;
  // Remembers an earlier wait without causing another render. Only a page that has waited reloads;
  // if having a role were enough, a page opened with one would reload at once, and again whenever
  // the reload led back here.
  const hasWaited = useRef(false);
  useEffect(() => {
    if (isWaiting) hasWaited.current = true;
    else if (hasWaited.current && window.location.pathname === "/") goOn(dispatch);
  }, [isWaiting, dispatch]);
  const signOut = (): void => {
    dispatch(Logout());
  };

  return (
    <PageFrame
      store={store}
      dispatch={dispatch}
      header={<ModernHeaderBanner simpleMode user={user} dispatch={dispatch} onLogout={signOut} />}
    >
      {user.get("id") && (
        <div className={classes.notice}>
          <h1>
            {hasRole
              ? "The screens for this role are not available yet."
              : "You do not belong to any organisation yet. Please ask your practice or service manager to invite you."}
          </h1>
          {canSwitchRole(user) && (
            <Button type="primary" onClick={() => dispatch(PromptForOrganisation({ cancellable: true }))}>
              Switch role
            </Button>
          )}
          <Button onClick={signOut}>Sign out</Button>
        </div>
      )}
    </PageFrame>
  );
}

/** Once somebody is let in, the address leads to their own page. */
async function goOn(dispatch: Dispatch): Promise<void> {
  // The answer is awaited first, so a page that isn't free to go stays as it is.
  if (await isFreeToGo({ dispatch })) reloadPage();
}
