import { currentManagingService, type SignedInUser } from "../../common/utils/session/currentOrganisation";

/** The user works for a service that sees the cases of others first and passes them on. */
export function isIntermediate(user: SignedInUser): boolean {
  return Boolean(currentManagingService(user)?.get("intermediateServices")?.size);
}
