import { Dropdown } from "antd";
import { type ReactElement, useState } from "react";
import { useMenuFocus } from "../../../utils/screen/useMenuFocus";
import type { MenuButtonProps } from ".";

const CURRENT = { "aria-current": true };

/** Whoever goes through the page by its regions finds the menu in that of its button. */
const regionOf = (button: HTMLElement): HTMLElement => button.closest("main") ?? document.body;

/** A menu that begins open, and its button. */
export function OpenedMenu({ items, selected, children, ...look }: MenuButtonProps): ReactElement {
  const [isOpen, setIsOpen] = useState(true);
  const { button, onClick, onOpenChange } = useMenuFocus();
  return (
    <Dropdown
      ref={button}
      {...look}
      trigger={["click"]}
      autoFocus
      // While it unfolds, an entry slips away under the pointer, and the press on it is lost.
      transitionName=""
      getPopupContainer={regionOf}
      menu={{
        items: items.map((item) => (selected && item?.key === selected ? { ...item, ...CURRENT } : item)),
        onClick,
        selectedKeys: selected ? [selected] : [],
      }}
      open={isOpen}
      onOpenChange={(open) => {
        setIsOpen(open);
        onOpenChange(open);
      }}
    >
      {children}
    </Dropdown>
  );
}
