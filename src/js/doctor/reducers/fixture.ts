import type { CPDListActions } from "../../common/actions/CPDListActions";
import type { InvitationActions } from "../../common/actions/InvitationActions";
import type { VoIPActions } from "../../common/actions/VoIPActions";
import { createImmutableStore } from "../../common/immutable-store";
import type { CallListActions } from "../actions/CallListActions";
import type { FavouriteSpecialistActions } from "../actions/FavouriteSpecialistActions";
import type { ImageActions } from "../actions/ImageActions";
import type { LiveCallActions } from "../actions/LiveCallActions";
import type { MessageListActions } from "../actions/MessageListActions";
import type { NavigatorActions } from "../actions/NavigatorActions";
import type { PatientListActions } from "../actions/PatientListActions";
import type { PatientRecordActions } from "../actions/PatientRecordActions";
import type { DoctorState } from "../store";
import * as reducers from "./reducers";

type PlainOf<Set> = Set extends { Plain?: infer Plain }
  ? { [Name in keyof Plain]-?: { type: Name & string; args?: Plain[Name] } }[keyof Plain]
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

/** The referrer application's own store after these actions. */
export function storeAfter(...actions: Plain[]) {
  const store = createImmutableStore<DoctorState>(reducers);
  const tell = (...more: Plain[]): void => {
    for (const action of more) store.dispatch(action);
  };
  tell(...actions);
  return { ...store, tell };
}
