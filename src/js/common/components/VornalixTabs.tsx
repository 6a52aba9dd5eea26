import { type ComponentProps, type ReactElement, useState } from "react";
import { mayLeave } from "../utils/unsavedWork";
import { Tabs } from "./Tabs";

type VornalixTabsProps = Pick<ComponentProps<typeof Tabs<string>>, "items"> & {
  /** What is written in a tab goes with it: its writer is asked first. */
  endsWork?: boolean;
};

/** The strip of tabs of the management screens; the first one is open at first. */
export function VornalixTabs({ items, endsWork = false }: VornalixTabsProps): ReactElement {
  const [shown, setShown] = useState(items[0]?.key ?? "");
  const show = async (key: string): Promise<void> => {
    if (!endsWork || (await mayLeave())) setShown(key);
  };
  return <Tabs type="strip" items={items} shown={shown} onChange={show} />;
}
