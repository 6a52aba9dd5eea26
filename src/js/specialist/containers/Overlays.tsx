/*
 * Renders the dialogs that can cover the specialist page, each shown or left out by what the store
 * holds at this render. The function keeps no state of its own: closing a dialog means dispatching
 * an action, and the dialog goes once the store has changed. Some children get the whole store,
 * others only the record they are about.
 */
import type { ReactElement } from "react";
import { ClinicianOverlays } from "../../common/components/frame/ClinicianOverlays";
import type { StoreProps } from "../../common/immutable-store";
import { later } from "../../common/utils/pages/later";
import { LiveCallActions } from "../actions/LiveCallActions";
import { SpecialistDashboardActions } from "../actions/SpecialistDashboardActions";
import { ClaimedCallbackModal } from "../components/ClaimedCallbackModal";
import type { SpecialistState } from "../store";
import { isIntermediate } from "../utils/isIntermediate";
import { servicesWithoutRole } from "../utils/servicesWithoutRole";
import { TargetPickers } from "./TargetPickers";

const { CloseRequest } = LiveCallActions.Actions;
const { SelectPractice, SwitchShowPracticeSearchModal } = SpecialistDashboardActions.Actions;

/**
 * The dialogs below are imported dynamically, so their code can be split from the page's own
 * bundle. Each loader picks the named export out of its module.
 */
const ImageRequestModal = later(
  async () => (await import("../../common/components/patients/ImageRequest/ImageRequestModal")).ImageRequestModal,
);
const OpenedReport = later(async () => (await import("./OpenedReport")).OpenedReport);
const PracticeNumberModal = later(async () => (await import("../components/PracticeNumberModal")).PracticeNumberModal);
const PracticeSearchModal = later(async () => (await import("../components/PracticeSearchModal")).PracticeSearchModal);
const SpecialistNoRoleModal = later(
  async () => (await import("../components/SpecialistNoRoleModal")).SpecialistNoRoleModal,
);
const ReviewQuestionsModal = later(
  async () => (await import("../../doctor/components/ReviewQuestionsModal")).ReviewQuestionsModal,
);

/** Everything that can lie over the page; later ones lie above earlier ones. */
export function Overlays(props: StoreProps<SpecialistState>): ReactElement {
  const { store, dispatch } = props;
  const user = store.get("user");
  const dashboard = store.get("dashboard");
  const openedReport = store.get("messageList").get("openedReport");
  // This is the whole slice. The field of the same name inside it is a flag, and ClinicianOverlays
  // gets the id of the call only while that flag is set; otherwise it gets undefined, even if a
  // call is still stored.
  const livecall = store.get("livecall");
  const selectedRequest = livecall.get("selectedRequest");
  const selectedPractice = dashboard.get("selectedPractice");
  // The chain yields false, undefined or a number, not a plain boolean. React would print a size
  // of 0 as text, hence the Boolean() around it below. For an intermediate user it stops at the
  // first test.
  const lacksRole = !isIntermediate(user) && dashboard.get("showSpecialistNoRole") && servicesWithoutRole(user)?.size;
  return (
    <>
      {openedReport && <OpenedReport report={openedReport} me={user} dispatch={dispatch} />}
      {selectedRequest && (
        <ReviewQuestionsModal
          title="Booking"
          hideRecording
          consultation={selectedRequest}
          me={user}
          dispatch={dispatch}
          onHide={() => dispatch(CloseRequest())}
        />
      )}
      <TargetPickers {...props} />
      <ClaimedCallbackModal {...props} />
      {Boolean(lacksRole) && <SpecialistNoRoleModal {...props} />}
      {dashboard.get("showPracticeSearchModal") && (
        <PracticeSearchModal {...props} onHide={() => dispatch(SwitchShowPracticeSearchModal())} />
      )}
      {selectedPractice && (
        <PracticeNumberModal
          practice={selectedPractice}
          dispatch={dispatch}
          onHide={() => dispatch(SelectPractice(null))}
        />
      )}
      {user.get("imageRequest") && <ImageRequestModal {...props} />}
      <ClinicianOverlays {...props} liveCall={livecall.get("livecall") ? livecall.get("call")?.get("id") : undefined} />
    </>
  );
}
