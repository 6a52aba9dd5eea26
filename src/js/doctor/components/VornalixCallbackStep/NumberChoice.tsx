/*
 * Offers the referrer another number to be called on. Without a choice it is a single button for
 * adding one; otherwise a menu lists the other numbers, with the entry for adding last.
 */
import { Button, Dropdown } from "antd";
import type { ReactElement } from "react";
import { useMenuFocus } from "../../../common/utils/screen/useMenuFocus";
import { formatPhoneNumber } from "./callbackNumbers";

type NumberChoiceProps = {
  /** All but the one that is chosen. */
  others: string[];
  /** The referrer has further numbers, so there is something to choose from. */
  hasChoice: boolean;
  onChoose: (phoneNumber: string) => void;
  onAdd: () => void;
};

export function NumberChoice({ others, hasChoice, onChoose, onAdd }: NumberChoiceProps): ReactElement {
  // Stands before the early return because React needs the same hooks in the same order at every
  // render.
  const menuFocus = useMenuFocus();
  if (!hasChoice) {
    return (
      <Button type="link" icon={<i className="fa fa-plus" aria-hidden="true" />} onClick={onAdd}>
        Add new number
      </Button>
    );
  }
  // Only the label is formatted; onChoose gets the number exactly as it came in, so the owner can
  // find it again in its list.
  const numbers = others.map((number) => ({
    key: number,
    label: formatPhoneNumber(number),
    onClick: () => onChoose(number),
  }));
  const items = [...numbers, { type: "divider" as const }, { key: "new", label: "Add new number...", onClick: onAdd }];
  return (
    <Dropdown
      trigger={["click"]}
      autoFocus
      onOpenChange={menuFocus.onOpenChange}
      menu={{ items, onClick: menuFocus.onClick }}
    >
      <Button ref={menuFocus.button} type="link" icon={<i className="fa fa-phone" aria-hidden="true" />}>
        Select another number <i className="fa fa-caret-down" aria-hidden="true" />
      </Button>
    </Dropdown>
  );
}
