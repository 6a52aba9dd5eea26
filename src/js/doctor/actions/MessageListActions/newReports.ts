import { UIActions } from "../../../common/actions/UIActions";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { CommonState } from "../../../common/reducers/CommonState";
import { hasNewReport, isSameId } from "../../../common/reducers/caseRows";
import type { RepliedCase } from "../../../common/reducers/messageList";
import { http } from "../../../common/utils/server/http";
import { pauseInWriting } from "../../../common/utils/session/lastPress";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import type { PracticePageState } from "../../../practice/store";
import { typedReplies } from "../../utils/typedReplies";
import { MessageListActions } from ".";
import type { CaseListsState } from "./lists";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** Reports are read on pages with case lists, and on the practice's, which has one open over whichever view. */
type ReadingState = CommonState & Partial<Pick<CaseListsState, "messageList"> & Pick<PracticePageState, "practice">>;

/** An open report stays as it is while its specialist adds to it: the case as it is now, if it has a newer one. */
export async function findNewReport(shown: Persistent<CaseRecord>): Promise<CaseRecord | undefined> {
  const latest = await fetchCase(shown.get("id"));
  return latest && hasNewReport(persist(latest), shown) ? latest : undefined;
}

/** Says how many reports were shown: one that arrives at this moment stays unread. */
export async function sendMark(shown: Persistent<CaseRecord>): Promise<unknown> {
  return http.post("/consultation/markAsRead", { id: shown.get("id"), reports: shown.get("responses")?.size });
}

const READ_FIRST = " Please read it first: your reply has not been sent. What you have written is kept.";

/** For whoever is writing a reply to the former one: its editor closes only once they know why. */
export async function tellNewReport(context: Context, latest: CaseRecord, advice = READ_FIRST): Promise<void> {
  const message = `A new report on case ${latest.id} has arrived.${advice}`;
  const callback = (): void => showNewReport(context, latest);
  await context.dispatch(UIActions.Actions.ShowAlert({ message, callback }));
}

/** What is being read may have been corrected. Whoever writes a reply is told once they send it. */
export async function tellReader(context: Context): Promise<void> {
  const opened = context.currentState<CaseListsState>().get("messageList").get("openedReport");
  const latest = opened && (await findNewReport(opened));
  if (!latest) return;
  // The new one would cover what lies over the former, such as the files to choose from for a reply.
  await pauseInWriting("[data-case]");
  const [, shown] = shownOf(context, latest.id);
  const isReplying = typedReplies()[latest.id]?.trim() || shown?.get("attachFiles")?.size;
  if (shown && hasNewReport(persist(latest), shown) && !isReplying) await tellNewReport(context, latest, "");
}

/** In place of the report that is open, with its reply as far as it is written. Another case keeps the screen. */
export function showNewReport({ currentState, dispatch }: Context, latest: CaseRecord): void {
  const { ReadReport, SetReportAside } = MessageListActions.Actions;
  if (!shownOf({ currentState }, latest.id).some(Boolean)) return;
  dispatch(SetReportAside());
  dispatch(ReadReport(persist(latest)));
}

/** The case as its open reply shows it, and as its open report does. */
export function shownOf(
  { currentState }: Pick<HandlerContext, "currentState">,
  id: Id,
): (Persistent<RepliedCase> | undefined)[] {
  const state = currentState<ReadingState>();
  const list = state.get("messageList");
  const opened: (Persistent<RepliedCase> | null | undefined)[] = [
    list?.get("consultationOfFurtherQuestion"),
    list ? list.get("openedReport") : state.get("practice")?.get("selectedReport"),
  ];
  return opened.map((one) => (one && isSameId(one.get("id"), id) ? one : undefined));
}
