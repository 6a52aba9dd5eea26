import type { Id } from "../../../common/records/UserRecord";

/** What a list of check boxes works on: its owner keeps the selection and hears of the new one. */
export type Selection<Value extends Id = Id> = {
  selectItems: readonly Value[];
  onUpdateTypeFilter: (selected: Value[]) => void;
};

/** The selection without the value, or with it at the end. */
export function toggled<Value>(selected: readonly Value[], value: Value): Value[] {
  return selected.includes(value) ? selected.filter((item) => item !== value) : [...selected, value];
}
