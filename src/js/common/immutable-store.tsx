import type { MapOf } from "immutable";
import type { ComponentType } from "react";
import { connect, Provider } from "react-redux";
import { applyMiddleware, createStore, type Middleware, type Store } from "redux";
import { logActions } from "./utils/store/actionLog";
import type { DeferredAction, Dispatch } from "./utils/store/buildActions";
import type { Reducer } from "./utils/store/createReducer";
import type { Holding } from "./utils/store/holding";
import { type Fields, mapOf } from "./utils/store/persistent";

export type ImmutableStore<State extends Fields> = {
  dispatch: Dispatch;
  getState(): MapOf<State>;
  subscribe(listener: () => void): () => void;
};

type Reducers<State extends Fields> = { [Slice in keyof State]: Reducer<State[Slice]> };

/** One reducer over a persistent map of slices. Every plain action gives a new root map. */
export function combineImmutableReducers<State extends Fields>(reducers: Reducers<State>): Reducer<MapOf<State>> {
  const slices = Object.entries(reducers) as [keyof State & string, Reducer<State[keyof State]>][];
  return (root, action) =>
    mapOf(Object.fromEntries(slices.map(([name, reduce]) => [name, reduce(root?.get(name), action)])) as State);
}

const runDeferredActions: Middleware = (store) => (next) => (action) =>
  typeof action === "function"
    ? (action as DeferredAction<unknown>)(store.dispatch as Dispatch, store.getState)
    : next(action);

/** Takes a whole module of reducers; members that are not functions are no slices. */
export function createImmutableStore<State extends Fields>(module: Reducers<State>): ImmutableStore<State> {
  const reducers = Object.fromEntries(
    Object.entries(module).filter(([, member]) => typeof member === "function"),
  ) as Reducers<State>;
  const middleware = import.meta.env.MODE === "development" ? [runDeferredActions, logActions] : [runDeferredActions];
  const store = createStore(
    combineImmutableReducers(reducers) as unknown as Reducer<unknown>,
    applyMiddleware(...middleware),
  );
  return store as unknown as ImmutableStore<State>;
}

/** What every screen that is bound to a store gets; a screen can name fewer slices than the store has. */
export type StoreProps<State extends Fields> = { store: Holding<State>; dispatch: Dispatch };

/** Many actions only mark a step; the root is a new map after each of them, and nothing looks different. */
function haveSameSlices<State extends Fields>(next: MapOf<State>, former: MapOf<State>): boolean {
  return next.every((slice, name) => slice === former.get(name));
}

/**
 * The component as a page's root: it and all below it can reach the store. It is drawn again when a slice has changed;
 * what it reads elsewhere while drawing needs a hook that hears of changes.
 */
export function connectStore<State extends Fields>(
  Component: ComponentType<StoreProps<State>>,
  store: ImmutableStore<State>,
): ComponentType {
  const Bound = connect(
    (state: MapOf<State>) => ({ store: state }),
    (dispatch) => ({ dispatch }),
    null,
    { areStatesEqual: haveSameSlices },
  )(Component as ComponentType<object>);
  return function Root() {
    return (
      <Provider store={store as unknown as Store}>
        <Bound />
      </Provider>
    );
  };
}
