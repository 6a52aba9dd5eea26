import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { CustomTooltip } from "../../../common/components/CustomTooltip";

type ItemActionProps = {
  title: string;
  /** Of Font Awesome: "fa-pencil". */
  icon?: string;
  disabled?: boolean;
  onClick: () => void;
  /** In words, where there is room for them. */
  children?: ReactNode;
};

/** Something to do with one item of a list. */
export function ItemAction({ title, icon, disabled, onClick, children }: ItemActionProps): ReactElement {
  return (
    <CustomTooltip title={title}>
      <Button
        type="link"
        size="small"
        icon={icon && <i className={`fa ${icon}`} aria-hidden="true" />}
        aria-label={title}
        disabled={disabled}
        onClick={onClick}
      >
        {children}
      </Button>
    </CustomTooltip>
  );
}
