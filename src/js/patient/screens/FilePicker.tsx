/*
 * Joins the list of chosen files with the button that opens the choice of more. The files live in
 * the store: removing one dispatches its index, while choosing and preparing belong to the choice
 * that the caller passes in.
 */
import { Button } from "antd";
import { type ReactElement, useRef } from "react";
import { hadFiles } from "../actions/keptAnswers";
import { PatientActions } from "../actions/PatientActions";
import { ChosenFiles } from "./ChosenFiles";
import type { ScreenProps } from "./ScreenProps";
import type { FileChoice } from "./useFileChoice";

type FilePickerProps = ScreenProps & { choice: FileChoice; label: string };

/** The files chosen so far, and the button for more. */
export function FilePicker({ store, dispatch, choice, label }: FilePickerProps): ReactElement {
  // This button stays mounted when the last file goes, so it can take the focus after any removal.
  const addButton = useRef<HTMLButtonElement>(null);
  const patient = store.get("patient");
  const files = patient.get("images");
  // An empty list alone does not mean a loss: the notice also needs hadFiles to say that there
  // were files for this code. Once a file is added again, the notice goes.
  const areLost = files.isEmpty() && hadFiles(patient.get("interaction")?.get("code") ?? "");
  const remove = (index: number): void => {
    dispatch(PatientActions.Actions.RemoveImage(index));
    // The button that had the focus goes with its file.
    addButton.current?.focus();
  };
  return (
    <>
      {areLost && (
        <p role="status">
          The files that you had added are gone, as this page was loaded again. Please add them again.
        </p>
      )}
      <ChosenFiles files={files} onRemove={remove} />
      <Button ref={addButton} size="large" block loading={choice.isPreparing} onClick={choice.choose}>
        {files.isEmpty() ? label : "Add more"}
      </Button>
    </>
  );
}
