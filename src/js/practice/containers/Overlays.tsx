/*
 * Decides from the store which dialogs lie over the practice page, and wires their closing and
 * submitting to actions. An overlay is drawn while its entry in the practice state is set, so
 * opening and closing are changes of state and not calls to a dialog. Several may be set at once.
 * The dialogs' modules are loaded apart from this one, and reports pass through a small component
 * that prepares the record for the shared preview.
 */
import { type ReactElement, useMemo } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { later } from "../../common/utils/pages/later";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { dispatchToLists } from "../../common/utils/store/dispatchToLists";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";
import { maySee } from "../utils/practiceViews";

const { CloseCall, CloseReport, CloseRequest, RequestDeleteCase, RetractPracticeConsultation, SubmitDeleteRequest } =
  PracticeActions.Actions;

/**
 * The dialogs come through dynamic imports, so their code is not part of this module's own. A
 * static import of the same file here would undo that. Each function resolves to the component
 * itself, not to the module.
 */
const ChangeRequestModal = later(async () => (await import("./ChangeRequestModal")).ChangeRequestModal);
const InvitingDoctorModal = later(async () => (await import("./InvitingDoctorModal")).InvitingDoctorModal);
const NewUserModal = later(async () => (await import("./NewUserModal")).NewUserModal);
const RecordedCall = later(async () => (await import("../../common/components/calls/RecordedCall")).RecordedCall);
const ReportPreviewModal = later(
  async () => (await import("../../common/components/ReportPreviewModal")).ReportPreviewModal,
);
const RequestDeleteModal = later(
  async () => (await import("../../common/components/RequestDeleteModal")).RequestDeleteModal,
);
const ReviewQuestionsModal = later(
  async () => (await import("../../doctor/newVersion/component/ReviewQuestionsModal")).ReviewQuestionsModal,
);

/** Everything that can lie over the page; later ones lie above earlier ones. */
export function Overlays(props: StoreProps<PracticePageState>): ReactElement {
  const { store, dispatch } = props;
  const practice = store.get("practice");
  const selected = practice.get("selected");
  // Others, who see the figures alone, read the cases behind them.
  const looksAfterCases =
    selected && maySee({ practice: selected, isSecretary: store.get("user").get("isSecretary") }, "inbox");
  const [report, request, call] = [
    practice.get("selectedReport"),
    practice.get("selectedRequest"),
    practice.get("selectedCall"),
  ];
  // The retract callback is left undefined for someone who may not see the practice's inbox, and
  // the questions then appear without the retract button. Cancelling a deletion request reuses the
  // action that opens it, with false.
  return (
    <>
      {practice.get("newDoctor") && <NewUserModal {...props} />}
      {practice.get("searching") && <InvitingDoctorModal {...props} />}
      {practice.get("practiceChangeRequest") && <ChangeRequestModal {...props} />}
      {practice.get("deleteRequest") && (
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
          dispatch={dispatch}
          onHide={() => dispatch(CloseRequest())}
          onRetractConsultation={looksAfterCases ? (id) => dispatch(RetractPracticeConsultation(id)) : undefined}
        />
      )}
    </>
  );
}

/** Whoever looks after a practice may be the referrer, too. */
function Report({ opened, dispatch }: { opened: Persistent<CaseRecord>; dispatch: Dispatch }): ReactElement {
  // The preview takes a plain object, while the store holds a persistent one. Remembering the
  // conversion gives the preview the same object until the record itself changes.
  const call = useMemo(() => plain<CaseRecord>(opened), [opened]);
  // The number of responses serves as the key: when a report grows from 1 response to 2, React
  // drops the old preview and mounts a new one, with fresh state. Marking as read is given the
  // persistent record, not the plain copy.
  return (
    <ReportPreviewModal
      key={call.responses?.length}
      call={call}
      dispatch={dispatch}
      onShown={() => dispatchToLists(dispatch, (lists) => lists.MarkReportAsRead(opened))}
      onHide={() => dispatch(CloseReport())}
    />
  );
}
