/*
 * Small cells for the inbox tables, each drawn from one row and without state of its own. Some
 * need the full row of a case, while others get by with the few fields that deleted cases also
 * have, so that all the tables can share them.
 */
import { Popover } from "antd";
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { MomentCell } from "../../../common/components/lists/FilteredCases/cells";
import { PopoverContent } from "../../../common/components/lists/FilteredCases/listBlocks";
import { Note } from "../../../common/components/TableCells/blocks";
import type { PracticeInboxEntry } from "../../../common/records/cases/PracticeInbox";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";

export type Row = Persistent<PracticeInboxEntry>;
type RowProps = { row: Row };

/** What is told of every case, also of a deleted one. */
type Told = Pick<PracticeInboxEntry, "doctorAssistant" | "doctorName" | "doctorDesc" | "pathway" | "triageHub">;
/**
 * Asks only for a getter over the told fields, so rows that lack the rest of an entry fit as well.
 */
type CaseProps = { row: Holding<{ [Key in keyof Told]: Persistent<Told[Key]> }> };

/** When a case was sent; by whom, is told beside it. */
export function Submission({ row, time }: CaseProps & { time: number | null | undefined }): ReactElement {
  // An assistant takes precedence over the doctor, and name and job title are taken from the same
  // person, so the two are never mixed.
  const assistant = row.get("doctorAssistant");
  const [name, jobTitle] = assistant
    ? [assistant.get("name"), assistant.get("introduction")]
    : [row.get("doctorName"), row.get("doctorDesc")];
  const submitter = (
    <PopoverContent>
      <div className="assistant-label">Case submitted by:</div>
      <div className="assistant-content">
        {name}
        {jobTitle && ` (${jobTitle})`}
      </div>
    </PopoverContent>
  );
  return (
    <Popover content={submitter}>
      <span>
        <MomentCell time={time} />
      </span>
    </Popover>
  );
}

export function HoursAgo({ row }: RowProps): ReactElement {
  // Whole hours, cut off and not rounded: 119 minutes count as 1. The number is worked out on
  // render and doesn't advance by itself.
  return <span>{dayjs().diff(row.get("postedDate"), "hour")} hours ago</span>;
}

export function PathwayAtService({ row }: RowProps): ReactElement {
  // Missing parts are dropped before joining, so no separator is left dangling when only one of
  // the two is known.
  const place = [row.get("hospital"), row.get("departmentCcg")].filter(Boolean).join(" , ");
  return (
    <CustomTooltip title={place}>
      <div>
        {row.get("pathway")}
        <Note>{row.get("department")}</Note>
      </div>
    </CustomTooltip>
  );
}

/** Deleted cases don't tell which service they went to. */
export function PathwayAlone({ row }: CaseProps): ReactElement {
  const triageHub = row.get("triageHub");
  return (
    <div>
      {row.get("pathway")}
      {triageHub && <Note>( {triageHub} )</Note>}
    </div>
  );
}
