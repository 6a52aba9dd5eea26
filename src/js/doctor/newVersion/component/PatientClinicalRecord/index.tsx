/*
 * Shows what a patient's practice has on record, as an accordion that fetches only the section
 * being opened. The hook useCareRecord holds the state of the request, the last answer, the open
 * section and the dates asked for; the panel itself keeps just the days that were picked. A first
 * request for AVAILABILITY decides between nothing, a refusal text and the accordion. After that,
 * opening a heading, picking a day and retrying all go through searchRecordData, whose state
 * changes draw the panel again.
 */
import { Collapse } from "antd";
import type { Dayjs } from "dayjs";
import { memo, type ReactElement, useLayoutEffect, useRef, useState } from "react";
import { DateField } from "../../../../common/components/controls/DateField";
import { Html } from "../../../../common/components/controls/Html";
import { CollapsiblePanel } from "../../../../common/components/frame/CollapsiblePanel";
import { EmptyListNotice } from "../../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../../common/components/lists/Loaded";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import { cleanHtml } from "../../../../common/utils/texts/cleanHtml";
import { ISO_DATE } from "../../../../common/utils/times/dates";
import classes from "./PatientClinicalRecord.module.css";
import { type DateRange, lastThreeYears, Record_List } from "./Record_List";
import { refusalTexts } from "./refusalTexts";
import { AVAILABILITY, type CareRecordOwner, useCareRecord } from "./useCareRecord";

/** What the patient's own practice has on record, for as long as the practice and the service may share it. */
export const PatientClinicalRecord = memo(function PatientClinicalRecord(owner: CareRecordOwner) {
  // Nothing of one patient's record may stay for the next.
  return <RecordPanel key={owner.patientRecordId} {...owner} />;
});

/**
 * A new patientRecordId mounts this afresh, which empties the picked days and the hook's state and
 * asks for availability again.
 */
function RecordPanel(owner: CareRecordOwner): ReactElement | null {
  const { load, answer, activeKey, asked, searchRecordData } = useCareRecord(owner);
  /** In whichever section; a day that nobody has picked follows the calendar. */
  const [picked, setPicked] = useState<Partial<DateRange>>({});
  // A picked day overrides its default, and so does a picked null: with start set to null and end
  // untouched, the range is open at the start and ends today.
  const { start: startDate, end: endDate } = { ...lastThreeYears(), ...picked };

  const accordion = useRef<HTMLDivElement>(null);
  // A long section that closes above takes the pressed heading along.
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever scrolls on meanwhile is not brought back
  useLayoutEffect(() => {
    // The search stays inside the accordion, so no expanded heading around it can match. With
    // "nearest", a heading already in view does not move.
    accordion.current?.querySelector("[aria-expanded=true]")?.scrollIntoView({ block: "nearest" });
  }, [activeKey]);

  const refusal = answer && !answer.success && refusalTexts.get(answer.code);
  // Nothing is drawn before the first request has ended, nor for a refusal without a text. A first
  // request that failed outright has load but no answer, and goes on to the outer retry.
  if (!load || (answer && !answer.success && !refusal)) return null;

  function openSection([key]: string[]): void {
    // Pressing the open heading again hands over an empty list; the call without a key closes the
    // section and sends nothing.
    if (key === undefined) return void searchRecordData();
    // An undated section gets null for both ends, so no dates are sent: key "4" is Allergies,
    // which has no isDated.
    const { start = null, end = null } = Record_List[Number(key)]?.isDated ? lastThreeYears() : {};
    void searchRecordData(Number(key), start, end);
  }
  function pick(day: Partial<DateRange>): void {
    setPicked({ ...picked, ...day });
    // The setPicked above shows only in the next render, so the new day is laid over the present
    // range here as well.
    const { start, end } = { start: startDate, end: endDate, ...day };
    void searchRecordData(activeKey, start, end);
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
        onChange={(start) => pick({ start })}
      />
      to
      <DateField
        placeholder="End"
        format={ISO_DATE}
        value={asked.end}
        disabledDate={disabledEndDate}
        onChange={(end) => pick({ end })}
      />
    </div>
  );
  // The place in Record_List serves as key, activeKey and request at once. There is one answer for
  // all sections, so only the open one gets children, and it must wait for "loaded": until then
  // the answer may still be the former section's.
  const sections = Record_List.map(({ label, isDated }, key) => ({
    key: String(key),
    label,
    children: key === activeKey && (
      <>
        {isDated && pickers}
        <Loaded
          load={load}
          what={label.toLowerCase()}
          onRetry={() => searchRecordData(key, asked.start, asked.end)}
          waiting={WAITING}
        >
          {load === "loaded" && answer?.success && answer.html && <RecordDiv html={answer.html} />}
        </Loaded>
      </>
    ),
  }));

  // The outer Loaded counts as loaded once there is an answer. Otherwise each section's waiting or
  // failure would replace the whole accordion instead of showing inside its own section.
  return (
    <CollapsiblePanel header="GP Connect record" collapsible defaultExpanded>
      <Loaded
        load={answer ? "loaded" : load}
        what="GP Connect record"
        onRetry={() => searchRecordData(AVAILABILITY)}
        waiting={WAITING}
      >
        {refusal ? (
          <EmptyListNotice glyph="info-circle">{refusal}</EmptyListNotice>
        ) : (
          answer && (
            <Collapse
              ref={accordion}
              className={classes.sections}
              accordion
              size="small"
              activeKey={activeKey === undefined ? [] : [String(activeKey)]}
              items={sections}
              onChange={openSection}
            />
          )
        )}
      </Loaded>
    </CollapsiblePanel>
  );
}

const WAITING = (
  <EmptyListNotice glyph="hourglass-half">Please wait while we obtain GP Connect data...</EmptyListNotice>
);

/** A record can be long, and is cleaned only when it changes. */
const RecordDiv = memo(function RecordDiv({ html }: { html: string }) {
  return <Html className={`${classes.record} selectable-text`} message={cleanHtml(html)} onClick={openLinkOutside} />;
});
