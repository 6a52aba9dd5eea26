import { is } from "immutable";
import { reportFailure } from "../../common/actions/attempt";
import { placeOnScreen } from "../../common/actions/placeOnScreen";
import { textNamed } from "../../common/actions/TextState";
import { closeText, hasGone, isBeingSubmitted, isClosed } from "../../common/actions/unsavedTexts";
import { persistence } from "../../common/actions/untilAnswered";
import type { Id } from "../../common/records/people/UserRecord";
import { isReported } from "../../common/utils/cases/isReported";
import { http } from "../../common/utils/server/http";
import { isInOtherTab } from "../../common/utils/session/oneTab";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { CaseAnswer } from "../reducers/livecall/LiveCallState";
import { unsavedAnswer } from "./answerSaving";
import { unsavedText, watchDraft, watchQuestion } from "./draftSaving";
import { LiveCallActions } from "./LiveCallActions";
import { isColleagues, isLive, isShown, openCase } from "./openCase";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const untilAnswered = persistence();

const claimFiles = placeOnScreen();

/**
 * Cases have moved. A server may keep nothing of one that has gone, and still call it saved: the page asks. `isBack`: its
 * specialist comes back to the page, and may have written on at another device, which is not to be undone here.
 */
export async function checkOpenCase(context: Context, isBack = false): Promise<void> {
  await untilAnswered(() => closeOrRenew(context, isBack)).catch(reportFailure);
}

async function closeOrRenew(context: Context, isBack: boolean): Promise<void> {
  const id = openCase(context)?.get("id");
  const name = `case ${id}` as const;
  const isWrittenOn = (): boolean => {
    const call = openCase(context);
    const isEnded = call?.get("released") || call?.get("submitted") || isBeingSubmitted(name) || isClosed(name);
    // There its writer goes on, and has given it back or sent it.
    return isShown(context, id) && !isLive(context) && !isEnded && !isInOtherTab(name);
  };
  if (!id || !isWrittenOn()) return;
  const isOlder = watchFiles(context);
  const isDraftOutdated = watchDraft(context);
  const isAskedAnew = watchQuestion(context, id);
  const isAnswerSaved = textNamed(name).watchSaves();
  const isLatest = claimFiles();
  const answer = await readCase(id);
  if (!isWrittenOn()) return;
  const isOther = isAskedAnew(answer?.call);
  if (!answer || !isStillTheirs(context, answer) || (isOther && unsavedText(context))) closeText(context, name);
  else if (isOlder()) await closeOrRenew(context, isBack);
  else if (!isBack && !isOther) {
    if (isLatest()) showLatestFiles(context, answer);
  } else if (answer.call) {
    const isAnswerNewer = isOther || !(unsavedAnswer() || isAnswerSaved());
    const latest = { ...answer, isDraftOutdated: isDraftOutdated(), isAnswerNewer };
    context.dispatch(LiveCallActions.Actions.OpenedCompletedCall(latest));
  }
}

/** Pictures come while the report is written, which stays as it is. */
function showLatestFiles({ dispatch }: Context, { call }: CaseAnswer): void {
  if (call?.folder) dispatch(LiveCallActions.Actions.RefreshedFolder(call.folder));
}

/** Tells whether files were opened or added since. With an older answer they would close, be new again, or be missing. */
function watchFiles(context: Context): () => boolean {
  const folders = () => [openCase(context)?.get("folder"), openCase(context)?.get("draftSpecialistFolder")];
  const before = folders();
  return () => folders().some((folder, index) => !is(folder, before[index]));
}

/** Nothing comes back once its specialist may no longer read it. */
export async function readCase(id: Id): Promise<CaseAnswer | undefined> {
  try {
    return await http.get<CaseAnswer>("/consultation/call", { id }, { tellsRefusal: true });
  } catch (error) {
    // It is with another service by now, which lets nobody else read it.
    if (hasGone(error)) return undefined;
    throw error;
  }
}

/** To be answered: nobody else has it, and it has no report since. */
export function isStillTheirs(context: Context, { call }: CaseAnswer): boolean {
  if (!call) return true;
  return Boolean(call.specialistId) && !isColleagues(context, call) && !call.summaryQueued && !isReported(call);
}
