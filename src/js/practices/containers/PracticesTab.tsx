import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../../vornalixAdmin/store";

/** Where practices are found and edited. */
export function PracticesTab(_props: StoreProps<AdminPageState>): ReactElement | null {
  return null;
}
