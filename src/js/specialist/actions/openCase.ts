import type { CaseInHand } from "../../common/actions/caseInHand";
import { claimMainView, placeOnScreen } from "../../common/actions/placeOnScreen";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import { closeAddress, followLink } from "../../common/utils/pages/history";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../store";

type Context = Pick<HandlerContext, "currentState">;

/** The case that the specialist works on, whichever view is shown. */
export function openCase({ currentState }: Context): Persistent<OpenCase> | null {
  return currentState<SpecialistState>().get("livecall").get("call");
}

/** For work on it that goes on while another case takes the screen. */
export function caseInHand(context: Context): (CaseInHand & { caseId: Id }) | null {
  const call = openCase(context);
  if (!call) return null;
  const nhsNumber = call.getIn(["patient", "nhsNumber"]) ?? call.getIn(["patient", "patientRecord", "nhsNumber"]);
  return { caseId: call.get("id"), folderId: call.getIn(["folder", "id"]), nhsNumber };
}

/** Another specialist's: it can be read, and no more. Before its user is known, a page takes none for that. */
export function isColleagues({ currentState }: Context, { specialistId }: CaseRecord): boolean {
  const userId = currentState().get("user").get("id");
  return Boolean(specialistId && userId) && !isSameId(specialistId, userId);
}

export function isOpen(context: Context, id: Id | undefined): boolean {
  const open = openCase(context);
  return open !== null && isSameId(open.get("id"), id);
}

export function isShown(context: Context, id: Id | undefined): boolean {
  return isOpen(context, id) && context.currentState().get("ui").get("view") === "call";
}

/** A call, or a video, goes on and has the screen. */
export function isLive({ currentState }: Context): boolean {
  const state = currentState<SpecialistState>();
  return state.get("livecall").get("livecall") && state.get("ui").get("view") === "call";
}

/** For what ends by leaving the screen: tells whether that shows the same view still, and in it the same case. */
export function watchScreen(context: Context): () => boolean {
  const view = () => context.currentState().get("ui").get("view");
  const before = view();
  const id = openCase(context)?.get("id");
  return () => view() === before && isSameId(openCase(context)?.get("id"), id);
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
  const { hash } = window.location;
  if (!hash.startsWith("#/cases/")) return;
  closeAddress(hash.slice(1));
  followLink("/");
}
