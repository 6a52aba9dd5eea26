/*
 * Shows the outcome's picture, as a button where it can be changed and as a plain span where it
 * can't. One press does one of two things, depending on whether there is a picture: it passes null
 * to `onChange`, or it lets the user choose a file and passes that on as a data address.
 */
import type { ReactElement } from "react";
import { choosePicture } from "../../../../../common/actions/choosePicture";
import { blobToDataURI } from "../../../../../common/components/people/AvatarEditor/dataURI";
import { pictureAddress } from "../../../../../common/utils/files/fileAddresses";
import type { Dispatch } from "../../../../../common/utils/store/buildActions";
import { compressImage } from "../../../../../platform/imageCompressor";
import classes from "./OutcomeIcon.module.css";
import type { Outcome } from "./useOutcomeChange";

const SIZE = 64;

type OutcomeIconProps = {
  outcome: Outcome;
  dispatch: Dispatch;
  /** A data address, or null to have none. Without this the icon can only be looked at. */
  onChange?: (icon: string | null) => void;
};

/** The outcome's picture, which a press takes away, or chooses where there is none. */
export function OutcomeIcon({ outcome, dispatch, onChange }: OutcomeIconProps): ReactElement {
  const icon = outcome.get("icon");
  // An icon comes in two forms: a data address, which is shown directly, or the id of a stored
  // file, for which an address is made.
  const picture = icon && (
    <img
      alt=""
      src={
        icon.startsWith("data:") ? icon : pictureAddress("outcomeIcon", { fileId: icon, outcomeId: outcome.get("id") })
      }
    />
  );
  if (!onChange) return <span className={classes.icon}>{picture}</span>;

  async function choose(): Promise<void> {
    // Whatever kind of picture is chosen, it is compressed to a PNG before it becomes text, which
    // keeps the settings small.
    const scale = async (file: File) => blobToDataURI(await compressImage(file, SIZE, "image/png"));
    const chosen = await choosePicture({ dispatch }, scale);
    // Without a usable picture `onChange` isn't called, and the outcome is left alone.
    if (chosen) onChange?.(chosen);
  }
  const title = icon ? "Remove icon" : "Choose an icon";
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      className={classes.icon}
      onClick={() => (icon ? onChange(null) : choose())}
    >
      {picture}
      <i className={`fa ${icon ? "fa-trash-o" : "fa-picture-o"}`} aria-hidden="true" />
    </button>
  );
}
