import { memo, type ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import { ModernHeaderBanner } from "../../common/components/ModernHeaderBanner";
import { askToSignOut } from "../../common/utils/askToSignOut";
import type { Dispatch } from "../../common/utils/buildActions";
import { useIsPhoneDevices } from "../../common/utils/useMediaQuery";
import { looksAfterPractice, PracticeButtons, type PracticeButtonsProps } from "./PracticeButtons";

const { ToggleMenu } = UIActions.Actions;
const { ShowPersonalSettings, ShowProfile } = UserActions.Actions;

type HeaderProps = PracticeButtonsProps & {
  connected: boolean | undefined;
  hideAssistantSideBar: boolean;
  disableNavigation: boolean;
  isMenuShown: boolean;
  dispatch: Dispatch;
};

/** The bar at the top, with the referrer's account and the ways into the practice's own pages. */
export const Header = memo(function Header({ shownView, isCalling, isHome, ...banner }: HeaderProps): ReactElement {
  const { user, dispatch } = banner;
  const onPhone = useIsPhoneDevices();
  return (
    <ModernHeaderBanner
      {...banner}
      appId="doctor"
      buttons={
        looksAfterPractice(user) &&
        !onPhone && <PracticeButtons user={user} shownView={shownView} isCalling={isCalling} isHome={isHome} />
      }
      onToggleMenu={() => dispatch(ToggleMenu())}
      onLogout={() => askToSignOut(dispatch)}
      onShowProfile={() => dispatch(ShowProfile())}
      onShowPersonalSettings={() => dispatch(ShowPersonalSettings())}
    />
  );
});
