import type { MapOf } from "immutable";
import type { UIState } from "./ui";
import type { UserState } from "./user";

/** The slices that every application's store has. */
export type CommonState = {
  ui: MapOf<UIState>;
  user: MapOf<UserState>;
};
