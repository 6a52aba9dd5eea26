import { Popover } from "antd";
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/CustomTooltip";
import { MomentCell } from "../../../common/components/FilteredCases/cells";
import { PopoverContent } from "../../../common/components/FilteredCases/listBlocks";
import { Note } from "../../../common/components/TableCells/blocks";
import type { PracticeInboxEntry } from "../../../common/records/PracticeInbox";
import type { Persistent } from "../../../common/utils/persistent";

export type Row = Persistent<PracticeInboxEntry>;
type RowProps = { row: Row };

/** When a case was sent; by whom, is told beside it. */
export function Submission({ row }: RowProps): ReactElement {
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
        <MomentCell time={row.get("postedDate")} />
      </span>
    </Popover>
  );
}

export function HoursAgo({ row }: RowProps): ReactElement {
  return <span>{dayjs().diff(row.get("postedDate"), "hour")} hours ago</span>;
}

export function PathwayAtService({ row }: RowProps): ReactElement {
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
export function PathwayAlone({ row }: RowProps): ReactElement {
  const triageHub = row.get("triageHub");
  return (
    <div>
      {row.get("pathway")}
      {triageHub && <Note>( {triageHub} )</Note>}
    </div>
  );
}
