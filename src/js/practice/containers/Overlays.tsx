import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { PracticePageState } from "../store";

/** Everything that can lie over the page; later ones lie above earlier ones. */
export function Overlays(_props: StoreProps<PracticePageState>): ReactElement | null {
  return null;
}
