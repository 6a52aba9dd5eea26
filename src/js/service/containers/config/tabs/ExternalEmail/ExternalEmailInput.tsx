/*
 * Offers a text box and a button that append an address to the selected node's own list. Enter and
 * the button both run `add`, which checks the text, dispatches the longer list and empties the
 * box. Text that is still waiting in the box is made known through useUnaddedItem.
 */
import { type ReactElement, useState } from "react";
import { UIActions } from "../../../../../common/actions/UIActions";
import { TextBox } from "../../../../../common/components/controls/TextBox";
import { validNormalEmail } from "../../../../../common/utils/validate";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { AddButton } from "../../settings/AddButton";
import type { NodeProps } from "../../settings/NodeProps";
import { onEnter } from "../../settings/onEnter";
import { ownList } from "../../settings/ownLists";
import { useUnaddedItem } from "../../settings/unaddedItem";
import classes from "./ExternalEmail.module.css";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/**
 * EditButton shows the same alert, so adding and editing refuse an address in the same words.
 */
export const INVALID_ADDRESS = "Please make sure you enter a valid email address";

/** Adds an address to the node's own. */
export function ExternalEmailInput({ selected, dispatch }: Pick<NodeProps, "selected" | "dispatch">): ReactElement {
  const [address, setAddress] = useState("");
  // Passes a way to drop the text, and the warning that goes with it; the second argument is false
  // while the box is empty, as there is nothing to lose then.
  useUnaddedItem(() => setAddress(""), address !== "" && "The new e-mail address has not been added.");

  function add(): void {
    if (!address) return;
    if (!validNormalEmail(address)) {
      dispatch(UIActions.Actions.ShowAlert(INVALID_ADDRESS));
      // Returns before the box is emptied, so the address can be corrected instead of typed again.
      return;
    }
    const externalEmailAddresses = ownList(selected, "externalEmailAddresses").push(address);
    dispatch(UpdateConfigurationFieldsAndSave({ externalEmailAddresses }));
    setAddress("");
  }

  return (
    <>
      <TextBox
        className={classes.newAddress}
        aria-label="Enter email address"
        placeholder="Enter email address"
        value={address}
        onChange={({ target }) => setAddress(target.value.trim())}
        onKeyDown={onEnter(add)}
      />
      <AddButton type="primary" aria-label="Add email address" onClick={add} />
    </>
  );
}
