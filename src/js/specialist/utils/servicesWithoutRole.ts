import type { MapOf } from "immutable";
import type { UserState } from "../../common/reducers/user";

/** Where the user works and has no role yet. */
export const servicesWithoutRole = (user: MapOf<UserState>) =>
  user
    .get("managingServices")
    ?.filter((service) => !service.get("intermediateServices")?.size && service.get("hasSpecialistRole") === false);
