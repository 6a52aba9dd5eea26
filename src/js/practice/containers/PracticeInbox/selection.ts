import type { Id } from "../../../common/records/UserRecord";

/** What a list of check boxes works on: its owner keeps the selection and hears of the new one. */
export type Selection = {
  selectItems: readonly Id[];
  onUpdateTypeFilter: (selected: Id[]) => void;
};

/** The selection without the value, or with it at the end. */
export function toggled(selected: readonly Id[], value: Id): Id[] {
  return selected.includes(value) ? selected.filter((item) => item !== value) : [...selected, value];
}
