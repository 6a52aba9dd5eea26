/*
 * Lists chosen files, leaving the picture and caption to Thumbnail.
 */
import type { ReactElement } from "react";
import { Thumbnail } from "./Thumbnail";
import classes from "./Thumbnails.module.css";

/** Chosen files as small pictures with their names. */
export function Thumbnails({ files }: { files: File[] }): ReactElement {
  // The key comes from the file and not from its position, so a thumbnail keeps its finished
  // picture when files before it go.
  return (
    <ul className={classes.thumbnails}>
      {files.map((file) => (
        <li key={`${file.name} ${file.size} ${file.lastModified}`} className={classes.thumbnail} title={file.name}>
          <Thumbnail file={file} />
        </li>
      ))}
    </ul>
  );
}
