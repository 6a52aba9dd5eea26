/*
 * Builds stores for tests out of plain action objects instead of action creators. The action types
 * are derived from the action sets, so a wrong name or payload fails to compile. The given actions
 * are dispatched in order before the store is returned, and tell sends more of them later.
 */
import type { CallListActions } from "../../doctor/actions/CallListActions";
import type { FavouriteSpecialistActions } from "../../doctor/actions/FavouriteSpecialistActions";
import type { LiveCallActions } from "../../doctor/actions/LiveCallActions";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { NavigatorActions } from "../../doctor/actions/NavigatorActions";
import type { PatientListActions } from "../../doctor/actions/PatientListActions";
import type { PatientRecordActions } from "../../doctor/actions/PatientRecordActions";
import type { CPDListActions } from "../actions/CPDListActions";
import type { ImageActions } from "../actions/ImageActions";
import type { InvitationActions } from "../actions/InvitationActions";
import type { VoIPActions } from "../actions/VoIPActions";
import { createImmutableStore } from "../immutable-store";
import type { Fields } from "../utils/store/persistent";
import * as reducers from "./reducers";

/**
 * Turns a set's map of payloads into a union of actions: { A: number; B: string } becomes type "A"
 * with a number or type "B" with a string. It works through a union of sets one by one, and a set
 * without Plain adds nothing. The -? keeps undefined out of the result.
 */
type PlainOf<Set> = Set extends { Plain?: infer Plain }
  ? { [Name in keyof Plain]-?: { type: Name & string; args?: Plain[Name]; set?: string } }[keyof Plain]
  : never;

/** What handlers hand to the slices, as their action sets type it. */
export type Plain = PlainOf<
  | typeof CallListActions
  | typeof CPDListActions
  | typeof FavouriteSpecialistActions
  | typeof ImageActions
  | typeof InvitationActions
  | typeof LiveCallActions
  | typeof MessageListActions
  | typeof NavigatorActions
  | typeof PatientListActions
  | typeof PatientRecordActions
  | typeof VoIPActions
>;

/** A store of these slices after these actions. */
export function slicesAfter<State extends Fields>(
  slices: Parameters<typeof createImmutableStore<State>>[0],
  actions: Plain[],
) {
  const store = createImmutableStore<State>(slices);
  const tell = (...more: Plain[]): void => {
    // The set written here is only a default: the action is spread after it, so one that names its
    // own set keeps that.
    for (const action of more) store.dispatch({ set: "ReferrerLiveCall", ...action });
  };
  tell(...actions);
  return { ...store, tell };
}

/**
 * Derived from the exports of the reducers module, so a slice added there shows up here by itself;
 * each export has to be a function.
 */
type SharedState = { [Slice in keyof typeof reducers]: ReturnType<(typeof reducers)[Slice]> };

/** The slices that every application has. */
export const storeAfter = (...actions: Plain[]) => slicesAfter<SharedState>(reducers, actions);
