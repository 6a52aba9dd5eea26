/*
 * Renders the dialogs of a deletion according to the admin state: the popup for the number, the
 * report of the case that was read, and the prompt before deleting. Each is shown while its own
 * entry in the store is set and closed by dispatching an action, so a press elsewhere, as in
 * `DeletedCasePanel`, can open them.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { UserState } from "../../common/reducers/user";
import { later } from "../../common/utils/pages/later";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";

const { CloseDeleteCasePrompt, CloseReport, OpenDeletePopup } = VornalixAdminActions.Actions;

/**
 * The imports stand inside functions, so these dialogs are not loaded together with this module.
 */
const DeleteCasePopup = later(async () => (await import("./DeleteCasePopup")).DeleteCasePopup);
const DeleteCasePrompt = later(async () => (await import("./DeleteCasePrompt")).DeleteCasePrompt);
const ReportNewCaseModal = later(
  async () => (await import("../../common/components/ReportNewCaseModal")).ReportNewCaseModal,
);
const ReportPreviewModal = later(
  async () => (await import("../../common/components/ReportPreviewModal")).ReportPreviewModal,
);

/** A case on its way to be deleted; later ones lie above earlier ones. */
export function Overlays({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const [state, user] = [store.get("vornalixAdmin"), store.get("user")];
  // Independent of each other: the report can stay open under the prompt.
  const [report, prompt] = [state.get("selectedReport"), state.get("showDeleteCasePrompt")];
  // The prompt gets its own data and then the stored `callback` and `fromAdmin` as props. Without
  // a stored callback, that spread adds nothing.
  return (
    <>
      {report && <Report opened={report} me={user} dispatch={dispatch} />}
      {prompt && (
        <DeleteCasePrompt
          {...prompt}
          {...state.get("deleteCaseCallback")}
          me={user}
          dispatch={dispatch}
          onClose={() => dispatch(CloseDeleteCasePrompt())}
        />
      )}
      {state.get("showDeleteCasePopup") && (
        <DeleteCasePopup dispatch={dispatch} onClose={() => dispatch(OpenDeletePopup(false))} />
      )}
    </>
  );
}

type ReportProps = { opened: Persistent<CaseRecord>; me: MapOf<UserState>; dispatch: Dispatch };

function Report({ opened, me, dispatch }: ReportProps): ReactElement {
  // Converted again only when another record is opened, not on every render.
  const call = useMemo(() => plain<CaseRecord>(opened), [opened]);
  const dialog = { call, me, dispatch, fromDelete: true, onHide: () => dispatch(CloseReport()) };
  // A case with a summary has been answered and gets the preview, with its draft included if it
  // has an `ersStatus`; any other gets the view of a new case.
  return call.summary ? (
    <ReportPreviewModal {...dialog} includeDraft={Boolean(call.ersStatus)} />
  ) : (
    <ReportNewCaseModal {...dialog} />
  );
}
