import type { CSSProperties, MouseEvent, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import { RenderTriagehubs } from "../TriagehubMap";
import type { Size } from "./geometry";
import classes from "./ImageLightbox.module.css";
import { Medium } from "./Medium";
import type { FileProps } from "./mediaTypes";

type SlotName = "next" | "current" | "prev";

const SLOT_CLASSES = {
  next: `ril-image-next ${classes.imageNext}`,
  current: "ril-image-current",
  prev: `ril-image-prev ${classes.imagePrev}`,
};

/** What is there to be drawn of a file, at the size that fits the window. */
export type SlotPicture = { src: string; natural: Size; fitted: Size };

type SlotProps = {
  name: SlotName;
  picture?: SlotPicture;
  style: CSSProperties;
  /** The file on show, once it may be seen; its neighbours are pictures only. */
  file?: FileProps;
  title?: string;
  /** The picture can be looked at, and not taken. */
  discourageDownloads: boolean;
  onDoubleClick: (event: MouseEvent) => void;
};

/** A file's place in the viewer: the window itself, or the one to the left or right of it. */
export function Slot(props: SlotProps): ReactElement {
  const { name, picture, file, title, discourageDownloads, onDoubleClick } = props;
  const className = classNames(SLOT_CLASSES[name], classes.image);
  if (!picture) {
    return (
      <div className={`${className} ril-not-loaded`} style={props.style}>
        <div className={classes.loadingContainer}>
          <span className={classes.loadingContainer__icon}>Loading...</span>
        </div>
      </div>
    );
  }

  const { src, natural, fitted } = picture;
  const { contentType, triagehubs, onSelect } = file ?? {};
  const mayLackGround = contentType === "image/png" || triagehubs;
  const pictureClass = classNames(className, mayLackGround && classes.onWhite);
  const style = { ...props.style, ...fitted };
  if (discourageDownloads) {
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: the buttons and keys of the viewer do the same
      <div
        data-zoomable
        className={`${pictureClass} ${classes.imageDiscourager}`}
        style={{ ...style, backgroundImage: `url(${JSON.stringify(src)})` }}
        onDoubleClick={onDoubleClick}
      >
        <div className={`ril-download-blocker ${classes.downloadBlocker}`} />
      </div>
    );
  }

  const image = <img className={pictureClass} style={style} src={src} alt={title || "Image"} draggable={false} />;
  return (
    // Also around a neighbour: its picture has to stay the same element when it moves into the window.
    <Medium file={file} imageSrc={src} picture={image}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the buttons and keys of the viewer do the same */}
      <div data-zoomable onDoubleClick={onDoubleClick} onDragStart={(event) => event.preventDefault()}>
        {image}
        {triagehubs && onSelect && (
          <div className={className} style={style}>
            {RenderTriagehubs(triagehubs, onSelect, { origWidth: natural.width, origHeight: natural.height }, fitted)}
          </div>
        )}
      </div>
    </Medium>
  );
}
