import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../../vornalixAdmin/store";

/** Where hospitals are found and edited. */
export function HospitalsTab(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
