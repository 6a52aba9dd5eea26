import { Popover } from "antd";
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./Detailed.module.css";

type DetailedProps = { detail: string; className?: string; children: ReactNode };

/** A short text; the whole of it, or what is behind it, shows over it, also by key and by touch. */
export function Detailed({ detail, className, children }: DetailedProps): ReactElement {
  return (
    <Popover trigger={["hover", "focus"]} content={<div className={classes.detail}>{detail}</div>}>
      <button type="button" className={classNames(classes.short, className)}>
        {children}
      </button>
    </Popover>
  );
}
