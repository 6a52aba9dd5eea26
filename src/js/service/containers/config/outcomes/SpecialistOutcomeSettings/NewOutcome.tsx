/*
 * Collects a name and a category for another outcome and appends it to the node's own list. The
 * button and Enter in the name field both run `add`, which checks the fields, stores the outcome
 * and empties the row, in that order.
 */
import type { ReactElement } from "react";
import type { OutcomeDefinition } from "../../../../../common/records/cases/OutcomeDefinition";
import { persist } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { AddButton } from "../../settings/AddButton";
import { NameInput } from "../../settings/NameInput";
import type { NodeProps } from "../../settings/NodeProps";
import { onEnter } from "../../settings/onEnter";
import { ownList } from "../../settings/ownLists";
import { useUnaddedItem } from "../../settings/unaddedItem";
import { OutcomeCategorySelect } from "./OutcomeCategorySelect";
import classes from "./SpecialistOutcomeSettings.module.css";
import { useOutcomeFields } from "./useOutcomeFields";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/**
 * A null category means that none has been chosen yet.
 */
const EMPTY = { name: "", erocCategory: null };

/** The row that defines another outcome for the service. */
export function NewOutcome({ selected, dispatch }: NodeProps): ReactElement {
  const tooLong = "Name of the outcome must be less than 170 characters";
  const { fields, change, isComplete, reset } = useOutcomeFields(dispatch, EMPTY, tooLong);
  const { name, erocCategory, nameError, categoryError } = fields;
  // Only a name that isn't blank counts as something to lose; a category alone gives no message.
  // `reset` is handed over so that the row can be emptied from outside.
  useUnaddedItem(reset, name.trim() !== "" && "The new outcome has not been added.");

  function add(): void {
    // The fields keep what was typed, and those that fail are marked.
    if (!isComplete()) return;
    // The id is provisional, made of a prefix and the time in milliseconds, and identifies the
    // outcome in the list until it has been saved. The name is trimmed, so " Seen " becomes
    // "Seen".
    const outcome = { id: `newOutcome${Date.now()}`, name: name.trim(), erocCategory: erocCategory ?? undefined };
    // `persist` gives the plain object the same form as the outcomes in the list, which are read
    // with `get`.
    const specialistOutcomes = ownList(selected, "specialistOutcomes").push(persist<OutcomeDefinition>(outcome));
    dispatch(UpdateConfigurationFieldsAndSave({ specialistOutcomes }));
    reset();
  }
  return (
    <>
      <NameInput
        className={classes.newName}
        placeholder="Name of new outcome"
        aria-label="Name of new outcome"
        hasError={nameError}
        value={name}
        onChange={({ target }) => change({ name: target.value })}
        onKeyDown={onEnter(add)}
      />
      <OutcomeCategorySelect
        className={classes.newCategory}
        aria-label="NHS England EROC outcome"
        status={categoryError ? "error" : undefined}
        value={erocCategory}
        onChange={(code) => change({ erocCategory: code })}
      />
      <AddButton title="Add outcome" aria-label="Add outcome" onClick={add} />
    </>
  );
}
