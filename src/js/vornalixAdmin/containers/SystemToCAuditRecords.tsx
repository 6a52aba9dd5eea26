import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../store";

/** The reports that went to practices over MESH. */
export function SystemToCAuditRecords(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
