/*
 * Shows the question whose options lie in the store under `showConfirmation`, and nothing while
 * there are none.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { later } from "../utils/pages/later";
import { useIdentityKey } from "../utils/screen/useIdentityKey";

const Question = later(async () => (await import("./dialogs/Question")).Question);

/** The application's question dialog. */
export function Confirmation({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const options = store.get("ui").get("showConfirmation");
  // The hook has to run before the null case is decided. A changed key makes React mount the
  // question anew, with fresh state.
  const key = useIdentityKey(options);
  return options ? <Question key={key} options={options.toObject()} dispatch={dispatch} /> : null;
}
