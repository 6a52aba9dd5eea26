/*
 * Shows the icon of the selected node as one button that uploads or removes it. Without a picture,
 * a press opens the chooser, readPicture turns the file into a data URI, and change dispatches it.
 * With a picture, a press sends null at once, without a question.
 */
import type { ReactElement } from "react";
import { choosePicture } from "../../../../common/actions/choosePicture";
import { PicturePlace } from "../../../../common/components/files/PicturePlace";
import { blobToDataURI } from "../../../../common/components/people/AvatarEditor/dataURI";
import { useIsShown } from "../../../../common/utils/screen/useIsShown";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { NodeProps } from "../settings/NodeProps";
import settings from "../settings/settings.module.css";
import { EntityThumbnail } from "./EntityThumbnail";
import classes from "./GeneralSettings.module.css";

const { UpdateConfigurationFieldsAndSaveNow } = ServiceActions.Actions;

/** The node's picture, which a press takes away, or chooses where there is none. */
export function EntityIcon(props: NodeProps): ReactElement {
  const { selected, dispatch } = props;
  const isShown = useIsShown();
  const hasPicture = Boolean(selected.get("picture"));
  // The action carries the picture but names no node, so it must not be dispatched for a choice
  // made while another node was selected. Null takes the picture away.
  const change = (picture: string | null): void =>
    void dispatch(UpdateConfigurationFieldsAndSaveNow({ changeSet: { picture } }));

  async function choose(): Promise<void> {
    // The wait can be long, so isShown is asked after it and not before. When no picture comes
    // back, nothing is dispatched.
    const picture = await choosePicture({ dispatch }, readPicture);
    // Another node may be edited by now.
    if (picture && isShown()) change(picture);
  }

  return (
    <div>
      <div className={settings.label}>Icon</div>
      <PicturePlace
        className={classes.icon}
        title={hasPicture ? "Remove icon" : undefined}
        aria-label={hasPicture ? "Remove icon" : "Upload icon"}
        onClick={() => (hasPicture ? change(null) : choose())}
      >
        {hasPicture ? (
          <>
            <EntityThumbnail {...props} />
            <i className="fa fa-trash-o" aria-hidden="true" />
          </>
        ) : (
          "Upload"
        )}
      </PicturePlace>
    </div>
  );
}

/** Whatever else it is, referrers would see an empty icon. */
async function readPicture(file: File): Promise<string> {
  const picture = await blobToDataURI(file);
  // The promise from decode rejects when the browser cannot read the data as an image. A text file
  // named icon.png with type image/png therefore fails here and is not stored.
  await Object.assign(new Image(), { src: picture }).decode();
  return picture;
}
