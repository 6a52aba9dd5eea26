/*
 * Offers a text box and a button that add an image label to the selected node. The typed text
 * lives here until Enter or the button passes it to `add`, which dispatches the node's whole new
 * list and empties the box.
 */
import { type ReactElement, useState } from "react";
import { TextBox } from "../../../../common/components/controls/TextBox";
import type { ImageClassification } from "../../../../common/records/services/ServiceRecord";
import { persist } from "../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../actions/ServiceActions";
import { AddButton } from "../settings/AddButton";
import type { NodeProps } from "../settings/NodeProps";
import { onEnter } from "../settings/onEnter";
import { ownList } from "../settings/ownLists";
import { useUnaddedItem } from "../settings/unaddedItem";
import classes from "./ImageClassificationSettings.module.css";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/** Adds a label to the node's own; the first one takes the place of all that are inherited. */
export function ImageClassificationInput({ selected, dispatch }: NodeProps): ReactElement {
  const [typed, setTyped] = useState("");
  const name = typed.trim();
  // Text left in the box is reported as unadded, and the first function discards it; spaces alone
  // don't count.
  useUnaddedItem(() => setTyped(""), name !== "" && "The new image label has not been added.");

  function add(): void {
    if (!name) return;
    // It has no id until the server gives it one.
    const label = persist<ImageClassification>({ name, minimumUploads: 0, requiresTagging: false });
    // `push` returns a new list and leaves the old one as it was, so the result has to be
    // dispatched.
    const imageClassifications = ownList(selected, "imageClassifications").push(label);
    dispatch(UpdateConfigurationFieldsAndSave({ imageClassifications }));
    setTyped("");
  }

  return (
    <>
      <TextBox
        className={classes.name}
        aria-label="Name of new image label"
        placeholder="Name of new image label"
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        onKeyDown={onEnter(add)}
      />
      <AddButton title="Add image label" aria-label="Add image label" onClick={add} />
    </>
  );
}
