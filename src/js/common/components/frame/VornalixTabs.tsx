import { type ComponentProps, Fragment, type ReactElement, useState } from "react";
import { mayLeave } from "../../utils/typing/unsavedWork";
import { Tabs } from "./Tabs";

type VornalixTabsProps = Pick<ComponentProps<typeof Tabs<string>>, "items"> & {
  /** What is written in a tab goes with it: its writer is asked first. */
  endsWork?: boolean;
};

/** The strip of tabs of the management screens; the first one is open at first. */
export function VornalixTabs({ items, endsWork = false }: VornalixTabsProps): ReactElement {
  const [shown, setShown] = useState(items[0]?.key ?? "");
  const [reopened, setReopened] = useState<Record<string, number>>({});
  const show = async (key: string): Promise<void> => {
    if (endsWork && !(await mayLeave())) return;
    if (key === shown) setReopened((times) => ({ ...times, [key]: (times[key] ?? 0) + 1 }));
    setShown(key);
  };
  const fresh = items.map((item) => ({
    ...item,
    children: <Fragment key={reopened[item.key]}>{item.children}</Fragment>,
  }));
  return <Tabs type="strip" items={fresh} shown={shown} onChange={show} />;
}
