/*
 * Draws a select for one end of a period, translating between minutes after midnight outside and
 * the texts a select works with inside.
 */
import type { ComponentProps, ReactElement } from "react";
import { PlainSelect } from "../../common/components/controls/PlainSelect";
import { boundedTimeOptions, type Side, workingTimeLabel } from "../utils/workingTimeOptions";

type TimeSelectProps = Pick<ComponentProps<"select">, "id" | "aria-label"> & {
  /** Which end of a period is chosen; `other` is where the other one lies. */
  side: Side;
  /** Minutes after midnight. */
  value: number | null;
  other: number | null;
  onChange: (minute: number | null) => void;
};

export function TimeSelect({ side, value, other, onChange, ...attributes }: TimeSelectProps): ReactElement {
  const options = boundedTimeOptions(side, other).map(({ minute, disabled }) => ({
    value: String(minute),
    label: workingTimeLabel(minute),
    disabled,
  }));
  // Null is compared explicitly so that midnight, which is 0, stays a time and is not taken for
  // nothing chosen.
  const current = { value: String(value ?? ""), label: value === null ? "- select -" : workingTimeLabel(value) };
  // A value missing from the options is put in front, or the select could not show it. This is
  // also how "- select -" appears, and it goes once a listed time is chosen.
  const isListed = options.some((option) => option.value === current.value);
  return (
    <PlainSelect
      {...attributes}
      options={isListed ? options : [current, ...options]}
      value={current.value}
      onChange={(minute) => onChange(minute === "" ? null : Number(minute))}
    />
  );
}
