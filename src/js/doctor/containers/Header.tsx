/*
 * Draws the account bar and decides whether it offers the practice's sections. Those appear only
 * for a user who looks after the practice and is not on a phone. The view, call and home flags
 * serve to build the sections and are not passed on to AccountHeader.
 */
import { memo, type ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import { isPhoneDevices } from "../../common/utils/screen/device";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { looksAfterPractice, type PracticePlace, practiceSections } from "./practiceSections";

type HeaderProps = Omit<PracticePlace, "rights" | "practiceId"> & {
  connected: boolean | undefined;
  hideAssistantSideBar: boolean;
  disableNavigation: boolean;
  isMenuShown: boolean;
  dispatch: Dispatch;
};

/** The bar at the top, with the referrer's account and the ways into the practice's own pages. */
export const Header = memo(function Header({ shownView, isCalling, isHome, ...banner }: HeaderProps): ReactElement {
  const { user, dispatch } = banner;
  const onPhone = isPhoneDevices();
  // Turns a null id into undefined, so that the sections meet one form of no practice.
  const practiceId = user.get("currentPracticeId") ?? undefined;
  // The user record also stands in as the source of rights.
  const place = { user, rights: user, practiceId, shownView, isCalling, isHome };
  return (
    <AccountHeader
      {...banner}
      appId="doctor"
      sections={looksAfterPractice(user) && !onPhone ? practiceSections(place) : undefined}
      onToggleMenu={() => dispatch(UIActions.Actions.ToggleMenu())}
    />
  );
});
