/*
 * Shows one picture of a field as a button and lets the user choose or remove it. Choosing goes
 * through `choosePicture`, which gets a function that shrinks the file and turns it into a data
 * URI; the result reaches the parent through `onChange`. Nothing is kept here: the box changes
 * once a new `address` comes in.
 */
import { memo, type ReactElement } from "react";
import { choosePicture } from "../../../common/actions/choosePicture";
import { blobToDataURI } from "../../../common/components/people/AvatarEditor/dataURI";
import type { FieldPicture } from "../../../common/records/forms/ReferralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { compressImage } from "../../../platform/imageCompressor";
import classes from "./FieldSettingsPanel.module.css";

type IconPlaceholderProps = {
  /** What the picture is called. */
  placeholder: string;
  /** Of the present one. */
  address: string | undefined;
  /** In pixels, either way. */
  maxSize: number;
  /**
   * Null takes the picture away.
   */
  onChange: (picture: FieldPicture | null) => void;
  dispatch: Dispatch;
};

/** A box for a picture, which a press takes away, or chooses where there is none. */
export const IconPlaceholder = memo(function IconPlaceholder(props: IconPlaceholderProps): ReactElement {
  const { placeholder, address, maxSize, onChange, dispatch } = props;
  // Serves as tooltip and as accessible name, such as "Choose the desktop picture", since the
  // button holds no text.
  const title = `${address ? "Remove" : "Choose"} the ${placeholder.toLowerCase()}`;

  async function choose(): Promise<void> {
    const scale = async (file: File) => blobToDataURI(await compressImage(file, maxSize));
    const data = await choosePicture({ dispatch }, scale);
    // Without a result the present state is left alone. A new picture carries its data and no id.
    if (data) onChange({ id: null, data });
  }

  return (
    <figure className={classes.picture}>
      <button type="button" title={title} aria-label={title} onClick={() => (address ? onChange(null) : choose())}>
        {address && <img src={address} alt="" />}
        <i className={`fa ${address ? "fa-trash-o" : "fa-picture-o"}`} aria-hidden="true" />
      </button>
      <figcaption>{placeholder}</figcaption>
    </figure>
  );
});
