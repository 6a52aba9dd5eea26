/*
 * Sends somebody their e-mail invitation again, once the user has confirmed it.
 */
import { confirmed } from "../../../common/actions/confirmed";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ServiceActions } from "../../actions/ServiceActions";
import type { Department } from "../../utils/managedService";
import type { ServiceUser } from "./serviceUser";

export async function inviteUser(dispatch: Dispatch, service: Department, user: ServiceUser): Promise<void> {
  const message = `Are you sure you want to send an e-mail invitation to ${user.get("fullname")}?`;
  if (!(await confirmed({ dispatch }, { message }))) return;
  const { ResendUserInvitation } = ServiceActions.Actions;
  // The username stands in only when the e-mail address is null or undefined; an empty one would
  // be kept.
  const email = user.get("email") ?? user.get("username");
  await dispatch(ResendUserInvitation({ ...service, id: user.get("id"), email }));
}
