import type { ComponentType } from "react";
import { connectStore, type ImmutableStore, type StoreProps } from "./immutable-store";
import { showPage } from "./showPage";
import type { Fields } from "./utils/store/persistent";

/** Puts an outermost screen on its page that is drawn from the page's store. */
export function showContainer<State extends Fields>(
  Container: ComponentType<StoreProps<State>>,
  store: ImmutableStore<State>,
): void {
  const Root = connectStore(Container, store);
  showPage(<Root />);
}
