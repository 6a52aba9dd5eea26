/*
 * Draws the wizard's banner: a back button or the practice's name, the step indicator and, after
 * step 1, a summary of the patient and what was chosen. StepBanner picks these by the step and its
 * props. BackButton leads both its own press and the handler given to useStepBack to one goBack,
 * which hands the work to the parent's callbacks. No state is kept here: the progress comes from
 * newCall, and whether a menu is open is read from the document.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { UserActions } from "../../../common/actions/UserActions";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { TextLink } from "../../../common/components/controls/TextLink";
import { PatientInfoInline } from "../../../common/components/patients/PatientBanner/PatientInfoInline";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { OrganisationEntry } from "../../../common/records/people/UserRecord";
import { useStepBack } from "../../../common/utils/pages/useStepBack";
import { isDesktop } from "../../../common/utils/screen/device";
import { classNames } from "../../../common/utils/screen/styled";
import { topmostDialog } from "../../../common/utils/screen/topmostDialog";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { hostShell } from "../../../platform/hostShell";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { PatientRecordActions } from "../../actions/PatientRecordActions";
import classes from "./livecall.module.css";
import { StepIndicator } from "./StepIndicator";
import { StepIndicatorForMail } from "./StepIndicatorForMail";

export type StepBannerProps = {
  newCall: Persistent<NewCall>;
  practice?: Persistent<OrganisationEntry>;
  /**
   * Whether the practice's name shows at step 1 at all; canSwitchPractice only adds the link
   * beside it.
   */
  showSwitchPractice: boolean;
  canSwitchPractice: boolean;
  /** The case is for a triage hub that takes written requests only. */
  isDemo: boolean;
  disableNavigation?: boolean;
  busy?: boolean;
  dispatch: Dispatch;
  onBack: () => void;
  onCancel: (wasAsked?: boolean, callback?: () => void) => void;
  onSwitchHospitalChoose: (isShown: boolean) => void;
};

/** For whom the case is made, how far it has come, and the way back. */
export function StepBanner(props: StepBannerProps): ReactElement {
  const { newCall, isDemo, disableNavigation } = props;
  const step = newCall.get("step");
  // All three have to hold. A case without an id, or one saved as a draft, keeps its back button
  // and indicator even when disableNavigation is set.
  const isSavedForm = disableNavigation && newCall.get("id") && !newCall.get("saveByDraft");
  // Both take the same step but end differently: the one for mail has three circles and marks the
  // last at step 5, the usual one has four and marks the last from step 4 on.
  const Indicator = isDemo ? StepIndicatorForMail : StepIndicator;
  return (
    <header className={classNames(classes.banner, step === 1 && classes.nonePatient)}>
      {!isSavedForm && (
        <div className={classes.stepInfo}>
          {step === 1 && !isDesktop() && <MobileBackButton dispatch={props.dispatch} />}
          {step > 1 ? <BackButton {...props} /> : props.showSwitchPractice && <PracticeName {...props} />}
          <Indicator step={step} />
        </div>
      )}
      {step > 1 && <CaseSoFar {...props} />}
    </header>
  );
}

/** The account's menu covers the step, which would otherwise go back unseen. Tells whether it was open. */
function closeMenu(): boolean {
  // Ant Design puts this class on the trigger of an open dropdown, so a click on it closes the
  // menu. With no menu open, nothing is clicked and the result is false, which lets the step back
  // go ahead.
  const button = document.querySelector<HTMLElement>(".ant-dropdown-open");
  button?.click();
  return button !== null;
}

function BackButton(props: StepBannerProps): ReactElement {
  const { newCall, busy, dispatch, onBack, onCancel, onSwitchHospitalChoose } = props;
  const step = newCall.get("step");
  // Only with two or more providers is there a list to return to. Three hospitals with
  // showSelector false give true; a single hospital, or a list that already shows, gives false.
  const hasChosenProvider = (newCall.get("hospitals")?.size ?? 0) > 1 && !newCall.get("showSelector");
  // Whoever came here with a patient returns to where they chose them; a booking that was made is no step to undo.
  const leadsAway = step === 8 || (step === 2 && !hasChosenProvider && Boolean(newCall.get("beganWithPatient")));
  // The order matters, since || stops at the first truthy answer: being busy ends it at once, a
  // dialog comes before the menu, and goBack runs only when nothing else took the step. At step 8
  // the second argument is false, as it is at step 2 when the case began with a patient and there
  // is no provider list to return to.
  useStepBack(() => busy || topmostDialog() || closeMenu() || goBack(), !leadsAway, true);

  // Step 2 is the special case: it returns to the provider list if there was a choice of
  // providers, and otherwise cancels. The other steps leave the way back to onBack.
  function goBack(): void {
    if (step !== 2) {
      onBack();
      // It was given for the choice that is being undone.
      if (step === 3) dispatch(PatientRecordActions.Actions.UpdateTempPatientPhoneNumber(null));
    } else if (hasChosenProvider) {
      onSwitchHospitalChoose(true);
    } else {
      // The message is handed over as a callback, so onCancel decides when it is sent. Where there
      // is no host shell, the callback does nothing.
      onCancel(undefined, () => hostShell()?.postMessage("close"));
    }
  }
  return (
    <Button type="text" icon={<MaterialIcon name="arrow_back" />} onClick={goBack}>
      Go back
    </Button>
  );
}

/** To the phone's home screen, from which the case was begun. */
function MobileBackButton({ dispatch }: Pick<StepBannerProps, "dispatch">): ReactElement {
  return (
    <Button
      type="text"
      className={classes.mobileBack}
      icon={<MaterialIcon name="arrow_back" />}
      onClick={() => dispatch(LiveCallActions.Actions.MobileStartNewCase({ ifMobile: true }))}
    >
      Back
    </Button>
  );
}

type PracticeNameProps = Pick<StepBannerProps, "practice" | "canSwitchPractice" | "dispatch">;

export function PracticeName({ practice, canSwitchPractice, dispatch }: PracticeNameProps): ReactElement {
  function switchPractice(): void {
    // Without "as const" the type of defaultType would widen to string.
    const request = { defaultType: "practice", cancellable: true, disableNonClinicalSelection: false } as const;
    dispatch(UserActions.Actions.PromptForOrganisation(request));
  }
  // The title repeats the name in full, since the visible one may be cut short with an ellipsis.
  // The dot is for the eye only and hidden from screen readers.
  return (
    <div className={classes.practice}>
      <div className={classes.practiceName} title={practice?.get("name")}>
        <MaterialIcon name="local_hospital" />
        <span className={classes.ellipsis}>{practice?.get("name")}</span>
        {canSwitchPractice && (
          <>
            <span aria-hidden="true">{"\u00a0·\u00a0"}</span>
            <TextLink className={classes.switchRole} onClick={switchPractice}>
              Switch role
            </TextLink>
          </>
        )}
      </div>
    </div>
  );
}

function CaseSoFar({ newCall, dispatch, onSwitchHospitalChoose }: StepBannerProps): ReactElement {
  // Without a patient this is an empty object, so the spread below adds nothing and dob is
  // undefined.
  const patient = (newCall.get("patient")?.toJS() ?? {}) as PdsPatient;
  // toObject and toArray convert the outer level only; what is nested inside stays as it was. A
  // pathway or hub name of null becomes undefined, as the optional props expect.
  return (
    <PatientInfoInline
      {...patient}
      dob={patient.dateOfBirth}
      dispatch={dispatch}
      newCall={{
        step: newCall.get("step"),
        providerName: newCall.get("providerName"),
        pendingCall: { hospital: newCall.getIn(["pendingCall", "hospital"]) },
        selectHospital: newCall.get("selectHospital")?.toObject(),
        hospitals: newCall.get("hospitals")?.toArray(),
        showSelector: newCall.get("showSelector"),
      }}
      service={newCall.get("specialityName")}
      pathway={newCall.get("pathwayName") ?? undefined}
      triageHub={newCall.get("triageHubName") ?? undefined}
      onSwitchHospitalChoose={onSwitchHospitalChoose}
    />
  );
}
