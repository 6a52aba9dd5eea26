/*
 * Offers the sort orders in a menu whose button names the order in force. It keeps no state: a
 * click reports the new value, and the label and the check mark move once that value comes back as
 * the sortBy prop.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import type { InboxListFilter } from "../../../common/records/cases/ServiceInbox";
import { sortTypes } from "./choices";
import classes from "./ServiceSharedInbox.module.css";

type SelectDropdownProps = {
  sortBy: InboxListFilter["sortBy"];
  onUpdateFilter: (changes: Pick<InboxListFilter, "sortBy">) => void;
};

export function SelectDropdown({ sortBy, onUpdateFilter }: SelectDropdownProps): ReactElement {
  return (
    <MenuButton
      placement="bottomLeft"
      selected={sortBy}
      items={sortTypes.map(({ label, value }) => ({
        key: value,
        label,
        icon: <i className={`fa fa-fw ${value === sortBy ? "fa-check" : ""}`} aria-hidden="true" />,
        // Reports the order even if it is the one in force, so a repeated choice goes to the
        // caller as well.
        onClick: () => onUpdateFilter({ sortBy: value }),
      }))}
    >
      <Button className={classes.order} icon={<i className="fa fa-list-ul" aria-hidden="true" />}>
        Sort cases by: {sortTypes.find(({ value }) => value === sortBy)?.label}
      </Button>
    </MenuButton>
  );
}
