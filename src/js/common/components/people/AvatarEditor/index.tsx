/*
 * Shows one of two things, depending on whether there is a source: a file chooser, or the dialog
 * that crops the source. Choosing a file sets the source and cancelling clears it, which brings
 * the chooser back even if the editor began with a picture. A finished save leaves the source as
 * it is.
 */
import { type ChangeEvent, type CSSProperties, type ReactElement, useState } from "react";
import classes from "./AvatarEditor.module.css";
import { CropDialog, type CropDialogProps } from "./CropDialog";
import type { PictureSource } from "./loadPicture";

export { dataURItoBlob } from "./dataURI";

type FileChooserProps = {
  /** Offered by the device's file picker. */
  mimeTypes?: string;
  label?: string;
  labelStyle?: CSSProperties;
  borderStyle?: CSSProperties;
  onBeforeFileLoad?: (event: ChangeEvent<HTMLInputElement>) => void;
  onFileLoad?: (file: File) => void;
};

type AvatarEditorProps = FileChooserProps &
  Omit<CropDialogProps, "source" | "onClose"> & {
    /** The address of a picture to begin with, or the picture. */
    src?: string;
    /**
     * Wins over src when both are given.
     */
    img?: HTMLImageElement;
    onClose?: () => void;
  };

/** Makes a square photo of a picture from the user's device. */
export function AvatarEditor({ src, img, onClose, ...props }: AvatarEditorProps): ReactElement {
  // Only the values of the first render count, as they are the initial state.
  const [source, setSource] = useState<PictureSource | undefined>(img ?? src);

  function giveUp(): void {
    setSource(undefined);
    onClose?.();
  }

  // Stands in for the caller's onFileLoad in the chooser, so it has to pass the file on itself.
  function choose(file: File): void {
    props.onFileLoad?.(file);
    setSource(file);
  }

  if (source) return <CropDialog {...props} source={source} onClose={giveUp} />;
  return <FileChooser {...props} onFileLoad={choose} />;
}

function FileChooser(props: FileChooserProps): ReactElement {
  const { mimeTypes = "image/jpeg,image/png", label = "Choose a file", labelStyle, borderStyle } = props;

  function readChoice(event: ChangeEvent<HTMLInputElement>): void {
    props.onBeforeFileLoad?.(event);
    event.preventDefault();
    // No file comes out of an empty or missing list, and then the chooser stays.
    const [file] = event.target.files ?? [];
    if (file) props.onFileLoad?.(file);
  }

  return (
    <label className={classes.chooser} style={borderStyle}>
      <input type="file" className="visually-hidden" accept={mimeTypes} onChange={readChoice} />
      <span style={labelStyle}>{label}</span>
    </label>
  );
}
