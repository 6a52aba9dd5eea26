import { Checkbox } from "antd";
import type { ReactElement, ReactNode } from "react";
import { InfoTip } from "../../../../common/components/controls/InfoTip";
import { RowControl } from "../../../../common/components/TableCells/blocks";
import { styled } from "../../../../common/utils/screen/styled";
import classes from "./ReportDestinationForm.module.css";

type DestinationRowProps = {
  label: string;
  checked?: boolean;
  /** Without it the tick is fixed. */
  onCheck?: (checked: boolean) => void;
  explanation?: ReactNode;
  /** There is nothing to send to. */
  dimmed?: boolean;
  /** A click on the row beside its tick box. */
  onClick?: () => void;
  children?: ReactNode;
};

const Row = styled("div", classes.row, { dimmed: classes.dimmed, clickable: classes.clickable });

/** One place that the report can go to. */
export function DestinationRow({
  label,
  checked = false,
  onCheck,
  explanation,
  dimmed,
  onClick,
  children,
}: DestinationRowProps): ReactElement {
  return (
    <Row dimmed={dimmed} clickable={onClick !== undefined} onClick={onClick}>
      <RowControl>
        <div className={classes.heading}>
          <Checkbox
            className={classes.tick}
            checked={checked}
            disabled={!onCheck}
            onChange={(event) => onCheck?.(event.target.checked)}
          >
            {label}
          </Checkbox>
          {explanation && <InfoTip about={label}>{explanation}</InfoTip>}
        </div>
      </RowControl>
      {children && <div className={classes.detail}>{children}</div>}
    </Row>
  );
}

/** Why a destination is missing. */
export function MissingNotice({ children }: { children: string }): ReactElement {
  return (
    <div className={classes.notice}>
      <i className="fa fa-info-circle" aria-hidden="true" /> {children}
    </div>
  );
}
