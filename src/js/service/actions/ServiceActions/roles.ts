import type { FailureText } from "../../../common/actions/attempt";
import type { Id } from "../../../common/records/UserRecord";
import type { HandlerContext } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { mustSucceed } from "../../../common/utils/mustSucceed";
import { path } from "../../../common/utils/path";
import { ownServiceAddress } from "../../utils/managedService";
import { attemptChange } from "../change";
import { ServiceActions } from ".";
import type { ServiceAnswer } from "./service";

type SpecialistRoles = { doctorId: Id; roles: Id[] };

/** What a service's specialists can be called as. */
export const roleHandlers = {
  /** Tells whether the service has the role now. */
  async AddServiceRole(context: HandlerContext<string>, typed: string): Promise<boolean> {
    const name = typed.trim();
    if (!name) return false;
    context.dispatchMe(name);
    const fields = { name, callAssignmentOrder: 0, callDescription: "" };
    return save(
      context,
      () => http.post(`${ownServiceAddress(context)}/roles`, fields),
      "Save roles error, please use a valid role.",
    );
  },

  async RemoveServiceRole(context: HandlerContext<Id>, id: Id): Promise<void> {
    context.dispatchMe(id);
    await save(context, () => http.delete(ownServiceAddress(context) + path`/roles/${id}`));
  },

  /** `roles` are all that the specialist has from now on. */
  async UpdateSpecialistRoles(context: HandlerContext<SpecialistRoles>, change: SpecialistRoles): Promise<void> {
    const { doctorId, roles } = change;
    context.dispatchMe(change);
    await save(context, () => http.post(ownServiceAddress(context) + path`/specialists/${doctorId}/roles`, { roles }));
  },
};

/** The server answers with the whole service. */
async function save(
  context: Pick<HandlerContext, "dispatch">,
  request: () => Promise<ServiceAnswer>,
  failure?: FailureText,
): Promise<boolean> {
  const isSaved = await attemptChange(
    context,
    async () => {
      await context.dispatch(ServiceActions.Actions.FetchedService(mustSucceed(await request())));
      return true;
    },
    failure,
  );
  return isSaved ?? false;
}
