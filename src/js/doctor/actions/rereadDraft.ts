import { reportFailure } from "../../common/actions/attempt";
import { UIActions } from "../../common/actions/UIActions";
import { closeText, hasGone, holdBack, isBeingSubmitted, textArrived } from "../../common/actions/unsavedTexts";
import { whileBusy } from "../../common/actions/whileBusy";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { isInOtherTab } from "../../common/utils/session/oneTab";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { plain } from "../../common/utils/store/persistent";
import type { WritingState } from "../reducers/livecall/LiveCallState";
import { compareDraft, forgetWaitingSave } from "./draftSaving";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** The wizard's step at which a case is written. */
const WRITING = 5;
const MAX_TRIES = 3;
const FAILURE_DELAY = 2000;

/**
 * The page was locked, and whoever writes here may have gone on at another computer. Until the open draft was read again,
 * nothing of it is saved. What was typed here before, and has not arrived, gives way to a newer text, and can be copied.
 * `open`: reads the draft into the form, and tells whether it could.
 */
export async function rereadDraft(context: Context, open: (id: Id) => Promise<boolean>): Promise<void> {
  const { ShowAlert } = UIActions.Actions;
  const id = openDraft(context);
  const name = `case ${id}` as const;
  if (!id || isInOtherTab(name) || isBeingSubmitted(name)) return;
  const isShown = (): boolean => openDraft(context) === id;
  const files = filesOf(plain<NewCall>(context.currentState<WritingState>().get("livecall").get("newCall")));
  const draft = compareDraft(context);
  holdBack(name);
  const latest = await whileBusy(context, () => readLatest(id));
  if (!latest) {
    context.dispatch(ShowAlert(notRead(id)));
    return;
  }
  const isNewer = latest.status !== "TERMINATED" || draft.hasNewer(latest);
  const isReplaced = isNewer || filesOf(latest) !== files;
  let lost = draft.lostBy(latest);
  if (isShown()) {
    // The cursor may have been in the form all the while: what was typed meanwhile counts, and nothing follows unseen.
    if (isReplaced) leaveForm();
    lost = compareDraft(context).lostBy(latest);
    if (isNewer) forgetWaitingSave();
    else await textArrived(name);
    if (!isReplaced) return;
    const isOpen = await open(id);
    if (!isNewer) return;
    if (!isOpen && isShown()) {
      closeText(context, name);
      return;
    }
  }
  if (lost) context.dispatch(ShowAlert(`${notSaved(id)}\n\n${lost}`));
}

/** Whoever writes in a dialog over it goes on there. */
function leaveForm(): void {
  const field = globalThis.document?.activeElement as HTMLElement | null | undefined;
  if (!field?.closest("[role=dialog]")) field?.blur();
}

const filesOf = ({ folder }: Partial<NewCall>): string => (folder?.files ?? []).map((file) => file.id).join();

function openDraft({ currentState }: Context): Id | null | undefined {
  const livecall = currentState<WritingState>().get("livecall");
  const newCall = livecall.get("newCall");
  return livecall.get("livecall") && !livecall.get("call") && newCall.get("step") === WRITING
    ? newCall.get("id")
    : null;
}

/** Nothing is left of one that has gone. */
async function readLatest(id: Id): Promise<Partial<NewCall> | undefined> {
  for (let tries = 1; tries <= MAX_TRIES; tries += 1) {
    try {
      return await http.get<NewCall>(path`/consultation/readDraft/${id}`, undefined, { tellsRefusal: true });
    } catch (error) {
      if (hasGone(error)) return {};
      reportFailure(error);
    }
    await new Promise((resolve) => setTimeout(resolve, FAILURE_DELAY));
  }
  return undefined;
}

const notRead = (id: Id): string =>
  `Case ${id} could not be read again, and may have been changed elsewhere. What you write on it is not saved any more. Please copy what you still need, and open the case again.`;

const notSaved = (id: Id): string =>
  `Case ${id} was changed or sent elsewhere. What you had typed here last was not saved. Please copy what you still need:`;
