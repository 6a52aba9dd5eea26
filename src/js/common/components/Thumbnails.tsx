/*
 * Lists chosen files, each with a reduced picture if it is an image and a file icon otherwise. The
 * list hands every file to its own thumbnail, whose hook compresses the image asynchronously and
 * returns an object URL. The icon also fills the time until that URL exists. The hook owns the URL
 * and revokes it when the file changes or the thumbnail goes.
 */
import { type ReactElement, useEffect, useState } from "react";
import { compressImage } from "../../platform/imageCompressor";
import { isApp } from "../utils/device";
import classes from "./Thumbnails.module.css";

const SIZE = 128;

/** Chosen files as small pictures with their names. */
export function Thumbnails({ files }: { files: File[] }): ReactElement {
  return (
    <ul className={classes.thumbnails}>
      {files.map((file) => (
        <li key={`${file.name} ${file.size} ${file.lastModified}`} className={classes.thumbnail} title={file.name}>
          <Thumbnail file={file} />
          {!isApp() && <div className={classes.caption}>{file.name}</div>}
        </li>
      ))}
    </ul>
  );
}

function Thumbnail({ file }: { file: File }): ReactElement {
  const address = usePicture(file);
  return address ? (
    <img className={classes.picture} src={address} alt="" />
  ) : (
    <i className={`fa fa-file-o ${classes.picture}`} aria-hidden="true" />
  );
}

function usePicture(file: File): string | undefined {
  const [address, setAddress] = useState<string>();
  useEffect(() => {
    if (!file.type.startsWith("image/")) return;
    let current = true;
    let shown: string | undefined;
    compressImage(file, SIZE)
      .catch((error: unknown) => {
        console.log("unable to compress file: ", error);
        // A picture that can't be compressed is shown as it was chosen.
        return file;
      })
      .then((picture) => {
        // Compression may finish after the cleanup has run; a URL created then would never be
        // revoked.
        if (!current) return;
        shown = URL.createObjectURL(picture);
        setAddress(shown);
      });
    return () => {
      current = false;
      if (shown) URL.revokeObjectURL(shown);
    };
  }, [file]);
  return address;
}
