import { Button } from "antd";
import { type ReactElement, useEffect, useRef, useState } from "react";
import { reportFailure } from "../../../actions/attempt";
import { Dialog } from "../../dialogs/Dialog";
import type { Area, Size } from "../../EditImageModal/geometry";
import { cropPicture, type Picture, turnPicture } from "../../EditImageModal/picture";
import classes from "./AvatarEditor.module.css";
import { CropStage, type StageLook } from "./CropStage";
import { blobToDataURI, dataURItoBlob } from "./dataURI";
import { loadPicture, type PictureSource } from "./loadPicture";

export type CropDialogProps = StageLook & {
  source: PictureSource;
  /** Hears of a picture that had to be fetched first. */
  onImageLoad?: (image: HTMLImageElement) => void;
  /** Gets each crop as the data URL of a PNG. */
  onCrop?: (dataURI: string) => void;
  onClose: () => void;
  /** Gets the last crop as a PNG file; until the promise that it gives is kept, no other. */
  onDone: (photo: Blob) => unknown;
};

export function CropDialog(props: CropDialogProps): ReactElement {
  const { source, onImageLoad, onCrop, onClose, onDone, ...look } = props;
  /** None while it is being opened, null when it can't be shown. */
  const [picture, setPicture] = useState<Picture | null>();
  const [isTurning, setTurning] = useState(false);
  const [isSaving, setSaving] = useState(false);
  const croppedImage = useRef<Promise<string | undefined>>(undefined);

  const fail = (error: unknown): undefined => {
    reportFailure(error);
    setPicture(null);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: another picture gets another dialog
  useEffect(() => {
    loadPicture(source, onImageLoad).then(setPicture, fail);
  }, []);

  async function turn(): Promise<void> {
    if (!picture || isTurning) return;
    setTurning(true);
    await turnPicture(picture, true).then(setPicture, fail);
    setTurning(false);
  }

  async function exportCrop(shown: Size, area: Area): Promise<string | undefined> {
    if (!picture) return undefined;
    const dataURI = await cropPicture(picture, shown, area).then(blobToDataURI);
    onCrop?.(dataURI);
    return dataURI;
  }

  function keepCrop(shown: Size, area: Area): void {
    croppedImage.current = exportCrop(shown, area).catch(fail);
  }

  async function save(): Promise<void> {
    setSaving(true);
    const dataURI = await croppedImage.current;
    if (dataURI) await onDone(dataURItoBlob(dataURI));
    setSaving(false);
  }

  return (
    <Dialog
      title="Crop your profile picture"
      footer={
        <>
          <Button className={classes.button} danger onClick={onClose}>
            Cancel
          </Button>
          <Button className={classes.button} type="primary" disabled={!picture || isTurning || isSaving} onClick={save}>
            Save
          </Button>
        </>
      }
    >
      {picture === null ? (
        <p className="text-center">This picture can't be shown. Please choose another one.</p>
      ) : (
        <CropStage {...look} picture={picture} onTurn={turn} onCrop={keepCrop} />
      )}
    </Dialog>
  );
}
