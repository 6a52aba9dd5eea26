import type { ReactElement } from "react";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { Alert } from "./Alert";
import { Confirmation } from "./Confirmation";
import { Prompt } from "./Prompt";

/** The dialogs that any action can open; every application's container mounts them once. */
export function Dialogs(props: StoreProps<CommonState>): ReactElement {
  return (
    <>
      <Confirmation {...props} />
      <Prompt {...props} />
      <Alert {...props} />
    </>
  );
}
