/*
 * Surrounds a wizard step with the patient's banner and the step banner, and marks the section
 * with the handlers for its clicks. Most props pass straight through to the step banner; the
 * practice, the right to switch it and the demo mark are worked out here from the user and the
 * case.
 */
import type { MapOf } from "immutable";
import type { ReactElement, ReactNode } from "react";
import { PatientInSight } from "../../../common/components/patients/PatientBanner/PatientInSight";
import { IS_THIS_TRIAGEHUB_DEMO } from "../../../common/demo-triagehub";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { UserState } from "../../../common/reducers/user";
import { useOwnClicks } from "../../../common/utils/screen/useOwnClicks";
import { canSwitchRole } from "../../../common/utils/session/canSwitchRole";
import { currentPractice } from "../../../common/utils/session/currentOrganisation";
import { plain } from "../../../common/utils/store/persistent";
import classes from "./livecall.module.css";
import { StepBanner, type StepBannerProps } from "./StepBanner";

/**
 * The three omitted props are computed below, so a caller cannot pass values that contradict the
 * user.
 */
type CaseWizardFrameProps = Omit<StepBannerProps, "practice" | "canSwitchPractice" | "isDemo"> & {
  user: MapOf<UserState>;
  children: ReactNode;
};

/** A step can show two screens, one after the other. */
const SCREEN_KEYS = ["step", "showSelector", "requiresSummaryMailbox"] as const;

/** What stands around every step of a new case. */
export function CaseWizardFrame({ user, children, ...banner }: CaseWizardFrameProps): ReactElement {
  const { newCall } = banner;
  // Missing values join as empty text: step 3 with only requiresSummaryMailbox set gives
  // "3,,true". The key thus changes when a step swaps its screen, even though the step number
  // stays.
  const screen = SCREEN_KEYS.map((key) => newCall.get(key)).join();
  const ownClicks = useOwnClicks(screen);
  const patient = plain<PdsPatient>(newCall.get("patient"));
  // The patient is shown from step 2 on. One practice is not enough to offer a switch unless
  // canSwitchRole allows it, and a missing list counts as none.
  return (
    <section className={classes.noCallPanel} aria-label="New case" data-new-case {...ownClicks}>
      {patient && newCall.get("step") > 1 && <PatientInSight {...patient} />}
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
