/*
 * Describes the page's whole state and creates its one store. The reducers module is passed as an
 * object, with its export names as keys, so a slice that is added or renamed there needs the same
 * change in PracticePageState.
 */
import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { ImagesState } from "../common/reducers/images";
import type { ReferralFormsState } from "../common/reducers/referralForms";
import type { UsersState } from "../common/reducers/users";
import type { LiveCallSlice } from "../doctor/reducers/livecall/LiveCallState";
import type { PracticeState } from "./reducers/practice";
import * as reducers from "./reducers/reducers";

export type PracticePageState = CommonState & {
  users: MapOf<UsersState>;
  referralForms: MapOf<ReferralFormsState>;
  practice: MapOf<PracticeState>;
  images: MapOf<ImagesState>;
  /** The draft that a secretary completes. */
  livecall: LiveCallSlice;
};

export const store = createImmutableStore<PracticePageState>(reducers);
