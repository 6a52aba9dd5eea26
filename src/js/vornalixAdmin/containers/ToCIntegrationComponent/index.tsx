import type { ReactElement } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import type { AdminPageState } from "../../store";

/** How practices get their reports over MESH. */
export function ToCIntegrationComponent(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
