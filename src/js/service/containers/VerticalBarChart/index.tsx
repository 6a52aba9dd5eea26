import type { ReactElement, ReactNode } from "react";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { later } from "../../../common/utils/pages/later";
import type { Holding } from "../../../common/utils/store/holding";
import classes from "./VerticalBarChart.module.css";

export { BarLabel } from "./BarLabel";

const RankedBars = later(async () => (await import("./RankedBars")).RankedBars, { ahead: false });

type VerticalBarChartProps<Property extends string, Entry> = {
  data: Iterable<Entry>;
  /** The number that the entries are ranked by. */
  dataProperty: Property;
  /** What is counted. */
  label: string;
  /** What stands beside an entry's bar: a `BarLabel`. */
  renderItem: (entry: Entry) => ReactNode;
  /** Needed where there may be no entries. */
  emptyLabel?: string;
};

/** Ranks entries by one of their numbers, the largest at the bottom. */
export function VerticalBarChart<Property extends string, Entry extends Holding<Record<Property, number>>>({
  data,
  dataProperty,
  label,
  renderItem,
  emptyLabel,
}: VerticalBarChartProps<Property, Entry>): ReactElement {
  const ranked = [...data].sort((one, other) => one.get(dataProperty) - other.get(dataProperty));
  if (ranked.length === 0) return <EmptyListNotice glyph="info-circle">{emptyLabel}</EmptyListNotice>;
  const values = ranked.map((entry) => Math.round(entry.get(dataProperty)));
  return (
    <div className={classes.chart}>
      <ol className={classes.entries} aria-label={label}>
        {ranked.map((entry, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: entries have no ids, and hold nothing of their own
          <li key={place}>
            {renderItem(entry)}
            <span className="visually-hidden">{values[place]}</span>
          </li>
        ))}
      </ol>
      <div className={classes.bars} aria-hidden="true">
        <RankedBars label={label} values={values} />
      </div>
    </div>
  );
}
