import { type ReactElement, useEffect, useState } from "react";
import { compressImage } from "../../../platform/imageCompressor";
import { isImage, isVideo } from "../../utils/files/mimeTypes";
import { useObjectAddress } from "../../utils/files/useObjectAddress";
import { isApp } from "../../utils/screen/device";
import { FILE_PATIENCE, inTurn } from "../../utils/server/inTurn";
import classes from "./Thumbnails.module.css";

const SIZE = 128;

/** A phone has no room for many pictures unpacked at once. */
const afterFormerPicture = inTurn(FILE_PATIENCE);

/** A chosen file as a small picture with its name. */
export function Thumbnail({ file, sensitive = false }: { file: Blob; sensitive?: boolean }): ReactElement {
  const [picture, dropPicture] = useSmallPicture(file);
  const address = useObjectAddress(picture);
  return (
    <>
      {address && !sensitive ? (
        <img className={classes.picture} src={address} alt="" draggable={false} onError={dropPicture} />
      ) : (
        <i className={`fa fa-${sensitive ? "eye-slash" : iconOf(file)} ${classes.picture}`} aria-hidden="true" />
      )}
      {!isApp() && <div className={classes.caption}>{nameOf(file)}</div>}
    </>
  );
}

/** What a camera has just taken may have no name yet. */
export const nameOf = (file: Blob): string => (file instanceof File ? file.name : "");

const iconOf = (file: Blob): string => (isVideo(file) ? "file-video-o" : "file-o");

/** With what drops the picture: not every browser knows every kind. */
function useSmallPicture(file: Blob): [picture: Blob | undefined, drop: () => void] {
  const [small, setSmall] = useState<Blob>();
  useEffect(() => {
    if (!isImage(file)) return;
    let isCurrent = true;
    afterFormerPicture(async () => (isCurrent ? compressImage(file, SIZE) : undefined))
      .catch((error: unknown) => {
        console.log("unable to compress file: ", error);
        return file;
      })
      .then((picture) => isCurrent && setSmall(picture));
    return () => {
      isCurrent = false;
    };
  }, [file]);
  return [small, () => setSmall(undefined)];
}
