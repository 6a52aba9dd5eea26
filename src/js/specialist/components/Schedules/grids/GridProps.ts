import type { Id } from "../../../../common/records/people/UserRecord";
import type { NewSchedule, ScheduleEntry, WorkingHours } from "../../../../common/records/services/ScheduleEntry";

export type GridEntry = ScheduleEntry & { selected: boolean };

/** The default working day, and the ranges that the week's rows shade instead where there are any. */
export type OfficeHours = {
  workingHourFromMins?: number;
  workingHourToMins?: number;
  workingHours?: WorkingHours[];
};

export type GridProps = {
  /** "YYYY-MM-DD" */
  day: string;
  slots: GridEntry[];
  /** The shown range, in minutes after midnight. */
  from: number;
  to: number;
  workingHours: OfficeHours;
  serviceId?: Id;
  readOnly: boolean;
  onSelect: (slot: GridEntry) => void;
  onUpdateSchedule: (change: { id: Id; startTime: number; endTime: number }) => void;
  onCreate: (slot: NewSchedule) => void;
};
