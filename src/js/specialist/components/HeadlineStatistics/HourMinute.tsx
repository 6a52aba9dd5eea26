import type { ElementType, ReactElement } from "react";

type HourMinuteProps = {
  /** Nothing is shown for what is no duration. */
  minutes: number | null | undefined;
  /** Carries the units. */
  Label?: ElementType;
};

/** 125 minutes as 2 hr 5 min. */
export function HourMinute({ minutes, Label = "small" }: HourMinuteProps): ReactElement | null {
  if (minutes === undefined || !(Number(minutes) >= 0)) return null;
  const [hours, rest] = [Math.floor(Number(minutes) / 60), Math.floor(Number(minutes) % 60)];
  return (
    <>
      {hours > 0 && (
        <>
          {hours}
          <Label>hr</Label>{" "}
        </>
      )}
      {rest}
      <Label>min</Label>
    </>
  );
}
