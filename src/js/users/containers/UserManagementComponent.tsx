import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../../vornalixAdmin/store";

/** Where users are found and their accounts looked after. */
export function UserManagementComponent(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
