/*
 * Shows the logo of a practice, or a place to upload one. It keeps no state: uploading and
 * removing go to the callbacks, and what is drawn next depends on the practice passed in.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { chooseFiles } from "../../utils/files/chooseFiles";
import { practiceLogo } from "../../utils/files/practiceLogo";
import { PicturePlace } from "../files/PicturePlace";
import classes from "./PracticeLogo.module.css";

type PracticeLogoProps = {
  practice: NonNullable<Parameters<typeof practiceLogo>[0]>;
  canWrite: boolean;
  onUpload: (picture: File) => void;
  onRemove: () => void;
};

/** Whoever may change the practice takes its logo away, or chooses one where there is none. */
export function PracticeLogo({ practice, canWrite, onUpload, onRemove }: PracticeLogoProps): ReactElement | null {
  const src = practiceLogo(practice);

  async function upload(): Promise<void> {
    const [picture] = await chooseFiles("image/*", { multiple: false });
    // An empty choice of files leaves the practice as it is.
    if (picture) onUpload(picture);
  }
  // With a logo there is only its removal, so a new one can be chosen once the old one is gone.
  if (src) {
    return (
      <div className={classes.logo}>
        <img src={src} alt="logo" />
        {canWrite && (
          <Button
            type="primary"
            danger
            size="small"
            className={classes.remove}
            title="Remove logo"
            aria-label="Remove logo"
            icon={<i className="fa fa-trash" aria-hidden="true" />}
            onClick={onRemove}
          />
        )}
      </div>
    );
  }
  // Where there is no logo, users who may not write see nothing.
  return canWrite ? (
    <PicturePlace className={classes.upload} onClick={upload}>
      Upload logo
    </PicturePlace>
  ) : null;
}
