/*
 * Lists people with a bar for one of their figures. The caller names the figure, and the type
 * parameter ties that name to a number that the people must have. The type assertion at the end is
 * there because memo loses the type parameter of the component.
 */
import type { List } from "immutable";
import { memo, type ReactElement } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import type { Holding } from "../../../../common/utils/store/holding";
import { BarLabel, VerticalBarChart } from "../../VerticalBarChart";

type CountedPerson<Figure extends string> = Holding<
  { doctor: string; introduction?: string | null } & Record<Figure, number>
>;

type PeoplePanelProps<Figure extends string> = {
  title: string;
  /**
   * Passed on to the chart as it comes; whoever should not appear has to be filtered out by the
   * caller.
   */
  people: List<CountedPerson<Figure>>;
  /**
   * Has to be a key of the people, such as hours for a list that holds hours worked.
   */
  figure: Figure;
  /** What is counted. */
  label: string;
  emptyLabel?: string;
  defaultCollapsed?: boolean;
};

/** People ranked by one of their figures. */
export const PeoplePanel = memo(function PeoplePanel<Figure extends string>({
  title,
  people,
  figure,
  label,
  emptyLabel,
  defaultCollapsed,
}: PeoplePanelProps<Figure>) {
  return (
    <DashboardPanel title={title} collapsible defaultCollapsed={defaultCollapsed}>
      <VerticalBarChart
        data={people}
        dataProperty={figure}
        label={label}
        renderItem={(person) => <BarLabel name={person.get("doctor")} detail={person.get("introduction")} />}
        emptyLabel={emptyLabel}
      />
    </DashboardPanel>
  );
}) as <Figure extends string>(props: PeoplePanelProps<Figure>) => ReactElement;
