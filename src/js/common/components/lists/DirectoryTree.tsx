import { Tree } from "antd";
import type { ComponentProps, ReactElement } from "react";
import { chooseByEnter } from "../../utils/screen/chooseByEnter";
import classes from "./DirectoryTree.module.css";

/** Only the nodes in sight are drawn: there may be thousands. */
const HEIGHT = 600;

/** Organisations in their folders, for what stands beside them. */
export function DirectoryTree(props: ComponentProps<typeof Tree.DirectoryTree>): ReactElement {
  return (
    <div className={classes.tree} onKeyDownCapture={chooseByEnter}>
      <Tree.DirectoryTree blockNode height={HEIGHT} {...props} />
    </div>
  );
}
