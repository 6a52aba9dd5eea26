/*
 * Shows the case that is open in the store, with the referral and the report side by side, or one
 * at a time behind tabs where the window is narrow. The case is turned into plain objects once per
 * change, and on each render it is asked afresh whether the call has ended, can be repeated, or
 * has a form that is out of date. What the specialist does goes back to the store as actions; the
 * only state kept here is which column a narrow window shows. Closing first settles a running
 * dictation and then saves the draft.
 */
import { Button } from "antd";
import { type ReactElement, useMemo, useState } from "react";
import { flushSync } from "react-dom";
import { isQuestionOpen } from "../../../common/actions/UserActions/dictationQuestion";
import { finishDictation } from "../../../common/actions/UserActions/writeTranscript";
import { useCaseOnSheets } from "../../../common/components/cases/useCaseOnSheets";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { OneTab } from "../../../common/components/frame/OneTab";
import { CasePatientBanner } from "../../../common/components/patients/CasePatientBanner";
import { PatientInSight } from "../../../common/components/patients/PatientBanner/PatientInSight";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import { classNames } from "../../../common/utils/screen/styled";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import type { Persistent } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { isSameForm } from "../../utils/isSameForm";
import { AnswerEditor } from "../AnswerEditor";
import { NoCallPanel } from "../NoCallPanel";
import { SummaryEditor } from "../SummaryEditor";
import { CaseStrip } from "./CaseStrip";
import { CaseVideoRoom } from "./CaseVideoRoom";
import { type Column, ColumnTabs } from "./ColumnTabs";
import { canCallAgain, isOver, isServiceFormUsed } from "./caseStates";
import { FollowUpCallModal } from "./FollowUpCallModal";
import { FormChangedModal } from "./FormChangedModal";
import { goWithPage } from "./goWithPage";
import { plainOf } from "./plainOf";
import { ReferralColumn } from "./ReferralColumn";
import { useReferral } from "./referral";
import classes from "./SpecialistCallPanel.module.css";
import { useIsNarrow } from "./useIsNarrow";

const { CloseFormChange, ConfirmFormChange, GoOnHere, InitiateFollowupCall, SaveDraftNow } = LiveCallActions.Actions;

/** The case that the specialist works on. Each case needs a `key` of its own: what is typed belongs to it alone. */
export function SpecialistCallPanel(props: StoreProps<SpecialistState>): ReactElement | null {
  // No hook is called here, so the early returns are harmless. Those that need a case are in
  // CasePanel, which is rendered only when there is one.
  const livecall = props.store.get("livecall");
  const open = livecall.get("call");
  if (open) return <CasePanel {...props} open={open} />;
  // The dashboard, or the next case, is about to come.
  return livecall.get("recentlySubmitted") ? null : <NoCallPanel />;
}

type CasePanelProps = StoreProps<SpecialistState> & { open: Persistent<OpenCase> };

function CasePanel({ store, dispatch, open }: CasePanelProps): ReactElement {
  const livecall = store.get("livecall");
  // Parts that have not changed are the same objects as at the last render, which the memo in
  // useIsFormOutdated relies on. They are shared, so nothing below may write to `call`.
  const call = plainOf(open) as OpenCase;
  // This takes the persistent case and not `call`, since the fields of the report are removed from
  // it before it is made plain. Typing then leaves the referral the same object.
  const referral = useReferral(open);
  const isFormOutdated = useIsFormOutdated(call);
  const isNarrow = useIsNarrow();
  const isShown = useIsShown();
  // The type counts only on mounting. With a written case the specialist begins by reading,
  // otherwise with the report. Without a new `key`, the next case would open on the column chosen
  // for the last one.
  const [column, setColumn] = useState<Column>(call.type === "TEXT" ? "referral" : "report");
  useCaseOnSheets(call, true);
  // Both are needed: after a follow-up call has begun, `status` may still be COMPLETED while the
  // last call is "DIALING", and isOver says no.
  const hasEnded = livecall.get("justCompleted") && isOver(call);
  // The hour is measured against the clock when this renders. No timer is set here, so a button
  // that is shown stays until something else causes a render.
  const isCallable = canCallAgain(call);
  // Once there is a report, the specialist answers a further question or adds to it.
  const Editor = call.clarified || call.isAddendum ? AnswerEditor : SummaryEditor;

  function callAgain(): void {
    dispatch(InitiateFollowupCall(call));
  }
  function changeForm(): void {
    dispatch(ConfirmFormChange(call));
    trackEvent("Updated form", { caseId: call.id });
  }
  // The steps have to keep this order: show the question, let the dictation finish, save.
  // flushSync puts the report on the screen before finishDictation runs; an ordinary state change
  // would be drawn only later. In a wide window the report is visible anyway.
  async function closeAll(): Promise<void> {
    // It stands beside the report, and has to be answered first.
    if (isQuestionOpen()) flushSync(() => setColumn("report"));
    // Nothing is saved here unless the dictation reports that it is finished.
    if (await finishDictation(dispatch, isShown)) dispatch(SaveDraftNow());
  }
  // One element for two places: the bar has it in a wide window, the tabs in a narrow one, never
  // both.
  const closeButton = (
    <Button size={isNarrow ? "small" : undefined} icon={<MaterialIcon name="close" />} onClick={closeAll}>
      Close all
    </Button>
  );
  // goWithPage is the same function at each render, so React attaches it once and not with every
  // key typed. When the window becomes narrow the ref turns undefined, and React runs the cleanup
  // that goWithPage returned, which takes its listeners and styles away. Each column gets its own
  // call and so its own state.
  const columnRef = isNarrow ? undefined : goWithPage;
  // Both columns stay where they are, whatever the width: turning a tablet must not lose what is typed.
  const isHidden = (name: Column): boolean => isNarrow && column !== name;

  // In a narrow window the video room and the tabs stand in the first column but outside the part
  // that is hidden. That column itself must never be hidden, or choosing the report would take the
  // video and the way back with it. The button to call again also has two places: the strip when
  // wide, below the columns when narrow.
  return (
    <div data-testid="specialistCallPanel">
      {call.patient?.patientRecord && <PatientInSight {...call.patient.patientRecord} type={call.patient.type} />}
      <CasePatientBanner call={call} dispatch={dispatch} />
      <div className={classNames(classes.bar, !isNarrow && classes.wide)}>
        <CaseStrip
          call={call}
          hasEnded={hasEnded}
          isConnected={Boolean(store.get("voip").get("connected"))}
          onCallAgain={isCallable && !isNarrow ? callAgain : undefined}
          dispatch={dispatch}
        />
        <div className={classes.closing}>
          <CasesToComplete
            cardMode={livecall.get("cardMode")}
            count={store.get("dashboard").get("incompleteCases").get("count")}
          />
          {!isNarrow && closeButton}
        </div>
      </div>
      <div className={isNarrow ? classes.narrow : classes.wide}>
        <div className={classes.column}>
          <div ref={columnRef}>
            <CaseVideoRoom
              call={call}
              isWithPatient={Boolean(store.get("user").get("videoConsultation"))}
              dispatch={dispatch}
            />
            {isNarrow && (
              <ColumnTabs
                column={column}
                onChange={setColumn}
                hasUnreadFiles={Boolean(call.folder?.unreadFileIds?.length)}
                extra={closeButton}
              />
            )}
            <div hidden={isHidden("referral")}>
              <ReferralColumn
                call={referral}
                hasEnded={hasEnded}
                relCompletedCases={livecall.get("relCompletedCases")}
                ui={store.get("ui")}
                images={store.get("images")}
                dispatch={dispatch}
              />
            </div>
          </div>
        </div>
        <div className={classes.column} hidden={isHidden("report")}>
          <div ref={columnRef}>
            <OneTab name={`case ${call.id}`} onResume={() => dispatch(GoOnHere(call.id))}>
              <Editor call={call} store={store} dispatch={dispatch} />
            </OneTab>
          </div>
        </div>
        {isNarrow && isCallable && (
          <CustomTooltip title="Call referrer again">
            <Button
              size="small"
              aria-label="Call referrer again"
              icon={<MaterialIcon name="phone_callback" />}
              onClick={callAgain}
            />
          </CustomTooltip>
        )}
      </div>
      {isFormOutdated && (
        <FormChangedModal
          call={call}
          isNarrow={isNarrow}
          onConfirmChange={changeForm}
          onClose={() => dispatch(CloseFormChange())}
        />
      )}
      <FollowUpCallModal call={call} dispatch={dispatch} />
    </div>
  );
}

/** The service asks for something else than the form that the report is written on. */
function useIsFormOutdated(call: OpenCase): boolean {
  // Without a current form there is nothing to change to, so the answer is no. With a current form
  // but none used yet, it is yes without any comparison. The memo goes by identity, so isSameForm
  // runs again only when one of the two templates is another object.
  const { outputFormTemplate: used, currentOutputForm: current } = call;
  // Long forms take their time, and this is asked with every key that is typed.
  const isChanged = useMemo(() => Boolean(current && !(used && isSameForm(used, current))), [used, current]);
  // The notice stays away once it was closed, and while the chosen outcome brings a form of its
  // own. These are asked outside the memo because they can change while both templates stay the
  // same.
  return isChanged && !call.closeFormChange && isServiceFormUsed(call);
}

/** While the phone leads through the worklist. */
function CasesToComplete({ cardMode, count }: { cardMode?: number; count: number | null }): ReactElement | null {
  // A `cardMode` of 0 counts like a missing one: nothing is shown.
  if (!cardMode) return null;
  return (
    <span>
      {count} case{count !== null && count > 1 && "s"} to complete in worklist
    </span>
  );
}
