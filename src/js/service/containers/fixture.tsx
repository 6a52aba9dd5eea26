/*
 * Sets up a part of the page for a test: it answers requests from a table, fills a real store with
 * a manager and the fetched service, and then renders the part.
 */
import type { ComponentType } from "react";
import { vi } from "vitest";
import { startWith } from "../../common/actions/fixture";
import { renderPart } from "../../common/components/frame/fixture";
import { createImmutableStore, type StoreProps } from "../../common/immutable-store";
import { MANAGER } from "../actions/fixture";
import { ServiceActions } from "../actions/ServiceActions";
import * as reducers from "../reducers/reducers";
import type { ServicePageState } from "../store";

/** A part of the service manager's page, before a server whose answers are given by "method address". */
export async function openPart(Part: ComponentType<StoreProps<ServicePageState>>, answers: Record<string, unknown>) {
  // Errors logged to the console stay silent until the mocks are restored.
  vi.spyOn(console, "error").mockReturnValue();
  const { requests } = startWith(answers);
  const store = createImmutableStore<ServicePageState>(reducers);
  store.dispatch({
    type: "UserFetched",
    args: { ...MANAGER, user: { ...MANAGER.user, canSmartCardAuthentication: true } },
  });
  store.dispatch({ type: "SetCurrentView", args: "configuration" });
  // Awaited, so that the part is not rendered before the fetch has settled.
  await store.dispatch(ServiceActions.Actions.FetchService());
  await renderPart(Part, store);
  /** What would change something on the server. */
  const sent = () => requests.filter(([name]) => !name.startsWith("get "));
  // The requests are filtered when sent is called, so those made after rendering count too.
  return { ...store, sent };
}
