import type { Id } from "../../common/records/people/UserRecord";
import { path } from "../../common/utils/server/path";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { CcgPageState } from "../store";

type Context = Pick<HandlerContext, "currentState">;

/** How the request for the group's record is called, to its loader and to people. */
export const CCG_LOAD = "commissioning group";

/** The group that the page works for, once that is known. */
export const managedCcg = ({ currentState }: Context): Id | undefined =>
  currentState().get("user").get("currentManagingCcgId") ?? undefined;

/** For what can only be done once the page knows its group. */
export function ownCcg(context: Context): Id {
  const ccgId = managedCcg(context);
  if (!ccgId) throw new Error("The page works for no commissioning group");
  return ccgId;
}

export const ccgAddress = (ccgId: Id): string => path`/api/admin/ccgs/${ccgId}`;

export const ownCcgAddress = (context: Context): string => ccgAddress(ownCcg(context));

export const ccgState = ({ currentState }: Context) => currentState<CcgPageState>().get("ccg");
