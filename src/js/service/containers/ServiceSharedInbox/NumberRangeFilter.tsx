/*
 * Lets the user enter a lower and an upper number of hours and reports both together. What is
 * typed stays a draft in local state until Confirm, whereas Clear empties both fields and reports
 * at once.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { NumberBox } from "../../components/NumberBox";
import classes from "./ServiceSharedInbox.module.css";

type Bounds = { start: number | null; end: number | null };

type NumberRangeFilterProps = Bounds & { onUpdateFilter: (bounds: Bounds) => void };

const HIGHEST = 10_000;

/** Hours between two bounds, of which either may be left open. */
export function NumberRangeFilter({ start, end, onUpdateFilter }: NumberRangeFilterProps): ReactElement {
  // The props give the starting values alone; a later change of them does not reach a mounted
  // filter.
  const [bounds, setBounds] = useState<Bounds>({ start, end });
  const clear = (): void => {
    const none = { start: null, end: null };
    setBounds(none);
    // Passes the new object, because bounds still holds the old values until the next render.
    onUpdateFilter(none);
  };
  const field = (bound: keyof Bounds, label: string): ReactElement => (
    <NumberBox
      aria-label={label}
      min={0}
      max={HIGHEST}
      value={bounds[bound]}
      onChange={(typed) => setBounds({ ...bounds, [bound]: hoursIn(typed) })}
    />
  );
  return (
    <div className={classes.range}>
      {field("start", "At least so many hours")}
      <span>-</span>
      {field("end", "At most so many hours")}
      <Button type="link" onClick={clear}>
        Clear
      </Button>
      <Button type="primary" onClick={() => onUpdateFilter(bounds)}>
        Confirm
      </Button>
    </div>
  );
}

/**
 * An empty field means no bound. Other input is rounded and kept within the limits: "2.6" gives 3,
 * "-4" gives 0 and "20000" gives 10,000.
 */
const hoursIn = (typed: string): number | null =>
  typed ? Math.min(Math.max(Math.round(Number(typed)), 0), HIGHEST) : null;
