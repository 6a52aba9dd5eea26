/*
 * Draws a service's picture, building its address from the service's id and the picture's file id.
 */
import type { CSSProperties, ReactElement } from "react";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { pictureAddress } from "../../../common/utils/files/fileAddresses";
import classes from "./SpecialityIcon.module.css";

type SpecialityIconProps = {
  service: Pick<ServiceOffer, "id" | "picture">;
  /** In pixels; `mWidth` is for small screens. */
  width?: number;
  height?: number;
  mWidth?: number;
};

/** A service's picture; nothing for one without. */
export function SpecialityIcon({
  service: { id, picture },
  width = 35,
  height = 35,
  mWidth = 35,
}: SpecialityIconProps): ReactElement | null {
  if (!picture) return null;
  // The two widths become custom properties, from which a stylesheet can pick by screen size,
  // while the bare number in height gets its px from React. The empty alt makes screen readers
  // pass over the picture.
  return (
    <img
      className={classes.icon}
      style={{ "--width": `${width}px`, "--small-width": `${mWidth}px`, height } as CSSProperties}
      src={pictureAddress("hospitalDepartmentPicture", { hospitalDepartmentId: id, fileId: picture.id })}
      alt=""
    />
  );
}
