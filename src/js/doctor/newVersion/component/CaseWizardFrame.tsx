import type { MapOf } from "immutable";
import { type ReactElement, type ReactNode, type RefObject, useEffect, useRef } from "react";
import { IS_THIS_TRIAGEHUB_DEMO } from "../../../common/demo-triagehub";
import type { UserState } from "../../../common/reducers/user";
import { canSwitchRole } from "../../../common/utils/canSwitchRole";
import { currentPractice } from "../../../common/utils/currentOrganisation";
import { useOwnClicks } from "../../../common/utils/useOwnClicks";
import classes from "./livecall.module.css";
import { StepBanner, type StepBannerProps } from "./StepBanner";

type CaseWizardFrameProps = Omit<StepBannerProps, "practice" | "canSwitchPractice" | "isDemo"> & {
  user: MapOf<UserState>;
  children: ReactNode;
};

/** A step can show two screens, one after the other. */
const SCREEN_KEYS = ["step", "showSelector", "requiresSummaryMailbox"] as const;

/** What stands around every step of a new case. */
export function CaseWizardFrame({ user, children, ...banner }: CaseWizardFrameProps): ReactElement {
  const { newCall } = banner;
  const screen = SCREEN_KEYS.map((key) => newCall.get(key)).join();
  const ownClicks = useOwnClicks(screen);
  const frame = useFocusOnChange(screen);
  return (
    <section ref={frame} tabIndex={-1} className={classes.noCallPanel} aria-label="New case" {...ownClicks}>
      <StepBanner
        {...banner}
        practice={currentPractice(user)}
        canSwitchPractice={canSwitchRole(user) || (user.get("practices")?.size ?? 0) > 1}
        isDemo={IS_THIS_TRIAGEHUB_DEMO(newCall.get("triageHubName"))}
      />
      {children}
    </section>
  );
}

/** The button that led on went with its step: whoever uses the keyboard goes on from the new one's beginning. */
function useFocusOnChange(screen: string): RefObject<HTMLElement | null> {
  const frame = useRef<HTMLElement>(null);
  const former = useRef(screen);
  useEffect(() => {
    if (former.current === screen) return;
    former.current = screen;
    if (document.activeElement === document.body) frame.current?.focus({ preventScroll: true });
  }, [screen]);
  return frame;
}
