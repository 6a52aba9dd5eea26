/*
 * Shows the making of a new case as a numbered wizard: the step held in the store picks one panel,
 * and a shared frame around it gets the handlers for going back, cancelling and switching
 * practice. The outer component builds one set of handlers from the store and gives it to the
 * frame and to `Step` alike. A handler dispatches an action, the store changes, and the next
 * render shows whatever step the store then names, so no step number lives in component state. Of
 * the step panels only the first is imported with this module; the others are loaded through
 * dynamic imports.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useEffect } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { OneTab } from "../../../../common/components/frame/OneTab";
import { laterPanel } from "../../../../common/components/lists/laterPanel";
import type { StoreProps } from "../../../../common/immutable-store";
import type { UserState } from "../../../../common/reducers/user";
import { later } from "../../../../common/utils/pages/later";
import { useStepBack } from "../../../../common/utils/pages/useStepBack";
import { useSteadyProps } from "../../../../common/utils/screen/useSteadyProps";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import { MessageListActions } from "../../../actions/MessageListActions";
import { MobileHome } from "../../../components/frame/MobileHome";
import type { DoctorState } from "../../../store";
import { favouritesOf } from "../../../utils/favouritesOf";
import { CaseWizardFrame } from "../CaseWizardFrame";
import { EnterNHSNumberStepOne } from "../EnterNHSNumberStepOne";
import { wizardHandlers } from "./wizardHandlers";

/**
 * `import()` resolves to a whole module, so the loader has to pick the named component out of it.
 * The loaders below do the same.
 */
const ReviewQuestionsModal = later(async () => (await import("../ReviewQuestionsModal")).ReviewQuestionsModal);
const SelectServiceStepTwo = laterPanel(async () => (await import("../SelectServiceStepTwo")).SelectServiceStepTwo);
const ChooseContactOptionStepThree = laterPanel(
  async () => (await import("../ChooseContactOptionStepThree")).ChooseContactOptionStepThree,
);
const VornalixCallStepFour = laterPanel(async () => (await import("../VornalixCallStepFour")).VornalixCallStepFour);
const VornalixMailStepFive = laterPanel(async () => (await import("../VornalixMailStepFive")).VornalixMailStepFive);
const VornalixCallbackStep = laterPanel(
  async () => (await import("../../../components/VornalixCallbackStep")).VornalixCallbackStep,
);
const VornalixBookingStep = laterPanel(
  async () => (await import("../../../components/VornalixBookingStep")).VornalixBookingStep,
);
const VornalixBookingResults = laterPanel(
  async () => (await import("../../../components/VornalixBookingResults")).VornalixBookingResults,
);
const VornalixTextBookingStep = laterPanel(
  async () => (await import("../../../components/VornalixTextBookingStep")).VornalixTextBookingStep,
);
const VornalixVideoStep = laterPanel(
  async () => (await import("../../../components/VornalixVideoStep")).VornalixVideoStep,
);

type CreateCaseWizardProps = {
  store: StoreProps<DoctorState>["store"];
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/**
 * Taking the type from the factory's return value means that a handler added there reaches the
 * steps without a second list to keep up.
 */
type StepProps = CreateCaseWizardProps & { handlers: ReturnType<typeof wizardHandlers> };

/** A new case, one step at a time: `newCall.step` says which. */
export function CreateCaseWizard(props: CreateCaseWizardProps): ReactElement | null {
  const { store, user, dispatch } = props;
  // The factory runs at each render because it reads `newCall` when it is called: handlers built
  // from an earlier store would go on answering for the earlier case.
  const handlers = useSteadyProps(wizardHandlers(store, dispatch));
  const livecall = store.get("livecall");
  const newCall = livecall.get("newCall");
  const step = newCall.get("step");
  // Independent of the step: while a case stands here, its modal is rendered inside the frame
  // beside the current panel.
  const sentCase = livecall.get("reviewCall");

  // biome-ignore lint/correctness/useExhaustiveDependencies: each step begins at the top
  useEffect(() => {
    window.scrollTo(0, 0);
  }, [step]);

  // A phone's menu covers the step, which would otherwise go back unseen.
  useStepBack(() => dispatch(UIActions.Actions.HideMenu()), step > 1 && store.get("ui").get("showMenu"));

  // The early returns must stay below the hooks, since React needs the same hooks in the same
  // order at each render.
  if (newCall.get("tryAgain")) return null;
  // The flag counts at step 1 alone. Should it still be set at step 2, the wizard is shown all the
  // same.
  if (livecall.get("mobileHome") && step === 1) return <MobileHome {...props} />;
  return (
    <CaseWizardFrame
      newCall={newCall}
      user={user}
      dispatch={dispatch}
      showSwitchPractice={step === 1}
      disableNavigation={store.get("ui").get("disableNavigation")}
      busy={store.get("ui").get("busy")}
      onBack={handlers.onBack}
      onCancel={handlers.onCancel}
      onSwitchHospitalChoose={handlers.onSwitchHospitalChoose}
    >
      {sentCase && (
        <ReviewQuestionsModal
          consultation={sentCase}
          me={user}
          dispatch={dispatch}
          onHide={() => dispatch(LiveCallActions.Actions.FetchSubmitCall(null))}
          onRetractConsultation={(id) => dispatch(MessageListActions.Actions.RetractConsultation(id))}
        />
      )}
      <Step {...props} handlers={handlers} />
    </CaseWizardFrame>
  );
}

/**
 * Picks the panel for the current step. In the spreads a later prop wins: `common` first, then the
 * handlers, then what a case names itself.
 */
function Step({ store, user, dispatch, handlers }: StepProps): ReactElement | null {
  const newCall = store.get("livecall").get("newCall");
  const step = newCall.get("step");
  const pendingCall = newCall.get("pendingCall");
  const common = { newCall, store, user, dispatch };
  const busy = Boolean(store.get("ui").get("busy"));

  switch (step) {
    case 1:
      return <EnterNHSNumberStepOne {...common} {...handlers} busy={busy} />;
    case 2:
      return <SelectServiceStepTwo {...common} {...handlers} navigator={store.get("navigator")} busy={busy} />;
    case 3:
      return <ChooseContactOptionStepThree {...common} {...handlers} />;
    case 4: {
      const supportsVoIP = store.get("voip").get("ready");
      // Without a pending call the frame stays empty instead of failing; the check also narrows
      // the type for the prop below. Step 10 does likewise.
      if (!pendingCall) return null;
      return <VornalixCallStepFour {...common} {...handlers} pendingCall={pendingCall} supportsVoIP={supportsVoIP} />;
    }
    case 5: {
      // A draft without an id counts as 0, so its tab is named "case 0", while draft 512 gives
      // "case 512". `isRefused` in the handlers looks up names of the same form, so keep the two
      // alike.
      const id = newCall.get("id") ?? 0;
      return (
        <OneTab name={`case ${id}`} onResume={() => dispatch(LiveCallActions.Actions.EditDraftConsultation(id))}>
          <VornalixMailStepFive {...common} {...handlers} />
        </OneTab>
      );
    }
    // `onCancel` comes after the spread on purpose: cancelling the callback goes the way of
    // `onBack` and does not give up the case.
    case 6:
      return (
        <VornalixCallbackStep {...common} {...handlers} onCancel={handlers.onBack} onConfirm={handlers.onCallback} />
      );
    case 7:
      return <VornalixBookingStep {...common} {...handlers} {...favouritesOf(dispatch)} />;
    case 8:
      // Starting another case from the results goes through the same `Cancel` action as giving one
      // up.
      return <VornalixBookingResults {...common} {...handlers} onNewCall={handlers.onCancel} />;
    case 9:
      return <VornalixTextBookingStep {...common} {...handlers} />;
    case 10:
      return pendingCall ? <VornalixVideoStep {...common} {...handlers} pendingCall={pendingCall} /> : null;
    default:
      // `satisfies never` stops the build when the step type gains a number that has no case here;
      // the throw catches a value that slips past the types at run time.
      throw new Error(`unknown step: ${step satisfies never}`);
  }
}
