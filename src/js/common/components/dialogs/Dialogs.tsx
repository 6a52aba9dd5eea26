/*
 * Renders the confirmation and the alert at all times, and the prompt only while the ui state's
 * showPrompt is set, all from the same store props.
 */
import { type ReactElement, useEffect } from "react";
import { askToLeave } from "../../actions/askToLeave";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { later } from "../../utils/pages/later";
import { askBy } from "../../utils/typing/unsavedWork";
import { Alert } from "../Alert";
import { Confirmation } from "../Confirmation";

const Prompt = later(async () => (await import("../Prompt")).Prompt);

/** The dialogs that any action can open; every application's container mounts them once. */
export function Dialogs(props: StoreProps<CommonState>): ReactElement {
  const { dispatch } = props;
  // What askBy returns serves as the effect's cleanup, so it runs on unmounting and before a
  // changed dispatch is handed over.
  useEffect(() => askBy(askToLeave({ dispatch })), [dispatch]);
  return (
    <>
      <Confirmation {...props} />
      {props.store.get("ui").get("showPrompt") && <Prompt {...props} />}
      <Alert {...props} />
    </>
  );
}
