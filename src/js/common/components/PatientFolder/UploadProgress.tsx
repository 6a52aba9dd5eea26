/*
 * Draws a ring for the batches in the store's progress list whose upload is below 100 percent.
 */
import { Progress } from "antd";
import type { List, MapOf } from "immutable";
import type { ReactElement } from "react";
import type { UploadProgress as Upload } from "../../reducers/ui";
import classes from "./PatientFolder.module.css";

/** One ring for each batch of files on its way. */
export function UploadProgress({ uploads }: { uploads: List<MapOf<Upload>> }): ReactElement {
  // The percentage is held as text: "45.7" becomes 45, and text that is no number becomes NaN,
  // which fails the comparison and drops out.
  const running = uploads
    .toArray()
    .map((upload) => ({ begun: upload.get("timeStamp"), percentage: Number.parseInt(upload.get("percentage"), 10) }))
    .filter(({ percentage }) => percentage < 100);
  return (
    <>
      {running.map(({ begun, percentage }) => (
        <li key={begun} className={classes.ring}>
          <Progress type="circle" size={90} percent={percentage} aria-label="Upload" />
        </li>
      ))}
    </>
  );
}
