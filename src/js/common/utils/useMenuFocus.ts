import type { MenuProps } from "antd";
import { type RefObject, useRef } from "react";

type MenuFocus = { button: RefObject<HTMLButtonElement | null>; onClick: NonNullable<MenuProps["onClick"]> };

/** For a menu and the button that opens it, which takes the focus after a choice: it would be lost with the menu. */
export function useMenuFocus(): MenuFocus {
  const button = useRef<HTMLButtonElement>(null);
  const onClick: MenuFocus["onClick"] = ({ domEvent }) => {
    // The rest of the key press would open the menu again.
    domEvent.preventDefault();
    button.current?.focus();
  };
  return { button, onClick };
}
