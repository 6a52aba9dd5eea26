import type { ComponentProps, ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { canTakeFocus } from "../../utils/screen/device";
import { ConversationList } from "../ConversationList";
import { CasePatientBanner } from "../patients/CasePatientBanner";
import { PatientInSight } from "../patients/PatientBanner/PatientInSight";
import { BarButton } from "../ReportPreview/BarButton";
import { PageHeader } from "../ReportPreview/PageHeader";
import classes from "./CaseHistory.module.css";

type CaseHistoryProps = Pick<ComponentProps<typeof ConversationList>, "dispatch" | "includeDraft" | "me"> & {
  call: CaseRecord;
};

/** Whose case it is, where it went, and all that was written since. */
export function CaseHistory(props: CaseHistoryProps): ReactElement {
  const { call, dispatch } = props;
  const { patient } = call;
  return (
    <div className={classes.history}>
      {patient?.patientRecord && <PatientInSight {...patient.patientRecord} type={patient.type} />}
      <PageHeader call={call} dispatch={dispatch} />
      <CasePatientBanner call={call} dispatch={dispatch} hideTopSection />
      <ConversationList {...props} canCopy />
    </div>
  );
}

type ViewSwitchProps = {
  showChat: boolean;
  onSwitch: () => void;
  /** There is no report to go back to. */
  chatOnly?: boolean;
  /** The history is also where the case is answered. */
  replyable?: boolean;
};

/** Turns a case's dialog from the report to the history and back. */
export function ViewSwitch({ showChat, onSwitch, chatOnly, replyable }: ViewSwitchProps): ReactElement {
  const history = replyable
    ? { icon: "reply", title: "Add further clinical information or images in reply" }
    : { icon: showChat ? "chat" : "chat_bubble_outline", title: "See history" };
  return (
    <div ref={goOnInOtherView} className={classes.viewSwitch}>
      {!chatOnly && <BarButton icon="description" title="Show report" pressed={!showChat} onClick={onSwitch} />}
      <BarButton {...history} pressed={showChat} onClick={onSwitch} />
    </div>
  );
}

/**
 * Each view has a bar of its own: the focus is not to be lost with the button that was pressed. Where the case is answered,
 * it goes on to the reply: what is typed at once would press the other bar's button with each blank.
 */
function goOnInOtherView(buttons: HTMLElement | null): () => void {
  return () => {
    if (!buttons?.contains(document.activeElement)) return;
    const dialog = buttons.closest("[role=dialog]");
    const find = (place: string) => dialog?.querySelector<HTMLElement>(place);
    queueMicrotask(() => {
      const reply = canTakeFocus() && find(`.${classes.reply}:not([hidden]) textarea`);
      (reply || find("[aria-pressed=true]"))?.focus({ preventScroll: true });
    });
  };
}
