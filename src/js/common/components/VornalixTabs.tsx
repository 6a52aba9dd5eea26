import { type ComponentProps, Fragment, type ReactElement, useState } from "react";
import { mayLeave } from "../utils/unsavedWork";
import { Tabs } from "./Tabs";

type VornalixTabsProps = Pick<ComponentProps<typeof Tabs<string>>, "items"> & {
  /** What is written in a tab goes with it: its writer is asked first. */
  endsWork?: boolean;
};

/** The strip of tabs of the management screens; the first one is open at first. */
export function VornalixTabs({ items, endsWork = false }: VornalixTabsProps): ReactElement {
  const [{ shown, opened }, setOpen] = useState({ shown: items[0]?.key ?? "", opened: 0 });
  const show = async (key: string): Promise<void> => {
    if (!endsWork || (await mayLeave())) setOpen({ shown: key, opened: opened + 1 });
  };
  const fresh = items.map((item) => ({ ...item, children: <Fragment key={opened}>{item.children}</Fragment> }));
  return <Tabs type="strip" items={fresh} shown={shown} onChange={show} />;
}
