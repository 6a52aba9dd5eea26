/*
 * Types the state of the administration page and creates its store as soon as the module is
 * imported. The keys of the type have to match the names that the reducers module exports, since
 * the slices are read under those names.
 */
import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { TiEIntegrationState } from "../common/reducers/TiEIntegrationConfig";
import type { ToCIntegrationState } from "../common/reducers/ToCIntegrationConfig";
import type { UsersState } from "../common/reducers/users";
import type { HospitalManagementState } from "../hospitals/reducers/hospitalManagement";
import type { PracticeManagementState } from "../practices/reducers/practiceManagement";
import type { UserManagementState } from "../users/reducers/userManagement";
import * as reducers from "./reducers/reducers";
import type { VornalixAdminState } from "./reducers/vornalixAdmin";

export type AdminPageState = CommonState & {
  users: MapOf<UsersState>;
  TiEIntegrationConfig: MapOf<TiEIntegrationState>;
  ToCIntegrationConfig: MapOf<ToCIntegrationState>;
  userManagement: MapOf<UserManagementState>;
  practiceManagement: MapOf<PracticeManagementState>;
  hospitalManagement: MapOf<HospitalManagementState>;
  vornalixAdmin: MapOf<VornalixAdminState>;
};

/**
 * The page works on this instance, while the test fixtures create a store of their own on each
 * call and so share no state.
 */
export const store = createImmutableStore<AdminPageState>(reducers);
