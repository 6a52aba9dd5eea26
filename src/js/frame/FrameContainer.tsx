import { Button } from "antd";
import type { ReactElement } from "react";
import { UserActions } from "../common/actions/UserActions";
import { BusyOverlay } from "../common/components/BusyOverlay";
import { ChangeMobilePhoneModal } from "../common/components/ChangeMobilePhoneModal";
import { Dialogs } from "../common/components/Dialogs";
import { InactivityMonitoringGrid } from "../common/components/InactivityMonitoringGrid";
import { ModernHeaderBanner } from "../common/components/ModernHeaderBanner";
import { OrganisationSwitcher } from "../common/components/OrganisationSwitcher";
import type { StoreProps } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { canSwitchRole } from "../common/utils/canSwitchRole";
import classes from "./FrameContainer.module.css";

const { Logout, PromptForOrganisation } = UserActions.Actions;

/** Who is signed in, and the ways out. */
export function FrameContainer(props: StoreProps<CommonState>): ReactElement {
  const { store, dispatch } = props;
  const user = store.get("user");
  const organisations = ["managingPractices", "managingServices", "managingCcgs"] as const;
  const hasRole = canSwitchRole(user) || organisations.some((list) => !user.get(list)?.isEmpty());
  const signOut = (): void => {
    dispatch(Logout());
  };

  return (
    <InactivityMonitoringGrid className="modern" user={user} dispatch={dispatch}>
      <div className="header-row">
        <ModernHeaderBanner simpleMode user={user} dispatch={dispatch} onLogout={signOut} />
      </div>
      {user.get("id") && (
        <main className={classes.notice}>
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
        </main>
      )}
      <Dialogs {...props} />
      <OrganisationSwitcher {...props} />
      <ChangeMobilePhoneModal {...props} />
      <BusyOverlay {...props} />
    </InactivityMonitoringGrid>
  );
}
