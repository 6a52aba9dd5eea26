/*
 * Wraps the shared `Tabs` in its card style with a smaller look. The caller holds the active key;
 * a selection is only reported through `onSelect`, typed to the keys of the given tabs.
 */
import type { ReactElement, ReactNode } from "react";
import { Tabs } from "../frame/Tabs";
import classes from "./SmallTabs.module.css";

type SmallTabsProps<Key extends string> = {
  activeKey: Key;
  onSelect: (key: Key) => void;
  tabs: { key: Key; title: ReactNode; children: ReactNode }[];
};

/** For a narrow panel. */
export function SmallTabs<Key extends string>({ activeKey, onSelect, tabs }: SmallTabsProps<Key>): ReactElement {
  return (
    <Tabs
      type="cards"
      className={classes.small}
      items={tabs.map(({ title, ...tab }) => ({ ...tab, label: title }))}
      shown={activeKey}
      onChange={onSelect}
    />
  );
}
