/*
 * Draws the node's picture, with the address chosen by the form the picture has: a string is used
 * as it is, while a record is turned into the file address for its kind of node.
 */
import type { ReactElement } from "react";
import { pictureAddress } from "../../../../common/utils/files/fileAddresses";
import type { NodeProps } from "../settings/NodeProps";
import classes from "./GeneralSettings.module.css";

export function EntityThumbnail(props: NodeProps): ReactElement {
  return <img className={classes.thumbnail} src={addressOf(props)} alt="" />;
}

/** A new picture is its own address until it is saved. */
function addressOf({ isService, isPathway, selected }: NodeProps): string | undefined {
  const picture = selected.get("picture");
  // Past this line the picture is a record with an id. Null becomes undefined, so the image is
  // drawn without a src.
  if (!picture || typeof picture === "string") return picture ?? undefined;
  const [fileId, id] = [picture.get("id"), selected.get("id")];
  if (isService) return pictureAddress("hospitalDepartmentPicture", { fileId, hospitalDepartmentId: id });
  if (isPathway) return pictureAddress("pathwayPicture", { fileId, pathwayId: id });
  return pictureAddress("triageHubPicture", { fileId, triageHubId: id });
}
