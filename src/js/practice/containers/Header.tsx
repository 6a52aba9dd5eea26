import { memo, type ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { PracticeButtons, type PracticeButtonsProps } from "../../doctor/containers/PracticeButtons";
import { workingHere } from "../utils/managedPractice";

type HeaderProps = Pick<PracticeButtonsProps, "user" | "shownView"> & {
  practice: PracticeButtonsProps["rights"] | null;
  connected: boolean | undefined;
  dispatch: Dispatch;
};

/** The bar at the top, with the practice's views. */
export const Header = memo(function Header({ practice, shownView, ...banner }: HeaderProps): ReactElement {
  const { user } = banner;
  return (
    <AccountHeader
      {...banner}
      appId="practice"
      buttons={
        practice && (
          <PracticeButtons
            user={workingHere(user)}
            rights={practice}
            practiceId={user.get("currentManagingPracticeId") ?? undefined}
            shownView={shownView}
            isHome={false}
            isCalling={false}
          />
        )
      }
    />
  );
});
