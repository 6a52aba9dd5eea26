/*
 * Draws a notice with a button that asks to see the file. It keeps no state: the cover goes away
 * only when the caller stops drawing it after `onShow`; `isVideo` changes nothing but the wording.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./SensitiveCover.module.css";

/** Lies over a file that not everybody wants to see unasked. */
export function SensitiveCover({ isVideo, onShow }: { isVideo: boolean; onShow: () => void }): ReactElement {
  const kind = isVideo ? "video" : "image";
  return (
    <div className={classes.cover}>
      <MaterialIcon name="visibility_off" className={classes.icon} />
      <p>This {kind} has been flagged as containing sensitive content.</p>
      <Button onClick={onShow}>Show sensitive {kind}</Button>
    </div>
  );
}
