import type { Id } from "../../../common/records/people/UserRecord";

/** What a list of check boxes works on: its owner keeps the selection and hears of the new one. */
export type Selection<Value extends Id = Id> = {
  selectItems: readonly Value[];
  onUpdateTypeFilter: (selected: Value[]) => void;
};
