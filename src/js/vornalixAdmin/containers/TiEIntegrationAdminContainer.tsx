import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../../vornalixAdmin/store";

/** Where it is read what happened in the system. */
export function TiEIntegrationAdminContainer(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
