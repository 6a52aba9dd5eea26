import { Collapse } from "antd";
import type { Dayjs } from "dayjs";
import { memo, type ReactElement, useState } from "react";
import { CollapsiblePanel } from "../../../../common/components/CollapsiblePanel";
import { DateField } from "../../../../common/components/DateField";
import { EmptyListNotice } from "../../../../common/components/EmptyListNotice";
import { Html } from "../../../../common/components/Html";
import { cleanHtml } from "../../../../common/utils/cleanHtml";
import { ISO_DATE } from "../../../../common/utils/dates";
import { openLinkOutside } from "../../../../common/utils/openLinkOutside";
import classes from "./PatientClinicalRecord.module.css";
import { type DateRange, lastThreeYears, Record_List } from "./Record_List";
import { refusalTexts } from "./refusalTexts";
import { type CareRecordOwner, useCareRecord } from "./useCareRecord";

/** What the patient's own practice has on record, for as long as the practice and the service may share it. */
export const PatientClinicalRecord = memo(function PatientClinicalRecord(owner: CareRecordOwner) {
  // Nothing of one patient's record may stay for the next.
  return <RecordPanel key={owner.patientRecordId} {...owner} />;
});

function RecordPanel(owner: CareRecordOwner): ReactElement | null {
  const { answer, busy, activeKey, asked, searchRecordData } = useCareRecord(owner);
  /** As last picked, in whichever section. */
  const [{ start: startDate, end: endDate }, setPicked] = useState(lastThreeYears);

  if (!answer) return null;
  if (!answer.success) {
    const refusal = refusalTexts.get(answer.code);
    if (!refusal) return null;
    return (
      <CollapsiblePanel header="GP Connect record" collapsible defaultExpanded>
        <EmptyListNotice glyph="info-circle">{refusal}</EmptyListNotice>
      </CollapsiblePanel>
    );
  }

  function openSection([key]: string[]): void {
    const { start, end } = (key && Record_List[Number(key)]?.range) || {};
    void searchRecordData(key === undefined ? undefined : Number(key), start, end);
  }
  function pick(range: DateRange): void {
    setPicked(range);
    void searchRecordData(activeKey, range.start, range.end);
  }
  // A range the wrong way round would show a patient without medicines.
  const disabledStartDate = (day: Dayjs): boolean => endDate !== null && day.isAfter(endDate, "day");
  const disabledEndDate = (day: Dayjs): boolean => startDate !== null && !day.isAfter(startDate, "day");

  const pickers = (
    <div className={classes.range}>
      <DateField
        placeholder="Start"
        format={ISO_DATE}
        value={asked.start}
        disabledDate={disabledStartDate}
        onChange={(start) => pick({ start, end: endDate })}
      />
      to
      <DateField
        placeholder="End"
        format={ISO_DATE}
        value={asked.end}
        disabledDate={disabledEndDate}
        onChange={(end) => pick({ start: startDate, end })}
      />
    </div>
  );
  const sections = Record_List.map(({ label, range }, key) => ({
    key: String(key),
    label,
    children: key === activeKey && (
      <div className={classes.section}>
        {range && pickers}
        {busy ? (
          <EmptyListNotice glyph="hourglass-half">Please wait while we obtain GP Connect data...</EmptyListNotice>
        ) : (
          answer.html && <RecordDiv html={answer.html} />
        )}
      </div>
    ),
  }));

  return (
    <CollapsiblePanel header="GP Connect record" collapsible defaultExpanded>
      <Collapse
        accordion
        size="small"
        activeKey={activeKey === undefined ? [] : [String(activeKey)]}
        items={sections}
        onChange={openSection}
      />
    </CollapsiblePanel>
  );
}

/** A record can be long, and is cleaned only when it changes. */
const RecordDiv = memo(function RecordDiv({ html }: { html: string }) {
  return <Html className={classes.record} message={cleanHtml(html)} onClick={openLinkOutside} />;
});
