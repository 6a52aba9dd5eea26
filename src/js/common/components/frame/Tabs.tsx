import {
  type KeyboardEvent,
  memo,
  type ReactElement,
  type ReactNode,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { classNames } from "../../utils/screen/styled";
import { useFadingEnds } from "../../utils/screen/useFadingEnds";
import classes from "./Tabs.module.css";

type Tab<Key extends string> = {
  key: Key;
  label: ReactNode;
  children: ReactNode;
  /** A press on the open tab opens it again: others add to what it shows. */
  reopens?: boolean;
  /** It stays as it was left, from when it is first opened. */
  keeps?: boolean;
};

type TabsProps<Key extends string> = {
  items: Tab<Key>[];
  /** None, when it is none of the items'. */
  shown: Key | undefined;
  onChange: (key: Key) => void;
  /**
   * Cards on the edge of what they show, words in the middle above it, a strip of words from its left edge on, or a list
   * beside it.
   */
  type?: "cards" | "words" | "strip" | "list";
  className?: string;
};

/** So much of a strip beside the chosen tab is in sight, too: the strip fades there when it goes on. */
const FADING = 48;

const STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 };
const LIST_STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 };

/** A few tabs for a page's first screen: the toolkit's bring menus for those that don't fit. */
export function Tabs<Key extends string>(props: TabsProps<Key>): ReactElement {
  const { items, shown, onChange, type = "words", className } = props;
  const id = useId();
  const steps = type === "list" ? LIST_STEPS : STEPS;
  const position = items.findIndex(({ key }) => key === shown);
  const shownItem = items[position];
  const entry = shownItem ?? items[0];
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => keepInSight(list.current, position), [position]);
  useFadingEnds(list, `${id}-${items[0]?.key}`, `${id}-${items.at(-1)?.key}`);
  const [opened, setOpened] = useState<(Key | undefined)[]>([shown]);
  if (shownItem?.keeps && !opened.includes(shown)) setOpened([...opened, shown]);

  /** Arrows lead from tab to tab; only a press chooses one. */
  function moveFocus(event: KeyboardEvent<HTMLElement>): void {
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    const tabs = [...event.currentTarget.querySelectorAll<HTMLElement>("[role=tab]")];
    const position = tabs.indexOf(document.activeElement as HTMLElement) + step;
    const next = tabs.at(position % tabs.length);
    next?.focus();
    scrollTo(event.currentTarget, next);
  }

  return (
    <div className={classNames(type === "list" && classes.beside, className)}>
      <div
        ref={list}
        role="tablist"
        aria-orientation={type === "list" ? "vertical" : undefined}
        className={classNames(classes.tabs, classes[type])}
        onKeyDown={moveFocus}
      >
        {items.map(({ key, label, reopens }) => (
          <button
            key={key}
            type="button"
            role="tab"
            className={classes.tab}
            id={`${id}-${key}`}
            aria-selected={key === shown}
            aria-controls={`${id}-panel`}
            tabIndex={key === entry?.key ? 0 : -1}
            onClick={() => (reopens || key !== shown) && onChange(key)}
          >
            {label}
          </button>
        ))}
      </div>
      {items
        .filter(({ key, keeps }) => key === shown || (keeps && opened.includes(key)))
        .map(({ key, children }) => (
          <div
            key={key}
            role="tabpanel"
            hidden={key !== shown}
            id={key === shown ? `${id}-panel` : undefined}
            aria-labelledby={`${id}-${key}`}
          >
            <Content isShown={key === shown}>{children}</Content>
          </div>
        ))}
    </div>
  );
}

/** While it is out of sight it is not drawn. */
const Content = memo(
  ({ children }: { isShown: boolean; children: ReactNode }) => children,
  (_former, { isShown }) => !isShown,
);

/** Also when it gets narrower, or comes into sight itself. */
function keepInSight(list: HTMLElement | null, position: number): (() => void) | undefined {
  if (!list) return undefined;
  const observer = new ResizeObserver(() => scrollTo(list, list.children[position]));
  observer.observe(list);
  return () => observer.disconnect();
}

/** A long list must not hide what is chosen in it. The page stays where it is. */
function scrollTo(list: HTMLElement, tab: Element | undefined): void {
  if (!(tab instanceof HTMLElement)) return;
  const lowest = tab.offsetTop + tab.offsetHeight - list.clientHeight;
  list.scrollTop = Math.max(lowest, Math.min(list.scrollTop, tab.offsetTop));
  const rightmost = tab.offsetLeft + tab.offsetWidth + FADING - list.clientWidth;
  list.scrollLeft = Math.max(rightmost, Math.min(list.scrollLeft, tab.offsetLeft - FADING));
}
