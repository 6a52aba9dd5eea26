import type { FunctionComponent, ReactElement } from "react";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import type { View } from "../../reducers/ui";

/** A page's views by the names that `ui.view` knows them by; `none`: before any was chosen. */
export type Views<State extends CommonState> = Partial<Record<View | "none", FunctionComponent<StoreProps<State>>>>;

type ShownViewProps<State extends CommonState> = StoreProps<State> & { views: Views<State> };

/** The work area that is open, on a page that shows one at a time. */
export function ShownView<State extends CommonState>({ views, ...props }: ShownViewProps<State>): ReactElement | null {
  const Shown = views[props.store.get("ui").get("view") ?? "none"];
  return Shown ? <Shown {...props} /> : null;
}
