/*
 * Keeps the name and number of a new phone in local state until the button or Enter adds them to
 * the selected node's list. Adding trims both, marks a missing field, checks the number and then
 * saves the longer list. What was typed is cleared after a successful add, so a refused entry can
 * be corrected. Meanwhile it is registered as unsaved work.
 */
import { type ReactElement, useState } from "react";
import { UIActions } from "../../../../../common/actions/UIActions";
import type { BatonPhone } from "../../../../../common/records/services/ServiceRecord";
import { persist } from "../../../../../common/utils/store/persistent";
import { telephoneValid } from "../../../../../common/utils/texts/phoneNumbers";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { AddButton } from "../../settings/AddButton";
import { NameInput } from "../../settings/NameInput";
import type { NodeProps } from "../../settings/NodeProps";
import { onEnter } from "../../settings/onEnter";
import { ownList } from "../../settings/ownLists";
import { useUnaddedItem } from "../../settings/unaddedItem";
import { INVALID_NUMBER } from "./BatonPhoneEditAction";
import classes from "./BatonPhoneSettings.module.css";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/**
 * Both the first state and what a reset goes back to; its keys also give the type of the field
 * names.
 */
const EMPTY = { name: "", phoneNumber: "" };

type Field = keyof typeof EMPTY;

/** Adds a telephone to the service. */
export function NewBatonPhoneForm({ selected, dispatch }: Pick<NodeProps, "selected" | "dispatch">): ReactElement {
  const [typed, setTyped] = useState(EMPTY);
  const [missing, setMissing] = useState<Field>();
  // Spaces alone don't count, so they cause no question on leaving.
  const isTyped = (typed.name + typed.phoneNumber).trim() !== "";
  useUnaddedItem(() => setTyped(EMPTY), isTyped && "The new baton phone has not been added.");

  function add(): void {
    const [name, phoneNumber] = [typed.name.trim(), typed.phoneNumber.trim()];
    // The name is looked at first: with both fields blank, the name alone is marked.
    const empty = !name ? "name" : !phoneNumber ? "phoneNumber" : undefined;
    // Set before the return and also when nothing is missing, which clears the mark of an earlier
    // try.
    setMissing(empty);
    if (empty) return;
    if (!telephoneValid(phoneNumber)) {
      dispatch(UIActions.Actions.ShowAlert(INVALID_NUMBER));
      return;
    }
    // It has no id yet, so among phones without a priority it is listed after those that have one.
    const phone = persist<BatonPhone>({ name, phoneNumber, enabled: true });
    // `push` returns a new list and leaves the node's present one as it was.
    dispatch(UpdateConfigurationFieldsAndSave({ batonPhones: ownList(selected, "batonPhones").push(phone) }));
    setTyped(EMPTY);
  }

  const field = (name: Field, description: string) => ({
    className: classes.newField,
    "aria-label": description,
    placeholder: description,
    value: typed[name],
    hasError: missing === name,
    // Copies the other field along, since setting the state replaces the whole object.
    onChange: ({ target }: { target: { value: string } }) => setTyped({ ...typed, [name]: target.value }),
    onKeyDown: onEnter(add),
  });
  return (
    <>
      <NameInput {...field("name", "Descriptive Name of the new baton phone")} />
      <NameInput {...field("phoneNumber", "Phone number of the new baton phone")} type="tel" />
      <AddButton type="primary" aria-label="Add baton phone" onClick={add} />
    </>
  );
}
