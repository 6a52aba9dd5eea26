import type { MapOf } from "immutable";
import type { CommonState } from "../../reducers/CommonState";
import { addressRecorder } from "../pages/history";
import type { Fields } from "./persistent";

/** The only thing a reducer ever sees. `set`: the name of its action set, where that has one. */
export type PlainAction<Args = unknown> = { type: string; args?: Args; set?: string };

export type GetState = () => MapOf<Fields>;

/** Does nothing until the store is given it to dispatch. */
export type DeferredAction<Result> = (dispatch: Dispatch, getState: GetState) => Result;

export type Dispatch = {
  <Result>(action: DeferredAction<Result>): Result;
  (action: PlainAction): PlainAction;
};

/** What a handler works with. `Plain` is what its own plain action carries to the reducers. */
export type HandlerContext<Plain = void> = {
  me(args: Plain): PlainAction<Plain>;
  dispatchMe(args: Plain): Promise<void>;
  dispatch<Result>(action: DeferredAction<Result> | PlainAction | null): Outcome<Result>;
  currentState<State extends Fields = CommonState>(): MapOf<State>;
  updateHistory(path: string, query?: Record<string, string>, state?: object): Promise<void>;
};

type Handler = (context: never, args: never) => unknown;

const SIMPLE = Symbol("simple action");
type SimpleMarker<Args> = { [SIMPLE]: true; args?: Args };

type HandlerTable = Record<string, Handler | SimpleMarker<unknown>>;

/** Stands in a table for a name that only carries its argument to the reducers. */
export function SimpleAction(): SimpleMarker<void>;
export function SimpleAction<Args>(): SimpleMarker<Args>;
export function SimpleAction(): SimpleMarker<void> {
  return { [SIMPLE]: true };
}

type Creator<Args, Result> = (args: undefined extends Args ? Args | void : Args) => DeferredAction<Result>;

type Outcome<Returned> = Promise<Returned extends PromiseLike<infer Value> ? Value : void>;

/** The second parameter's type; an optional one may be left out by callers too. */
type ArgsOf<Parameters extends unknown[]> = Parameters extends [unknown] ? void : Parameters[1];

type CreatorOf<Entry> =
  Entry extends SimpleMarker<infer Args>
    ? Creator<Args, PlainAction<Args>>
    : Entry extends (...parameters: infer Parameters) => infer Returned
      ? Creator<ArgsOf<Parameters>, Outcome<Returned>>
      : never;

const SUFFIXES = ["Completed", "Failed", "InProgress"] as const;
type GeneratedName<Name> = `${Name & string}${(typeof SUFFIXES)[number]}`;

export type ActionSet<Table> = {
  Actions: { [Name in keyof Table]: CreatorOf<Table[Name]> } & {
    [Name in Exclude<GeneratedName<keyof Table>, keyof Table>]: Creator<unknown, PlainAction>;
  };
  Keys: { [Name in keyof Table | GeneratedName<keyof Table>]: Name };
  /** Types only: what each name's plain action carries. */
  Plain?: { [Name in keyof Table]: PlainArgs<Table[Name]> };
};

type PlainArgs<Entry> =
  Entry extends SimpleMarker<infer Args>
    ? Args
    : Entry extends (context: HandlerContext<infer Plain>, ...args: never) => unknown
      ? Plain
      : never;

type LooseSet = { Actions: Record<string, Creator<never, unknown>>; Keys: Record<string, string> };

/**
 * Makes an action set of a table of handlers; its names are the action types that reducers test. A handler names its
 * own set as it names others, and only when it runs; it declares its result, since the set's type is made of it.
 * A set whose actions share their names with others' needs a name: by that, slices can tell them apart.
 */
export function buildActions<Table extends HandlerTable>(table: Table, setName?: string): ActionSet<Table> {
  const set: LooseSet = { Actions: {}, Keys: {} };
  const add = (name: string, entry: HandlerTable[string]): void => {
    set.Keys[name] = name;
    set.Actions[name] = createHandler(name, entry, setName);
  };
  for (const [name, entry] of Object.entries(table)) {
    add(name, entry);
    for (const suffix of SUFFIXES) {
      if (!Object.hasOwn(table, name + suffix)) add(name + suffix, SimpleAction());
    }
  }
  return set as unknown as ActionSet<Table>;
}

function createHandler(name: string, entry: HandlerTable[string], set?: string): Creator<never, unknown> {
  const me = (args: unknown): PlainAction => ({ type: name, args, ...(set && { set }) });
  if (typeof entry !== "function") return (args) => (dispatch) => dispatch(me(args));

  const handler = entry as (context: unknown, args: unknown) => unknown;
  return (args) => (storeDispatch, getState) => {
    const dispatch = async (action: PlainAction | DeferredAction<unknown> | null): Promise<unknown> => {
      if (action === null) return undefined;
      const result: unknown = storeDispatch(action as DeferredAction<unknown>);
      return isPromise(result) ? result : undefined;
    };
    return new Promise((resolve) => {
      const result = handler(
        {
          me,
          dispatch,
          dispatchMe: (plainArgs: unknown) => dispatch(me(plainArgs)),
          currentState: getState,
          updateHistory: async (path: string, query?: Record<string, string>, state?: object) =>
            addressRecorder(storeDispatch)(path, query, state),
        },
        args,
      );
      resolve(isPromise(result) ? result : undefined);
    });
  };
}

function isPromise(value: unknown): value is Promise<unknown> {
  const candidate = value as Partial<Promise<unknown>> | null | undefined;
  return typeof candidate?.then === "function" && typeof candidate.catch === "function";
}
