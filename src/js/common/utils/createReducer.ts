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
  build(): Reducer<State>;
};

/** A slice: its initial value and what each plain action makes of it. */
export function createReducer<State>(initial: State): ReducerBuilder<State> {
  const all = new Map<string, (state: State, args: never) => State>();
  const builder: ReducerBuilder<State> = {
    reactTo(reactions) {
      for (const [name, reaction] of Object.entries(reactions)) {
        if (all.has(name)) throw new Error(`The slice has two reactions to ${name}`);
        all.set(name, reaction as (state: State, args: never) => State);
      }
      return builder;
    },
    build() {
      return (state = initial, { type, args }) => {
        const reaction = all.get(type);
        return reaction ? reaction(state, args as never) : state;
      };
    },
  };
  return builder;
}
