/*
 * Creates the one store of the service page from the reducers module. Importing it as a namespace
 * passes its exports on as an object keyed by their names.
 */
import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { ImagesState } from "../common/reducers/images";
import type { ReferralFormsState } from "../common/reducers/referralForms";
import type { UsersState } from "../common/reducers/users";
import * as reducers from "./reducers/reducers";
import type { ServiceState } from "./reducers/service";

/**
 * The page's own parts stand beside the common ones.
 */
export type ServicePageState = CommonState & {
  users: MapOf<UsersState>;
  referralForms: MapOf<ReferralFormsState>;
  service: MapOf<ServiceState>;
  images: MapOf<ImagesState>;
};

export const store = createImmutableStore<ServicePageState>(reducers);
