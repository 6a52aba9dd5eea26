import type { PlainAction } from "./buildActions";

export type Reducer<State> = (state: State | undefined, action: PlainAction) => State;

type PlainOf<Set> = Set extends { Plain?: infer Plain } ? NonNullable<Plain> : never;

export type Reactions<State, Set> = {
  [Name in keyof PlainOf<Set>]?: (state: State, args: PlainOf<Set>[Name]) => State;
};

type ReducerBuilder<State> = {
  /**
   * The action set gives names and arguments their types and nothing else: action types are bare names, so a
   * slice never has to load the sets that it listens to.
   */
  reactTo<Set>(reactions: Reactions<State, Set>): ReducerBuilder<State>;
  /** For actions that share their names with those of another set: hears only the set that was built by this name. */
  reactOnlyTo<Set>(setName: string, reactions: Reactions<State, Set>): ReducerBuilder<State>;
  /** For actions that mean the same to the slice, whichever of several sets they come from. */
  reactToEvery<Set>(reactions: Reactions<State, Set>): ReducerBuilder<State>;
  build(): Reducer<State>;
};

type Reaction<State> = (state: State, args: never) => State;

const keyOf = (type: string, set?: string): string => (set ? `${set}.${type}` : type);

/** A slice: its initial value and what each plain action makes of it. */
export function createReducer<State>(initial: State): ReducerBuilder<State> {
  const all = new Map<string, Reaction<State>>();
  const add = (reactions: object, set?: string): ReducerBuilder<State> => {
    for (const [name, reaction] of Object.entries(reactions)) {
      const key = keyOf(name, set);
      if (all.has(key)) throw new Error(`The slice has two reactions to ${key}`);
      all.set(key, reaction);
    }
    return builder;
  };
  const builder: ReducerBuilder<State> = {
    reactTo: (reactions) => add(reactions),
    reactToEvery: (reactions) => add(reactions),
    reactOnlyTo: (setName, reactions) => add(reactions, setName),
    build() {
      return (state = initial, { type, args, set }) => {
        const reaction = (set && all.get(keyOf(type, set))) || all.get(type);
        return reaction ? reaction(state, args as never) : state;
      };
    },
  };
  return builder;
}
