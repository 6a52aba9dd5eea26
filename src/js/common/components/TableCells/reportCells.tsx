import { Button } from "antd";
import dayjs from "dayjs";
import type { ReactElement } from "react";
import type { CellProps } from "../lists/PagedTable/column";
import { Glyph, RowControl } from "./blocks";
import classes from "./reportCells.module.css";
import type { CaseRow } from "./rows";
import { isPatientQuestionnaire, QuestionnaireGlyph } from "./typeCells";

type ReportEntries = {
  onReadReport?: (call: CaseRow) => void;
  /** In lists of those who wrote the report: reading it there is not the referrer's reading. */
  ignoreReadFlag?: boolean;
  /** Takes back a report that has not gone out yet. */
  onCancelSubmission?: (call: CaseRow) => void;
};

/** The report as a button, or in its place what kind of case waits for one. */
export function ReportCell({ rowData: { raw }, metadata }: CellProps<CaseRow, ReportEntries>): ReactElement {
  const { onReadReport, ignoreReadFlag, onCancelSubmission } = metadata;
  const summary = raw.get("summary");
  if (!summary) {
    if (!raw.get("summaryQueued")) return <AwaitedReport raw={raw} />;
    return (
      <RowControl>
        {onCancelSubmission ? (
          <button type="button" className={classes.report} onClick={() => onCancelSubmission(raw)}>
            <AwaitedReport raw={raw} />
          </button>
        ) : (
          <AwaitedReport raw={raw} />
        )}
      </RowControl>
    );
  }

  const isRead = summary.get("readByRequester");
  const read = (): void => onReadReport?.(ignoreReadFlag ? raw : raw.set("readByRequester", true));
  return (
    <RowControl>
      <button
        type="button"
        className={classes.report}
        title={isRead ? `Report read by ${raw.get("doctor")?.get("name")}` : undefined}
        onClick={read}
      >
        {isRead || ignoreReadFlag ? (
          <Glyph name="fa-file-text-o" label="Report" />
        ) : (
          <Glyph name="markunread" label="Unread report" className={classes.unread} />
        )}
        {isRead && ignoreReadFlag && <Glyph name="fa-check-circle" className={classes.tick} />}
      </button>
    </RowControl>
  );
}

function AwaitedReport({ raw }: { raw: CaseRow }): ReactElement {
  if (raw.get("type") === "HISTORICAL") return <Glyph name="fa-history" label="Historical case" />;
  // Among those that patients have answered nothing else tells it apart.
  if (raw.get("questionnaire")?.get("isExpired")) return <Glyph name="fa-chain-broken" label="Link expired" />;
  if (isPatientQuestionnaire(raw)) return <QuestionnaireGlyph />;
  return <Glyph name="border_color" label="No report yet" />;
}

/** In the place of the case's type in lists of answered cases. */
export const TypeWithReportCell = ReportCell;

const DAYS_TO_ASK = 2;

type QuestionEntries = { onShowFurtherQuestion?: (call: CaseRow) => void };

/** A recent report on a written case can be asked about, once. */
export function AddQuestionCell({
  rowData: { raw },
  metadata: { onShowFurtherQuestion },
}: CellProps<CaseRow, QuestionEntries>): ReactElement | null {
  const submitted = raw.get("summarySubmittedTimestamp");
  const isRecent = !submitted || !dayjs().isAfter(dayjs(submitted).add(DAYS_TO_ASK, "day"));
  if (!onShowFurtherQuestion || raw.get("type") !== "TEXT" || raw.get("clarified") || !isRecent) return null;
  return (
    <RowControl>
      <Button
        type="text"
        size="small"
        title="Add Further Questions"
        icon={<Glyph name="fa-plus-circle" />}
        onClick={() => onShowFurtherQuestion(raw)}
      />
    </RowControl>
  );
}
