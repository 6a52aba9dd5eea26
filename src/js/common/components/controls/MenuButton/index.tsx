import type { DropdownProps, MenuProps } from "antd";
import { cloneElement, type ReactElement, useState } from "react";
import { later } from "../../../utils/pages/later";

export type MenuButtonProps = Pick<DropdownProps, "placement" | "classNames"> & {
  items: NonNullable<MenuProps["items"]>;
  /** The entry that holds now. */
  selected?: string;
  /** The button that opens the menu. */
  children: ReactElement<{ onClick?: () => void }>;
};

const OpenedMenu = later(async () => (await import("./OpenedMenu")).OpenedMenu, {
  meanwhile: ({ children }: MenuButtonProps) => children,
});

/** A button with a menu, which the page does not start with. */
export function MenuButton(props: MenuButtonProps): ReactElement {
  const [wasOpened, setWasOpened] = useState(false);
  if (wasOpened) return <OpenedMenu {...props} />;
  return cloneElement(props.children, { onClick: () => setWasOpened(true) });
}
