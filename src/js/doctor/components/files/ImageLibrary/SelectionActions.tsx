/*
 * Offers the buttons that act on the files selected in the library. The selection comes from the
 * images state, the settings decide which buttons exist, and a press hands the selection to one of
 * the dialog functions. Buttons that cannot be used yet are still shown and answer a press with a
 * hint on what to select first. ActionButton holds that behaviour, so the parent just says whether
 * a button is usable and why not.
 */
import { Button, Popover } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import type { ImagesState } from "../../../../common/reducers/images";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { gpConnection } from "./gpConnection";
import classes from "./SelectionActions.module.css";
import { deleteFiles, downloadSelection, emailFiles, flagSelection, uploadSelection } from "./selectionDialogs";
import { patientOfAll, startCaseWithFiles } from "./startCaseWithFiles";

export type SelectionSettings = {
  /** Files may go back to the GP system that opened the library. */
  enableUpload?: boolean;
  disableNewCase?: boolean;
  disableDownload?: boolean;
  disableEmail?: boolean;
  disableDelete?: boolean;
};

type SelectionActionsProps = SelectionSettings & {
  images: MapOf<ImagesState>;
  /** The user's own. */
  email: string | null | undefined;
  dispatch: Dispatch;
  onDeleted: () => void;
};

/** What can be done with the selected files. */
export function SelectionActions({
  images,
  email,
  dispatch,
  onDeleted,
  ...settings
}: SelectionActionsProps): ReactElement {
  const selected = images.get("selected");
  const first = selected.first();
  // Uploading needs both the setting and a connection from gpConnection; with null the button is
  // left out altogether.
  const connection = settings.enableUpload ? gpConnection(images) : null;
  // The first file speaks for the whole selection: if it is hidden, the button reads "Undelete".
  // With nothing selected first is undefined and the button reads "Delete".
  const isDeleted = Boolean(first?.get("hidden"));

  async function deleteSelection(): Promise<void> {
    // The caller hears of it after deleteFiles has resolved to a truthy value, so otherwise an
    // open viewer is left alone.
    if (await deleteFiles(dispatch, selected)) onDeleted();
  }
  // The defaults for all buttons. They are spread first, so that a button can override them:
  // uploading brings its own hint, and starting a case its own isUsable. When patientOfAll finds
  // no common patient for a selection, that last button looks active through hasSelection, yet a
  // press shows the hint.
  const look = { hasSelection: selected.size > 0, isUsable: selected.size > 0, hint: "Select one or more file below" };

  return (
    <div className={classes.actions}>
      {!settings.disableDownload && (
        <ActionButton
          {...look}
          icon="file_download"
          label="Download"
          onClick={() => downloadSelection(dispatch, selected)}
        />
      )}
      {connection && (
        <ActionButton
          {...look}
          icon="cloud_upload"
          label={`Upload to ${connection}`}
          hint="Select one or more file to upload"
          onClick={() => uploadSelection(dispatch, connection, selected, images.get("emisPatientNumber"))}
        />
      )}
      {!settings.disableEmail && (
        <ActionButton
          {...look}
          icon="mail_outline"
          label="E-mail"
          onClick={() => emailFiles(dispatch, email, selected)}
        />
      )}
      <ActionButton
        {...look}
        icon="visibility_off"
        label="Flag as sensitive"
        onClick={() => flagSelection(dispatch, selected)}
      />
      {!settings.disableDelete && (
        <ActionButton
          {...look}
          icon={isDeleted ? "undo" : "delete"}
          label={isDeleted ? "Undelete" : "Delete"}
          onClick={deleteSelection}
        />
      )}
      {!settings.disableNewCase && (
        <ActionButton
          {...look}
          icon="launch"
          label="Start New Case"
          isUsable={patientOfAll(selected) !== undefined}
          hint="Select one or more file below belonging to the same patient."
          onClick={() => startCaseWithFiles(dispatch, selected, images.get("origin"))}
        />
      )}
    </div>
  );
}

type ActionButtonProps = {
  icon: string;
  label: string;
  /**
   * Affects the look alone; whether a press does anything is up to isUsable.
   */
  hasSelection: boolean;
  isUsable: boolean;
  /** What to do first, told to whoever presses the button too early. */
  hint: string;
  onClick: () => void;
};

/**
 * The button is marked with aria-disabled instead of being disabled, because a disabled one would
 * receive no clicks and could not open the hint.
 */
function ActionButton({ icon, label, hasSelection, isUsable, hint, onClick }: ActionButtonProps): ReactElement {
  // Remembers that the hint was asked for. Drawing it also checks isUsable, so the hint vanishes
  // as soon as a fitting selection is made, without another press.
  const [isHinted, setIsHinted] = useState(false);
  return (
    <Popover
      trigger="click"
      placement="bottom"
      content={hint}
      open={isHinted && !isUsable}
      onOpenChange={(open) => setIsHinted(open && !isUsable)}
    >
      <Button
        className={classNames(classes.action, hasSelection && classes.active)}
        aria-disabled={!isUsable}
        icon={<MaterialIcon name={icon} />}
        onClick={isUsable ? onClick : undefined}
      >
        {label}
      </Button>
    </Popover>
  );
}
