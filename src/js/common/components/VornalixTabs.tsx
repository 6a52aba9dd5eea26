import { type ComponentProps, type ReactElement, useState } from "react";
import { Tabs } from "./Tabs";

/** The strip of tabs of the management screens; the first one is open at first. */
export function VornalixTabs({ items }: Pick<ComponentProps<typeof Tabs<string>>, "items">): ReactElement {
  const [shown, setShown] = useState(items[0]?.key ?? "");
  return <Tabs type="strip" items={items} shown={shown} onChange={setShown} />;
}
