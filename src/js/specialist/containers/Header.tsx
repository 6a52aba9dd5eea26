import { memo, type ReactElement } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { ModernHeaderBanner } from "../../common/components/ModernHeaderBanner";
import { askToSignOut } from "../../common/utils/askToSignOut";
import { SectionButtons, type SectionButtonsProps } from "./SectionButtons";

const { ShowPersonalSettings, ShowProfile } = UserActions.Actions;

type HeaderProps = SectionButtonsProps & { connected: boolean | undefined };

/** The bar at the top, with the specialist's account, their screens and the ways into the service's own pages. */
export const Header = memo(function Header({ connected, ...sections }: HeaderProps): ReactElement {
  const { user, dispatch } = sections;
  return (
    <ModernHeaderBanner
      appId="specialist"
      user={user}
      dispatch={dispatch}
      connected={connected}
      buttons={<SectionButtons {...sections} />}
      onLogout={() => askToSignOut(dispatch)}
      onShowProfile={() => dispatch(ShowProfile())}
      onShowPersonalSettings={() => dispatch(ShowPersonalSettings())}
    />
  );
});
