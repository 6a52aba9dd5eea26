import type { MenuProps } from "antd";
import { type RefObject, useRef } from "react";
import { refuseSecondClick } from "./refuseSecondClick";

type MenuFocus = {
  button: RefObject<HTMLButtonElement | null>;
  onClick: NonNullable<MenuProps["onClick"]>;
  onOpenChange: (open: boolean) => void;
};

/** For a menu and the button that opens it, which takes the focus when the menu closes: it would be lost with it. */
export function useMenuFocus(): MenuFocus {
  const button = useRef<HTMLButtonElement>(null);
  const onClick: MenuFocus["onClick"] = ({ domEvent }) => {
    // The rest of the key press would open the menu again.
    domEvent.preventDefault();
    button.current?.focus();
    refuseSecondClick();
  };
  // The toolkit's own return comes too late on Escape.
  const onOpenChange: MenuFocus["onOpenChange"] = (open) => {
    if (!open && document.activeElement?.closest("[role=menu]")) button.current?.focus();
  };
  return { button, onClick, onOpenChange };
}
