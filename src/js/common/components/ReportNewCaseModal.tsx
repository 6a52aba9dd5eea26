/*
 * Shows an unanswered case in a modal, switching between its request and its history. Both views
 * get the same bar and buttons, built once in NewCase. Taking the case back runs from the button
 * through a confirmation by the patient's name to the caller's callback, and isRetractable decides
 * whether the button is there at all.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { confirmedByName } from "../actions/confirmedByName";
import type { CaseRecord } from "../records/cases/CaseRecord";
import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import type { UserState } from "../reducers/user";
import type { Dispatch } from "../utils/store/buildActions";
import { CaseHistory, ViewSwitch } from "./cases/CaseHistory";
import { PlainModal } from "./PlainModal";
import { ReportButtonBar, ReportCreateCasePreview } from "./ReportCreateCasePreview";
import { BarButton } from "./ReportPreview/BarButton";

type ReportNewCaseModalProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  onHide: () => void;
  /** Who looks at the case. */
  me?: MapOf<UserState>;
  /** An administrator looks at the case in order to delete it. */
  fromDelete?: boolean;
  /** Opens on the history. */
  chatOnly?: boolean;
  includeDraft?: boolean;
  /** Without it the case cannot be taken back. */
  onRetractConsultation?: (id: Id) => void;
  onPrintClick?: () => void;
};

/** A case that nobody has answered yet: its request, or its history. */
export function ReportNewCaseModal(props: ReportNewCaseModalProps): ReactElement {
  // The key starts a new NewCase for another case, so the view chosen for the last one is not
  // carried over.
  return <NewCase key={props.call.id} {...props} />;
}

function NewCase(props: ReportNewCaseModalProps): ReactElement {
  const { call, dispatch, onHide, me, fromDelete, chatOnly = false, includeDraft, onPrintClick } = props;
  // Read on the first render only; a later change of chatOnly does not switch the view.
  const [showChat, setShowChat] = useState(chatOnly);
  // Undefined when the rules forbid it or the caller gave no callback, and then the button is left
  // out.
  const onRetract = isRetractable(props) ? props.onRetractConsultation : undefined;

  async function retract(): Promise<void> {
    // Unless the name is confirmed, the dialog stays open and nothing is taken back.
    if (!(await confirmedByName({ dispatch }, call.patient?.patientRecord?.fullName ?? ""))) return;
    onHide();
    onRetract?.(call.id);
  }
  const bar = { call, dispatch, fromDelete, onHide };
  const buttons = (
    <>
      <ViewSwitch showChat={showChat} onSwitch={() => setShowChat(!showChat)} />
      {onPrintClick && !fromDelete && <BarButton icon="print" title="Print a copy" onClick={onPrintClick} />}
      {onRetract && <BarButton icon="undo" title="Retract case" onClick={retract} />}
      <BarButton icon="close" title="Close report dialog" onClick={onHide} />
    </>
  );
  return (
    <PlainModal title={`Case ${call.id}`} report={call} closeBtn={false} onHide={onHide}>
      {showChat ? (
        <>
          <ReportButtonBar {...bar}>{buttons}</ReportButtonBar>
          <CaseHistory call={call} dispatch={dispatch} includeDraft={includeDraft} me={me} />
        </>
      ) : (
        <ReportCreateCasePreview {...bar}>{buttons}</ReportCreateCasePreview>
      )}
    </PlainModal>
  );
}

/** Whoever sent a case cannot take it out of a specialist's hands; their practice can. */
function isRetractable({ call, me, fromDelete }: ReportNewCaseModalProps): boolean {
  // Without a known viewer this never holds, so such a reader is not refused here. With specialist
  // 7 and doctor 3, viewer 3 is refused and viewer 4 is not.
  const isOwnHeldCase = call.specialistId && me && isSameId(call.doctor?.id, me.get("id"));
  return !fromDelete && call.type !== "HISTORICAL" && !isOwnHeldCase;
}
