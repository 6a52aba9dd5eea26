import { List } from "immutable";
import { withEdits } from "./withEdits";

/** The latest list, with what somebody has added to the one on their screen, and without what they have taken away. */
export function withChoices<Item>(latest: Item[], shown: Item[], chosen: Item[]): Item[] {
  return withEdits(List(latest), List(shown), List(chosen), ({ own }) => own).toArray();
}
