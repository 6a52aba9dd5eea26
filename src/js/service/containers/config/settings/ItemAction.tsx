import { Button } from "antd";
import { type ReactElement, type ReactNode, useLayoutEffect, useRef } from "react";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import { firstClick } from "../../../../common/utils/screen/firstClick";
import { leaveFocusTo } from "../../../../common/utils/screen/leaveFocusTo";

type ItemActionProps = {
  title: string;
  /** Of Font Awesome: "fa-pencil". */
  icon?: string;
  disabled?: boolean;
  danger?: boolean;
  onClick: () => void;
  /** In words, where there is room for them. */
  children?: ReactNode;
};

const leaveFocusToItems = leaveFocusTo("[data-items]");

/** Something to do with one item of a list. When the item goes, the focus stays with what carries `data-items`. */
export function ItemAction({ title, icon, disabled, danger, onClick, children }: ItemActionProps): ReactElement {
  const button = useRef<HTMLButtonElement>(null);
  useLayoutEffect(() => leaveFocusToItems(button.current), []);
  return (
    <CustomTooltip title={title}>
      <Button
        ref={button}
        type="link"
        size="small"
        icon={icon && <i className={`fa ${icon}`} aria-hidden="true" />}
        aria-label={title}
        disabled={disabled}
        danger={danger}
        onClick={firstClick(onClick)}
      >
        {children}
      </Button>
    </CustomTooltip>
  );
}
