/*
 * Draws a row of filter buttons, each holding a control that shows its current choice from
 * `params` and dispatches a change. No choice is kept in this component: a change goes to the
 * store and comes back as new `params`. The choices for frequency and report type come from the
 * tables that the list's columns also read.
 */
import { Radio } from "antd";
import type { ReactElement } from "react";
import { FilterButton } from "../../../common/components/lists/FilteredCases/FilterButton";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type CheckboxItem, CheckboxList } from "../../../practice/containers/PracticeInbox/CheckboxList";
import { DateFilter } from "../../../practice/containers/PracticeInbox/DateFilter";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { ReportConfigQuery, ReportsState } from "../../reducers/reports";
import { DATE_TYPE, REPORT_DATA_TYPE } from "../ReportsComponent/reportTypes";
import { NextDateFilter } from "./NextDateFilter";

const { UpdateReportConfigParams } = VornalixAdminActions.Actions;

/**
 * The label is the word that the list's Frequency column shows, so "Weeks" is offered as "Weekly".
 */
const FREQUENCIES = DATE_TYPE.map(({ value, frequency }) => ({ value, label: frequency }));

/**
 * `null` means no narrowing and has to stay distinct from `false`, which asks for reports without
 * patient information. A plain truthiness check would merge the two.
 */
const WITH_PATIENTS = [
  { value: true, label: "Yes" },
  { value: false, label: "No" },
  { value: null, label: "All" },
];

type ReportFiltersProps = {
  /**
   * Holds immutable collections for the ticked lists, hence the `toArray` calls before they reach
   * the checkbox lists.
   */
  params: ReportsState["params"];
  allCcgs: CheckboxItem[];
  dispatch: Dispatch;
};

/** What the list of scheduled reports is narrowed to; nothing ticked narrows nothing. */
export function ReportFilters({ params, allCcgs, dispatch }: ReportFiltersProps): ReactElement {
  // Takes just the keys that a control changes, and the other filters stay as they were: after
  // ticking "Weekly", setting a last day sends both `dateType` and `nextTo`. A date filter passes
  // both of its ends together. The list also starts over from its first page, as the panel's test
  // checks with offset 0.
  const narrow = (filter: Partial<ReportConfigQuery>): unknown => dispatch(UpdateReportConfigParams(filter));
  return (
    <>
      <FilterButton glyph="sitemap" label="Filter by Parent ICB">
        <CheckboxList
          items={allCcgs}
          selectItems={params.get("ccgIds").toArray()}
          onUpdateTypeFilter={(ccgIds) => narrow({ ccgIds })}
        />
      </FilterButton>
      <FilterButton glyph="refresh" label="Filter by Frequency">
        <CheckboxList
          items={FREQUENCIES}
          selectItems={params.get("dateType").toArray()}
          onUpdateTypeFilter={(dateType) => narrow({ dateType })}
        />
      </FilterButton>
      <FilterButton glyph="edit" label="Filter by Report Type">
        <CheckboxList
          items={REPORT_DATA_TYPE}
          selectItems={params.get("reportType").toArray()}
          onUpdateTypeFilter={(reportType) => narrow({ reportType })}
        />
      </FilterButton>
      <FilterButton glyph="calendar" label="Filter by Last Report Sent">
        <DateFilter
          start={params.get("lastFrom")}
          end={params.get("lastTo")}
          onUpdateDateFilter={({ from, to }) => narrow({ lastFrom: from, lastTo: to })}
        />
      </FilterButton>
      <FilterButton glyph="calendar" label="Filter by Next Report">
        <NextDateFilter
          start={params.get("nextFrom")}
          end={params.get("nextTo")}
          onUpdateDateFilter={({ from, to }) => narrow({ nextFrom: from, nextTo: to })}
        />
      </FilterButton>
      <FilterButton glyph="user" label="Filter by Including PID">
        <Radio.Group
          vertical
          options={WITH_PATIENTS}
          value={params.get("includePatient")}
          onChange={({ target }) => narrow({ includePatient: target.value })}
        />
      </FilterButton>
    </>
  );
}
