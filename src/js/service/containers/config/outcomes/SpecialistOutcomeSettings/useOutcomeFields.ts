/*
 * Keeps the typed name and category of an outcome in local state, with an error flag for each.
 * Callers merge edits in with `change` and ask `isComplete` before they use the fields.
 */
import { useState } from "react";
import { UIActions } from "../../../../../common/actions/UIActions";
import type { Dispatch } from "../../../../../common/utils/store/buildActions";

type Fields = { name: string; erocCategory: string | null; nameError: boolean; categoryError: boolean };

const MAX_NAME_LENGTH = 170;

/** Name and category of an outcome while they are typed. `isComplete` marks what is missing, or tells it. */
export function useOutcomeFields(dispatch: Dispatch, start: Pick<Fields, "name" | "erocCategory">, tooLong: string) {
  const untouched = { ...start, nameError: false, categoryError: false };
  const [fields, setFields] = useState<Fields>(untouched);
  const change = (changed: Partial<Fields>): void => setFields((former) => ({ ...former, ...changed }));

  function isComplete(): boolean {
    const isNamed = fields.name.trim() !== "";
    // Spaces at the ends count here: 170 characters pass, 171 do not.
    const isTooLong = isNamed && fields.name.length > MAX_NAME_LENGTH;
    if (isTooLong) dispatch(UIActions.Actions.ShowAlert(tooLong));
    // The name is judged first: with both missing, only the name is marked.
    if (!isNamed || isTooLong) change({ nameError: true });
    else if (!fields.erocCategory) change({ nameError: false, categoryError: true });
    return isNamed && !isTooLong && Boolean(fields.erocCategory);
  }
  return { fields, change, isComplete, reset: () => setFields(untouched) };
}
