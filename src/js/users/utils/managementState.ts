import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { AdminPageState } from "../../vornalixAdmin/store";

type Context = Pick<HandlerContext, "currentState">;

export const managementState = ({ currentState }: Context) => currentState<AdminPageState>().get("userManagement");

/** Of all organisations, once their tree has come. */
export const organisationRoot = (context: Context) => managementState(context).get("structure")?.[0];

/** Who is in the editor. */
export const selectedUser = (context: Context) => managementState(context).get("selectedUser");
