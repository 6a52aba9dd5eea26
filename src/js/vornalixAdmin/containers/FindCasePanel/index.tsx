import type { ReactElement } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import type { AdminPageState } from "../../../vornalixAdmin/store";

/** Where any case is found by its number. */
export function FindCasePanel(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
