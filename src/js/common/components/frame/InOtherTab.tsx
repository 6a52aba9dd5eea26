import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import classes from "./InOtherTab.module.css";

type InOtherTabProps = {
  text: string;
  onGoOn: () => unknown;
  /** Further buttons. */
  children?: ReactNode;
};

/** In place of, or above, what goes on in another tab: it can be had here. */
export function InOtherTab({ text, onGoOn, children }: InOtherTabProps): ReactElement {
  return (
    <div role="status" className={classes.notice}>
      {text}
      <Button type="primary" onClick={onGoOn}>
        Go on here
      </Button>
      {children}
    </div>
  );
}
