import { Button } from "antd";
import type { ReactElement } from "react";
import classes from "./InOtherTab.module.css";

type InOtherTabProps = { text: string; onGoOn: () => unknown };

/** In place of, or above, what goes on in another tab: it can be had here. */
export function InOtherTab({ text, onGoOn }: InOtherTabProps): ReactElement {
  return (
    <div role="status" className={classes.notice}>
      {text}
      <Button type="primary" onClick={onGoOn}>
        Go on here
      </Button>
    </div>
  );
}
