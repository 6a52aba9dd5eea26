/** The slices of the system's administration; each from its own file, since the page has no use for the others. */
export { TiEIntegrationConfig } from "../../common/reducers/TiEIntegrationConfig";
export { ToCIntegrationConfig } from "../../common/reducers/ToCIntegrationConfig";
export { ui } from "../../common/reducers/ui";
export { user } from "../../common/reducers/user";
export { users } from "../../common/reducers/users";
export { hospitalManagement } from "../../hospitals/reducers/reducers";
export { practiceManagement } from "../../practices/reducers/reducers";
export { userManagement } from "../../users/reducers/reducers";
export { vornalixAdmin } from "./vornalixAdmin";
