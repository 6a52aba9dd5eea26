/*
 * Puts together the panel that narrows a report by days, training cases, role and people. All that
 * is chosen is read from the organisation's slice, and each change goes out as an action, so the
 * controls show it once the slice comes back changed. The role buttons and the list of people get
 * the same people and the same chosen sets; the list narrows itself by role, while the buttons
 * need everybody for their counts.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import type { AnalyticsFilter, AnalyticsState, ReportingPeriod } from "../../../common/reducers/analytics";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import type { Period } from "../../../common/utils/times/periods";
import { shownPeriod } from "../../../common/utils/times/reportingPeriod";
import { PeriodFilter } from "../../../practice/containers/PracticeAnalytics/PeriodFilter";
import { PeopleList, type PeopleListProps } from "./PeopleList";
import classes from "./ReportFilter.module.css";
import { RoleButtons, type RoleButtonsProps } from "./RoleButtons";

type ReportFilterProps = {
  /** Offered for one click. */
  periods: readonly Period[];
  /** What is chosen: the organisation's slice. */
  chosen: Holding<Pick<AnalyticsState<unknown, unknown>, "period" | "analyticsParams">>;
  roles: RoleButtonsProps["roles"] | undefined;
  /** Everybody whose cases can be reported, whatever is chosen. */
  people: PeopleListProps["people"];
  /** Stands in their place when there are none. */
  nobody: string;
  /** The set of the page. */
  actions: PeopleListProps["actions"] &
    RoleButtonsProps["actions"] & {
      /**
       * Partial, because a single typed day is sent without the other.
       */
      UpdateAnalyticsPeriod: (period: Partial<ReportingPeriod>) => DeferredAction<unknown>;
      UpdateAnalyticsFilter: (filter: Pick<AnalyticsFilter, "training">) => DeferredAction<unknown>;
    };
  dispatch: Dispatch;
};

/**
 * The empty value stands for no filter: a training filter of null or undefined is shown as this
 * option, and choosing it sends null. The other two are the texts "false" and "true", not
 * booleans.
 */
const TRAINING_CASES: { value: "false" | "" | "true"; label: string }[] = [
  { value: "false", label: "Excludes training cases" },
  { value: "", label: "Includes training cases" },
  { value: "true", label: "Only training cases" },
];

/** What an organisation's figures are narrowed to: days, training cases and people. */
export function ReportFilter(props: ReportFilterProps): ReactElement {
  const { periods, chosen, roles, people, nobody, actions, dispatch } = props;
  const params = chosen.get("analyticsParams");
  // These are the days on the screen, which choosePeriod compares with to find out which one was
  // changed.
  const { start, end } = shownPeriod(chosen);
  const [chosenPeople, chosenRoles] = [params.get("selectedDoctors"), params.get("roles")];

  // Receives both days whichever was changed, and works out which of them to send.
  function choosePeriod({ from, to }: { from: string; to: string }): void {
    // An offered period counts as a choice of both days, even if one of them is already shown. Say
    // 1 to 31 January is shown: typing the 5th as first day sends the start alone, but pressing an
    // offered period of 5 to 31 January sends both.
    const isOffered = periods.some((offered) => offered.start === from && offered.end === to);
    // Who types the one day has not chosen the other, which goes on following the calendar.
    const days = {
      ...((isOffered || from !== start) && { start: from }),
      ...((isOffered || to !== end) && { end: to }),
    };
    // Spreading false adds nothing, so a day that was not chosen is absent from the object rather
    // than undefined. If neither was changed and the period is not offered, the object is empty
    // and is still dispatched.
    dispatch(actions.UpdateAnalyticsPeriod(days));
  }
  return (
    <DashboardPanel title="Report Filter" collapsible>
      <div className={classes.filter}>
        <PeriodFilter periods={periods} start={start} end={end} onUpdateDateFilter={choosePeriod} />
        <LabelledField label="Case filter">
          {(id) => (
            <PlainSelect
              id={id}
              className={classes.training}
              options={TRAINING_CASES}
              value={params.get("filter").get("training") ?? ""}
              onChange={(training) => dispatch(actions.UpdateAnalyticsFilter({ training: training || null }))}
            />
          )}
        </LabelledField>
        <hr className={classes.rule} />
        <RoleButtons
          roles={roles}
          people={people}
          chosenPeople={chosenPeople}
          chosenRoles={chosenRoles}
          actions={actions}
          dispatch={dispatch}
        />
        <PeopleList
          people={people}
          chosenPeople={chosenPeople}
          chosenRoles={chosenRoles}
          nobody={nobody}
          actions={actions}
          dispatch={dispatch}
        />
      </div>
    </DashboardPanel>
  );
}
