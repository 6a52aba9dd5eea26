/*
 * Renders one part of the practice page over a real store and faked answers, and returns the store
 * with a function that lists the requests other than reads. The practice is fetched through its
 * own action before the part is drawn.
 */
import type { ComponentType } from "react";
import { vi } from "vitest";
import { startWith } from "../../common/actions/fixture";
import { renderPart } from "../../common/components/frame/fixture";
import { createImmutableStore, type StoreProps } from "../../common/immutable-store";
import { ADDRESS, GRANARY_ROAD, MANAGER } from "../actions/fixture";
import { PracticeActions } from "../actions/PracticeActions";
import * as reducers from "../reducers/reducers";
import type { PracticePageState } from "../store";

/** A part of the practice's page, before a server whose answers are given by "method address". */
export async function openPart(Part: ComponentType<StoreProps<PracticePageState>>, answers: Record<string, unknown>) {
  vi.spyOn(console, "error").mockReturnValue();
  // Fills in the caller's own object, and only where the test has given no answer for the
  // practice.
  answers[`get ${ADDRESS}`] ??= GRANARY_ROAD;
  const { requests } = startWith(answers);
  const store = createImmutableStore<PracticePageState>(reducers);
  store.dispatch({ type: "UserFetched", args: MANAGER });
  store.dispatch({ type: "SetCurrentView", args: "admin" });
  // Must follow startWith, which is given the answers, and is awaited so that rendering starts
  // after the fetch has ended.
  await store.dispatch(PracticeActions.Actions.FetchPractice());
  await renderPart(Part, store);
  /** What would change something on the server. */
  const sent = () => requests.filter(([name]) => !name.startsWith("get "));
  return { ...store, sent };
}
