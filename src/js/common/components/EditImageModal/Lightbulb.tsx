/*
 * A round button that opens a popover with the picture's metadata as a table. Null metadata
 * switches the icon, the title and the popover's content to a waiting state; anything else is
 * listed by key and value.
 */
import { Button, Popover } from "antd";
import type { ReactElement } from "react";
import type { ImageMetadata } from "../../records/files/ImageEditing";
import { classNames } from "../../utils/screen/styled";
import classes from "./Lightbulb.module.css";

/** What the picture says of itself; null while it is being read. */
export function Lightbulb({ metadata }: { metadata: ImageMetadata | null }): ReactElement {
  // An empty object counts as extracted: the button looks finished and the table has no rows.
  const title = metadata ? "Image metadata extracted" : "Extracting image metadata...";
  return (
    <Popover
      trigger="click"
      placement="bottomRight"
      title="Image metadata"
      content={<MetadataTable metadata={metadata} />}
    >
      <Button
        shape="circle"
        title={title}
        aria-label={title}
        className={classNames(classes.lightbulb, metadata && classes.known)}
        icon={<i className={`fa fa-${metadata ? "info" : "hourglass-half"}`} aria-hidden="true" />}
      />
    </Popover>
  );
}

/**
 * Nested values are written as JSON, since String would turn an object into "[object Object]";
 * numbers and texts are shown as they are.
 */
function MetadataTable({ metadata }: { metadata: ImageMetadata | null }): ReactElement {
  if (!metadata) return <>Please wait while metadata is being extracted.</>;
  return (
    <div className={classes.table}>
      <table>
        <tbody>
          {Object.entries(metadata).map(([key, value]) => (
            <tr key={key}>
              <th scope="row">{key}</th>
              <td>{typeof value === "object" ? JSON.stringify(value) : String(value)}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
