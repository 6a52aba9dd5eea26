/*
 * Draws the top bar and works out which of the practice's sections it offers.
 */
import { memo, type ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type PracticePlace, practiceSections } from "../../doctor/containers/practiceSections";
import { workingHere } from "../utils/managedPractice";

/**
 * memo compares these props one by one, so a parent's render draws the bar again only when one of
 * them is a different value.
 */
type HeaderProps = Pick<PracticePlace, "user" | "shownView"> & {
  practice: PracticePlace["rights"] | null;
  connected: boolean | undefined;
  dispatch: Dispatch;
};

/** The bar at the top, with the practice's views. */
export const Header = memo(function Header({ practice, shownView, ...banner }: HeaderProps): ReactElement {
  const { user } = banner;
  const practiceId = user.get("currentManagingPracticeId") ?? undefined;
  const place = { user: workingHere(user), practiceId, shownView, isHome: false, isCalling: false };
  // Without a practice record there are no rights to judge by, so sections stays undefined.
  return (
    <AccountHeader
      {...banner}
      appId="practice"
      sections={practice ? practiceSections({ ...place, rights: practice }) : undefined}
    />
  );
});
