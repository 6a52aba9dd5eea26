import { List } from "immutable";
import type { Persistent } from "../../../../common/utils/store/persistent";
import type { ConfiguredNode, NodeFields } from "../../../utils/configurationNode";

/** The settings that are lists. A node's own one replaces the inherited one as a whole. */
export type ListKey = {
  [Key in keyof NodeFields]-?: NonNullable<NodeFields[Key]> extends readonly unknown[] ? Key : never;
}[keyof NodeFields];

type ItemsOf<Key extends ListKey> = Persistent<NonNullable<NodeFields[Key]>>;

/** Empty while the list is inherited. */
export function ownList<Key extends ListKey>(node: ConfiguredNode, key: Key): ItemsOf<Key> {
  return (node.get(key) ?? List()) as ItemsOf<Key>;
}

/** The first equal item, replaced; a list that lacks it stays as it is. */
export function withChanged<Item>(list: List<Item>, item: Item, change: (item: Item) => Item): List<Item> {
  const index = list.indexOf(item);
  return index < 0 ? list : list.set(index, change(item));
}

export function without<Item>(list: List<Item>, item: Item): List<Item> {
  const index = list.indexOf(item);
  return index < 0 ? list : list.delete(index);
}
