/*
 * Shows one case in a dialog, either as its report or as the patient's banner with the
 * conversation. The persistent case is turned into a plain one, from which both the view and the
 * footer are chosen. The same footer goes into either view, so the rules for reminding and
 * releasing do not depend on which one is open. Sending, releasing and closing are left to the
 * owner's callbacks; the one state kept here is whether a reminder has just been sent.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type MouseEvent, type ReactElement, useMemo, useState } from "react";
import { ConversationList } from "../../../common/components/ConversationList";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { CasePatientBanner } from "../../../common/components/patients/CasePatientBanner";
import { PatientBannerZone1Col, RowLine } from "../../../common/components/patients/PatientBanner/blocks";
import { ShortField } from "../../../common/components/patients/PatientBanner/fields";
import type { CaseListEntry, CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { UserState } from "../../../common/reducers/user";
import { later } from "../../../common/utils/pages/later";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { isReminderRefused } from "./isReminderRefused";
import classes from "./ReviewQuestionsModal.module.css";

/**
 * The dynamic import keeps the report preview out of this module's static imports. The wrapped
 * loader is then used like any other component.
 */
const ReportPreviewModal = later(
  async () => (await import("../../../common/components/ReportPreviewModal")).ReportPreviewModal,
);

type ReviewQuestionsModalProps = {
  consultation: Persistent<CaseListEntry>;
  /** Who looks at the case. */
  me?: MapOf<UserState>;
  dispatch: Dispatch;
  onHide: () => void;
  /** Without it the case cannot be released. */
  onRelease?: () => void;
  onSendReminder?: (id: Id) => void;
  /** In place of the case's number. */
  title?: string;
  /** Say nothing of a recording that is still to come. */
  hideRecording?: boolean;
  /** An answered case opens as its report. */
  compeletedShowReport?: boolean;
  includeDraft?: boolean;
};

/** One case of a list, for those who look after it rather than answer it. */
export function ReviewQuestionsModal(props: ReviewQuestionsModalProps): ReactElement {
  const { consultation, me, dispatch, onHide, hideRecording, includeDraft } = props;
  // Memoised so that call stays the same object between renders until the consultation itself
  // changes.
  const call = useMemo(() => plain<CaseRecord>(consultation), [consultation]);
  const footer = <Footer {...props} call={call} />;
  // Both conditions are needed: an answered case without the flag goes on to the ordinary dialog,
  // and an unanswered one does so even with it.
  if (call.summary && props.compeletedShowReport) {
    return (
      <ReportPreviewModal call={call} includeDraft={includeDraft} onHide={onHide} dispatch={dispatch} footer={footer} />
    );
  }
  const isHistorical = call.type === "HISTORICAL";
  // A title from the owner wins over both defaults. Case 12 is otherwise headed "Outstanding Case
  // #12", or "Historical Case" if its type is HISTORICAL, in which case the number appears in the
  // body instead.
  const title = props.title ?? (isHistorical ? "Historical Case" : `Outstanding Case #${call.id}`);
  return (
    <Dialog size="lg" title={<DialogTitle onClose={onHide}>{title}</DialogTitle>} footer={footer} onDismiss={onHide}>
      {isHistorical && (
        <PatientBannerZone1Col>
          <RowLine>
            <ShortField label="Case Identifier:" value={String(call.id)} />
          </RowLine>
        </PatientBannerZone1Col>
      )}
      <CasePatientBanner call={call} dispatch={dispatch} hideTopSection={isHistorical} />
      <ConversationList call={call} me={me} dispatch={dispatch} hideRecording={hideRecording} />
    </Dialog>
  );
}

/**
 * Close is there in every state; the other two buttons depend on the case and on who is looking.
 */
function Footer({
  call,
  me,
  onHide,
  onRelease,
  onSendReminder,
}: ReviewQuestionsModalProps & { call: CaseRecord }): ReactElement {
  // A case with a summary counts as open again once it is clarified, which brings back the release
  // button for an answered case.
  const isOpen = !call.summary || call.clarified;
  // Without me nobody counts as the requester, so the reminder button is left out.
  const isRequester = me && isSameId(call.doctor?.id, me.get("id"));
  // Reminding needs an open case, a specialistId and the requester. Releasing needs an open case,
  // the specialist's id and an onRelease callback, but does not ask who the user is.
  return (
    <>
      {isOpen && call.specialistId && isRequester && <ReminderBtn call={call} onSendReminder={onSendReminder} />}
      {isOpen && onRelease && call.specialist?.id && (
        <Button danger className={classes.button} title="Release case" onClick={() => onRelease()}>
          Release Case
        </Button>
      )}
      <Button type="primary" className={classes.button} onClick={onHide}>
        Close
      </Button>
    </>
  );
}

type ReminderBtnProps = Pick<ReviewQuestionsModalProps, "onSendReminder"> & { call: CaseRecord };

function ReminderBtn({ call, onSendReminder }: ReminderBtnProps): ReactElement {
  // Lasts as long as this button is mounted. After the dialog is reopened, isReminderRefused has
  // to judge from the case's own dates.
  const [sentReminder, setSentReminder] = useState(false);
  const remind = (event: MouseEvent): void => {
    // Keeps the click from reaching handlers on elements around the button.
    event.stopPropagation();
    // Set before the callback and without waiting for a result, so a second click finds the button
    // disabled.
    setSentReminder(true);
    onSendReminder?.(call.id);
  };
  // Disabled without a callback, after a click, or while the waiting time of the case or of its
  // last reminder is still running.
  return (
    <Button
      danger
      className={classes.button}
      title={call.remindDate ? "A reminder has already been sent" : "Send reminder"}
      disabled={!onSendReminder || sentReminder || isReminderRefused(call)}
      onClick={remind}
    >
      Send Reminder
    </Button>
  );
}
