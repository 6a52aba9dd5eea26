import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { FileOverlays } from "../../common/components/files/FileOverlays";
import { OneTab } from "../../common/components/frame/OneTab";
import type { StoreProps } from "../../common/immutable-store";
import type { Id } from "../../common/records/people/UserRecord";
import type { ImagesState } from "../../common/reducers/images";
import { useSteadyProps } from "../../common/utils/screen/useSteadyProps";
import type { PreviousCasesHandlers } from "../components/cases/PreviousCases";
import { CaseWizardFrame } from "../newVersion/component/CaseWizardFrame";
import { wizardHandlers } from "../newVersion/component/CreateCaseWizard/wizardHandlers";
import { VornalixMailStepFive } from "../newVersion/component/VornalixMailStepFive";
import type { WritingState } from "../reducers/livecall/LiveCallState";
import { WarningDialog } from "./WarningDialog";

type SecretaryFormProps = StoreProps<WritingState & { images: MapOf<ImagesState> }> &
  Pick<PreviousCasesHandlers, "onReadReport"> & {
    /** Whose current practice is the draft's. */
    user: WritingState["user"];
    /** After another tab had the draft. Tells whether it is open here now. */
    onResume: (id: Id) => Promise<boolean>;
  };

/** A referrer's draft, on the page of the practice whose secretary completes it. */
export function SecretaryForm({ store, user, dispatch, onReadReport, onResume }: SecretaryFormProps): ReactElement {
  const newCall = store.get("livecall").get("newCall");
  const id = newCall.get("id") ?? 0;
  const handlers = useSteadyProps({ ...wizardHandlers(store, dispatch), onReadReport });
  const common = { newCall, user, dispatch };
  return (
    <>
      <h1 className="visually-hidden">{`Draft case ${id}`}</h1>
      {/* The steps before were the referrer's: nothing leads back to them. */}
      <CaseWizardFrame {...common} {...handlers} showSwitchPractice={false} disableNavigation>
        <OneTab name={`case ${id}`} onResume={() => onResume(id)}>
          <VornalixMailStepFive {...common} {...handlers} store={store} secretaryMode />
        </OneTab>
      </CaseWizardFrame>
      <FileOverlays store={store} dispatch={dispatch} />
      {user.get("showWarningDialog") && <WarningDialog user={user} dispatch={dispatch} />}
    </>
  );
}
