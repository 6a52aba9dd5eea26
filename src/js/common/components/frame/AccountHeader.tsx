import type { ComponentProps, ReactElement } from "react";
import { UserActions } from "../../actions/UserActions";
import { askToSignOut } from "../../utils/session/askToSignOut";
import { ModernHeaderBanner } from "./ModernHeaderBanner";

const { ShowPersonalSettings, ShowProfile } = UserActions.Actions;

type OwnWay = "onLogout" | "onShowProfile" | "onShowPersonalSettings";

/** The bar at the top with the ways into the user's account, and out of it. */
export function AccountHeader(props: Omit<ComponentProps<typeof ModernHeaderBanner>, OwnWay>): ReactElement {
  const { dispatch } = props;
  return (
    <ModernHeaderBanner
      {...props}
      onLogout={() => askToSignOut(dispatch)}
      onShowProfile={() => dispatch(ShowProfile())}
      onShowPersonalSettings={() => dispatch(ShowPersonalSettings())}
    />
  );
}
