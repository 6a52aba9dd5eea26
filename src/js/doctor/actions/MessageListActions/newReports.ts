import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { hasNewReport, isSameId } from "../../../common/reducers/caseRows";
import { http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { MessageListActions } from ".";
import type { CaseListsState } from "./lists";

/** An open report stays as it is while its specialist adds to it: the case as it is now, if it has a newer one. */
export async function findNewReport(shown: Persistent<CaseRecord>): Promise<CaseRecord | undefined> {
  const latest = await fetchCase(shown.get("id"));
  return latest && hasNewReport(persist(latest), shown) ? latest : undefined;
}

/** Says how many reports were shown: one that arrives at this moment stays unread. */
export async function sendMark(shown: Persistent<CaseRecord>): Promise<unknown> {
  return http.post("/consultation/markAsRead", { id: shown.get("id"), reports: shown.get("responses")?.size });
}

/** In place of the report that is open, with its reply as far as it is written. Another case keeps the screen. */
export function showNewReport(
  { currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">,
  latest: CaseRecord,
): void {
  const { ReadReport, SetReportAside } = MessageListActions.Actions;
  if (!shownOf({ currentState }, latest.id).some(Boolean)) return;
  dispatch(SetReportAside());
  dispatch(ReadReport(persist(latest)));
}

/** The case as its open reply shows it, and as its open report does. */
export function shownOf(
  { currentState }: Pick<HandlerContext, "currentState">,
  id: Id,
): (Persistent<CaseRecord> | undefined)[] {
  const list = currentState<CaseListsState>().get("messageList");
  return [list.get("consultationOfFurtherQuestion"), list.get("openedReport")].map((one) =>
    one && isSameId(one.get("id"), id) ? one : undefined,
  );
}
