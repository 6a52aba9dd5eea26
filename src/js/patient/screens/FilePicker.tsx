import { Button } from "antd";
import { type ReactElement, useRef } from "react";
import { PatientActions } from "../actions/PatientActions";
import { ChosenFiles } from "./ChosenFiles";
import type { ScreenProps } from "./ScreenProps";
import type { FileChoice } from "./useFileChoice";

type FilePickerProps = ScreenProps & { choice: FileChoice; label: string };

/** The files chosen so far, and the button for more. */
export function FilePicker({ store, dispatch, choice, label }: FilePickerProps): ReactElement {
  const addButton = useRef<HTMLButtonElement>(null);
  const files = store.get("patient").get("images");
  const remove = (index: number): void => {
    dispatch(PatientActions.Actions.RemoveImage(index));
    // The button that had the focus goes with its file.
    addButton.current?.focus();
  };
  return (
    <>
      <ChosenFiles files={files} onRemove={remove} />
      <Button ref={addButton} size="large" block loading={choice.isPreparing} onClick={choice.choose}>
        {files.isEmpty() ? label : "Add more"}
      </Button>
    </>
  );
}
