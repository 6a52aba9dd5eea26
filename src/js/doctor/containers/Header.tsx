import { memo, type ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import { useIsPhoneDevices } from "../../common/utils/screen/useMediaQuery";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { looksAfterPractice, PracticeButtons, type PracticeButtonsProps } from "./PracticeButtons";

type HeaderProps = Omit<PracticeButtonsProps, "rights" | "practiceId"> & {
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
    <AccountHeader
      {...banner}
      appId="doctor"
      buttons={
        looksAfterPractice(user) &&
        !onPhone && (
          <PracticeButtons
            user={user}
            rights={user}
            practiceId={user.get("currentPracticeId") ?? undefined}
            shownView={shownView}
            isCalling={isCalling}
            isHome={isHome}
          />
        )
      }
      onToggleMenu={() => dispatch(UIActions.Actions.ToggleMenu())}
    />
  );
});
