import { Button } from "antd";
import type { ReactElement } from "react";
import classes from "./Dashboard.module.css";

export function ShowMore({ onClick }: { onClick: () => void }): ReactElement {
  return (
    <div className={classes.more}>
      <Button type="link" onClick={onClick}>
        Show more
      </Button>
    </div>
  );
}
