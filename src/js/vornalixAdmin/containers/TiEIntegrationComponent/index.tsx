import type { ReactElement } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import type { AdminPageState } from "../../store";

/** How the hospitals' integration engines hear of their cases. */
export function TiEIntegrationComponent(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
