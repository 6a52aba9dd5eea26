/*
 * Draws whatever the service page's state says is open above the page: management dialogs, a
 * report preview, a recorded call, a case under review or its comments. Every overlay hangs on one
 * field of the store and is mounted only while that field is truthy. No flag for open or closed is
 * kept here: closing dispatches an action, and the overlay goes once the state that comes back has
 * its field empty. The components come through dynamic imports, so importing this module does not
 * by itself pull in theirs.
 */
import { type ReactElement, useMemo } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { later } from "../../common/utils/pages/later";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";

const {
  CancelCommentOutcome,
  CloseCall,
  CloseReport,
  CloseRequest,
  FetchService,
  ReleaseCase,
  RequestDeleteCase,
  SubmitDeleteRequest,
} = ServiceActions.Actions;

/**
 * Each loader picks one named export out of the imported module, because `later` is given a
 * function that resolves to the component itself and not to the module around it.
 */
const AdminUserProfileModal = later(
  async () => (await import("../../common/components/AdminUserProfileModal")).AdminUserProfileModal,
);
/**
 * Taken from the doctor's side, like `ReviewQuestionsModal` below, and given this page's own
 * dispatch and closing actions.
 */
const ConsultationCommentModal = later(
  async () => (await import("../../doctor/components/ConsultationCommentModal")).ConsultationCommentModal,
);
const ImportRosterModal = later(async () => (await import("./ImportRosterModal")).ImportRosterModal);
const InvitingUserAsAdminModal = later(
  async () => (await import("../components/InvitingUserAsAdminModal")).InvitingUserAsAdminModal,
);
const InvitingUserAsSpecialistModal = later(
  async () => (await import("../components/InvitingUserAsSpecialistModal")).InvitingUserAsSpecialistModal,
);
const InvitingUserToFollowRosterModal = later(
  async () => (await import("../components/InvitingUserToFollowRosterModal")).InvitingUserToFollowRosterModal,
);
const NewSpecialistModal = later(async () => (await import("./NewSpecialistModal")).NewSpecialistModal);
const RecordedCall = later(async () => (await import("../../common/components/calls/RecordedCall")).RecordedCall);
const ReportPreviewModal = later(
  async () => (await import("../../common/components/ReportPreviewModal")).ReportPreviewModal,
);
const RequestDeleteModal = later(
  async () => (await import("../../common/components/RequestDeleteModal")).RequestDeleteModal,
);
const ReviewQuestionsModal = later(
  async () => (await import("../../doctor/components/ReviewQuestionsModal")).ReviewQuestionsModal,
);
const RosterSettingsModal = later(async () => (await import("./RosterSettingsModal")).RosterSettingsModal);
const ServiceSpecialistOrderingModal = later(
  async () => (await import("./ServiceSpecialistOrderingModal")).ServiceSpecialistOrderingModal,
);
const SpecialistAvailabilityModal = later(
  async () => (await import("./SpecialistAvailabilityModal")).SpecialistAvailabilityModal,
);

/**
 * The case as the store holds it. `RecordedCall` and `ReviewQuestionsModal` take it in this form,
 * while the two helpers at the end turn it into a plain record first.
 */
type Case = Persistent<CaseRecord>;
type OpenedCaseProps = { opened: Case; dispatch: Dispatch };

/** Everything that can lie over the page; later ones lie above earlier ones. */
export function Overlays(props: StoreProps<ServicePageState>): ReactElement {
  const { store, dispatch } = props;
  const service = store.get("service");
  // Read ahead of the markup because each of these is both the condition for its overlay and the
  // record handed to it. The fields tested inline below serve as conditions alone.
  const [report, request, call, commented] = [
    service.get("selectedReport"),
    service.get("selectedRequest"),
    service.get("selectedCall"),
    service.get("commentCall"),
  ];
  // The conditions are independent and not alternatives, so two filled fields mount two overlays.
  // A release handler is passed only when the selected service can be written to: with no selected
  // service `?.` yields undefined, and the dialog gets no `onRelease`. Drafts are included for a
  // case with a non-empty `ersStatus`; null, undefined or an empty string gives false. Saving a
  // user's profile fetches the service again through the context that the modal passes back.
  return (
    <>
      {store.get("users").get("editing") && (
        <AdminUserProfileModal {...props} onSaved={(context) => context.dispatch(FetchService())} />
      )}
      {service.get("newSpecialist") && <NewSpecialistModal {...props} />}
      {service.get("searchingSpecialists") && <InvitingUserAsSpecialistModal {...props} />}
      {service.get("followingSpecialistRoster") && <InvitingUserToFollowRosterModal {...props} />}
      {service.get("searchingUsers") && <InvitingUserAsAdminModal {...props} />}
      {service.get("importRoster") && <ImportRosterModal {...props} />}
      {service.get("rosterSettings") && <RosterSettingsModal {...props} />}
      {service.get("specialistOrdering") && <ServiceSpecialistOrderingModal {...props} />}
      {service.get("specialistRosterConfiguration") && <SpecialistAvailabilityModal {...props} />}
      {service.get("deleteRequest") && (
        <RequestDeleteModal
          submitRequest={(fields) => dispatch(SubmitDeleteRequest(fields))}
          cancelRequest={() => dispatch(RequestDeleteCase(false))}
        />
      )}
      {report && <Report opened={report} dispatch={dispatch} />}
      {call && <RecordedCall opened={call} onHide={() => dispatch(CloseCall())} />}
      {request && (
        <ReviewQuestionsModal
          consultation={request}
          me={store.get("user")}
          dispatch={dispatch}
          onHide={() => dispatch(CloseRequest())}
          onRelease={service.get("selected")?.get("canWrite") ? () => dispatch(ReleaseCase(request)) : undefined}
          compeletedShowReport
          includeDraft={Boolean(request.get("ersStatus"))}
        />
      )}
      {commented && <Comments opened={commented} dispatch={dispatch} />}
    </>
  );
}

/**
 * A component of its own so that its hook runs just while a report is open: `Overlays` could not
 * call `useMemo` behind a condition without breaking React's rule that hooks run in the same order
 * on every render.
 */
function Report({ opened, dispatch }: OpenedCaseProps): ReactElement {
  // Converted again only when the store holds another object for the case. Without the memo every
  // render would hand the modal a new `call`, and whatever compares it by identity would see a
  // change.
  const call = useMemo(() => plain<CaseRecord>(opened), [opened]);
  const close = (): unknown => dispatch(CloseReport());
  return <ReportPreviewModal call={call} dispatch={dispatch} includeDraft={Boolean(call.ersStatus)} onHide={close} />;
}

/** What its referrer has added to the case, to read only. */
function Comments({ opened, dispatch }: OpenedCaseProps): ReactElement {
  // Memoised for the same reason as in `Report`: the plain copy keeps its identity for as long as
  // the stored case does.
  const call = useMemo(() => plain<CaseRecord>(opened), [opened]);
  return (
    <ConsultationCommentModal
      call={call}
      busy={false}
      dispatch={dispatch}
      onClose={() => dispatch(CancelCommentOutcome())}
    />
  );
}
