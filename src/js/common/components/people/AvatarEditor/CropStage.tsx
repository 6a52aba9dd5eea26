import { type ReactElement, useRef } from "react";
import { useIdentityKey } from "../../../utils/screen/useIdentityKey";
import { useSize } from "../../../utils/screen/useSize";
import { MaterialIcon } from "../../controls/MaterialIcon";
import type { Area, Size } from "../../EditImageModal/geometry";
import type { Picture } from "../../EditImageModal/picture";
import classes from "./AvatarEditor.module.css";
import { CropSquare, type SquareLook } from "./CropSquare";
import { shownSize } from "./square";

export type StageLook = SquareLook & {
  /** Of the ground under the picture, which is never narrower than the picture. */
  width?: number;
  /** Of the picture. The next two win over it, the first of them over the second. */
  height?: number;
  imageWidth?: number;
  imageHeight?: number;
  backgroundColor?: string;
  rotateIconColor?: string;
};

type CropStageProps = StageLook & {
  picture?: Picture;
  onTurn: () => void;
  onCrop: (shown: Size, area: Area) => void;
};

/** The picture on its ground, with the square that is to stay of it. */
export function CropStage(props: CropStageProps): ReactElement {
  const { width, height, imageWidth, imageHeight, backgroundColor, rotateIconColor, picture, onTurn, ...rest } = props;
  const row = useRef<HTMLDivElement>(null);
  const room = useSize(row)?.width;
  const key = useIdentityKey(picture);
  const shown = picture && room && shownSize(picture, { height, imageWidth, imageHeight, room });
  return (
    <div ref={row} className={classes.row}>
      <div className={classes.ground} style={{ minWidth: width, minHeight: height, background: backgroundColor }}>
        {shown && <CropSquare key={`${key} ${shown.width}`} {...rest} picture={picture} shown={shown} />}
        <button
          type="button"
          className={classes.turn}
          style={{ color: rotateIconColor }}
          title="Turn the picture"
          onClick={onTurn}
        >
          <MaterialIcon name="rotate_right" />
        </button>
      </div>
    </div>
  );
}
