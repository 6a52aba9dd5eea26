import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../../vornalixAdmin/store";

/** Where cases are deleted, and deleted ones found. */
export function DeleteCaseTab(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
