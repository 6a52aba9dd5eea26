import { claimMainView, placeOnScreen } from "../../common/actions/placeOnScreen";
import type { Id } from "../../common/records/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { HandlerContext } from "../../common/utils/buildActions";
import { followLink } from "../../common/utils/history";
import type { Persistent } from "../../common/utils/persistent";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../store";

type Context = Pick<HandlerContext, "currentState">;

/** The case that the specialist works on, whichever view is shown. */
export function openCase({ currentState }: Context): Persistent<OpenCase> | null {
  return currentState<SpecialistState>().get("livecall").get("call");
}

export function isOpen(context: Context, id: Id | undefined): boolean {
  const open = openCase(context);
  return open !== null && isSameId(open.get("id"), id);
}

/** One case is open at a time: of several that were asked for the last one counts. */
export const claimCase = placeOnScreen();

/** For whatever brings a case: a list or another case that is asked for meanwhile comes before it. */
export function claimScreen(): () => boolean {
  const isLatestCase = claimCase();
  const isUntouched = claimMainView();
  return () => isLatestCase() && isUntouched();
}

/** When the case that the address names doesn't come: another one, or nothing, would stand under it. */
export function leaveCaseAddress(): void {
  if (window.location.hash.startsWith("#/cases/")) followLink("/");
}
