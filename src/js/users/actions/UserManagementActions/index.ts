import { buildActions } from "../../../common/utils/store/buildActions";
import { accountHandlers } from "./accounts";
import { managingOrganisationHandlers } from "./managingOrganisations";
import { organisationHandlers } from "./organisations";
import { roleHandlers } from "./roles";
import { testCallHandlers } from "./testCalls";
import { userHandlers } from "./users";

/** What the system's administrators do with its users. */
export const UserManagementActions = buildActions(
  {
    ...organisationHandlers,
    ...userHandlers,
    ...accountHandlers,
    ...roleHandlers,
    ...testCallHandlers,
    ...managingOrganisationHandlers,
  },
  "UserManagement",
);
