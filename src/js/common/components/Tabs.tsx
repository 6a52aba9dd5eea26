import { type KeyboardEvent, type ReactElement, type ReactNode, useId } from "react";
import { classNames } from "../utils/styled";
import classes from "./Tabs.module.css";

type Tab<Key extends string> = { key: Key; label: ReactNode; children: ReactNode };

type TabsProps<Key extends string> = {
  items: Tab<Key>[];
  shown: Key;
  onChange: (key: Key) => void;
  /** Cards on the edge of what they show, words in the middle above it, or a strip of words from its left edge on. */
  type?: "cards" | "words" | "strip";
  className?: string;
};

const STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 };

/** A few tabs for a page's first screen: the toolkit's bring menus for those that don't fit. */
export function Tabs<Key extends string>(props: TabsProps<Key>): ReactElement {
  const { items, shown, onChange, type = "words", className } = props;
  const id = useId();

  /** Arrows lead from tab to tab; only a press chooses one. */
  function moveFocus({ key, currentTarget }: KeyboardEvent<HTMLElement>): void {
    const tabs = [...currentTarget.querySelectorAll<HTMLElement>("[role=tab]")];
    const next = tabs.indexOf(document.activeElement as HTMLElement) + (STEPS[key] ?? 0);
    if (key in STEPS) tabs.at(next % tabs.length)?.focus();
  }

  return (
    <div className={className}>
      <div role="tablist" className={classNames(classes.list, classes[type])} onKeyDown={moveFocus}>
        {items.map(({ key, label }) => (
          <button
            key={key}
            type="button"
            role="tab"
            className={classes.tab}
            id={`${id}-${key}`}
            aria-selected={key === shown}
            aria-controls={`${id}-panel`}
            tabIndex={key === shown ? 0 : -1}
            onClick={() => key !== shown && onChange(key)}
          >
            {label}
          </button>
        ))}
      </div>
      <div key={shown} role="tabpanel" id={`${id}-panel`} aria-labelledby={`${id}-${shown}`}>
        {items.find(({ key }) => key === shown)?.children}
      </div>
    </div>
  );
}
