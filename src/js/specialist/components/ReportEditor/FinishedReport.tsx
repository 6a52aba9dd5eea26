import { type ReactElement, useEffect, useRef } from "react";
import { useAnomaliesAlert } from "../../../common/components/ReportPreview/useAnomaliesAlert";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { SpecialistReportPreview } from "../SpecialistReportPreview";
import classes from "./ReportEditor.module.css";

/** The report as its referrer will read it: from the top, however far down the form was left. */
export function FinishedReport({ call, dispatch }: { call: OpenCase; dispatch: Dispatch }): ReactElement {
  const top = useRef<HTMLDivElement>(null);
  useAnomaliesAlert(call, dispatch);
  useEffect(() => {
    top.current?.scrollIntoView();
  }, []);
  return (
    <div ref={top} className={classes.finished}>
      <SpecialistReportPreview call={call} includeDraft dispatch={dispatch} />
    </div>
  );
}
