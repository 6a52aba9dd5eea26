/*
 * Shows the opened report in a preview and adds what depends on the reader: a notice when a
 * colleague still holds the case, and a button for an addendum where one is allowed. The preview
 * works on a plain copy, while the addendum check and its action take the persistent record.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import { BarButton } from "../../common/components/ReportPreview/BarButton";
import { ReportPreviewModal } from "../../common/components/ReportPreviewModal";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { UserState } from "../../common/reducers/user";
import { isReported } from "../../common/utils/cases/isReported";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import { getIsAddAddendum } from "../utils/getIsAddAddendum";

const { AddaddendumCase } = LiveCallActions.Actions;

type OpenedReportProps = { report: Persistent<CaseRecord>; me: MapOf<UserState>; dispatch: Dispatch };

/** The case whose report the specialist has opened. */
export function OpenedReport({ report, me, dispatch }: OpenedReportProps): ReactElement {
  // Converted again only when the record changes, so other renders hand the preview the same
  // object.
  const call = useMemo(() => plain<CaseRecord>(report), [report]);
  // The doctor's actions are loaded on closing, so the report hides once that import is done.
  const close = async (): Promise<void> => {
    const { MessageListActions } = await import("../../doctor/actions/MessageListActions");
    dispatch(MessageListActions.Actions.HideReport());
  };
  const holder = call.specialist;
  // With holder 7 and reader 9 the notice shows until the report is queued or sent. Without a
  // holder this is undefined, which React renders as nothing.
  const isHeld = holder && !isSameId(holder.id, me.get("id")) && !call.summaryQueued && !isReported(call);
  return (
    <ReportPreviewModal
      call={call}
      me={me}
      dispatch={dispatch}
      onHide={close}
      footer={isHeld && <p role="status">{holder.name} is working on this case. You can read it here.</p>}
      additionalButtons={
        getIsAddAddendum(report, me) && (
          <BarButton icon="edit" title="Add addendum" onClick={() => dispatch(AddaddendumCase({ call: report }))} />
        )
      }
    />
  );
}
