/*
 * Shows the practice's logo, or a way to upload one, depending on whether there is a logo and
 * whether the practice may be changed. Uploading and removing only dispatch actions; the picture
 * changes once the practice record passed in does.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { PracticeRecord } from "../../../common/records/PracticeRecord";
import type { Dispatch } from "../../../common/utils/buildActions";
import { chooseFiles } from "../../../common/utils/chooseFiles";
import type { Persistent } from "../../../common/utils/persistent";
import { practiceLogo } from "../../../common/utils/practiceLogo";
import { PracticeActions } from "../../actions/PracticeActions";
import classes from "./PracticeDetailsPanel.module.css";

const { RemovePracticeLogo, UploadPracticeLogo } = PracticeActions.Actions;

type PracticeLogoProps = { practice: Persistent<PracticeRecord>; dispatch: Dispatch };

/** Whoever may change the practice takes its logo away, or chooses one where there is none. */
export function PracticeLogo({ practice, dispatch }: PracticeLogoProps): ReactElement | null {
  // Together these two values give four cases: a logo with or without its remove button, the
  // upload button, or nothing.
  const [src, canWrite] = [practiceLogo(practice), practice.get("canWrite")];

  async function upload(): Promise<void> {
    // At most one picture is wanted, so only the first entry is taken.
    const [picture] = await chooseFiles("image/*", { multiple: false });
    // An empty choice leaves picture undefined, and then nothing is dispatched.
    if (picture) dispatch(UploadPracticeLogo(picture));
  }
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
            onClick={() => dispatch(RemovePracticeLogo())}
          />
        )}
      </div>
    );
  }
  // Reached only without a logo, so an existing one has to be removed before another can be
  // uploaded here.
  return canWrite ? (
    <button type="button" className={classes.upload} onClick={upload}>
      Upload logo
    </button>
  ) : null;
}
