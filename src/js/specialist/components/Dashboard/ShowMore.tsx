/*
 * Offers a button for the next part of a list, or a failure notice in its place when that part
 * could not be loaded.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { LoadFailure } from "../../../common/components/lists/LoadFailure";
import type { Load } from "../../../common/reducers/loads";
import classes from "./Dashboard.module.css";

type ShowMoreProps = {
  /** Of what comes below. */
  load: Load;
  /**
   * Also serves as the retry after a failure, so it must be fit to call again.
   */
  onClick: () => void;
};

export function ShowMore({ load, onClick }: ShowMoreProps): ReactElement {
  if (load === "failed") return <LoadFailure what="other cases" onRetry={onClick} />;
  return (
    <div className={classes.more}>
      <Button type="link" onClick={onClick}>
        Show more
      </Button>
    </div>
  );
}
