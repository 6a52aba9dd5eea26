/*
 * Opens and closes single cases above the current view. A case at hand goes through OpenCase,
 * which chooses between report and request by whether it has a summary. When only an id is known,
 * OpenCompletedReport fetches the case first and then opens its report directly.
 */
import { fetchReport } from "../../../common/actions/fetchReport";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PracticeActions } from ".";

type Case = Persistent<CaseRecord>;

/** Single cases, over whichever view is shown. */
export const openedCaseHandlers = {
  async OpenCompletedReport(context: HandlerContext<{ id: Id }>, id: Id): Promise<void> {
    context.dispatchMe({ id });
    const call = await fetchReport(context, id, path`/consultation/case/${id}`);
    // When the fetch yields no case, nothing is opened, and the page stays as the first dispatch
    // left it.
    if (call) await context.dispatch(PracticeActions.Actions.OpenReport(call));
  },

  /** Its report, or as long as there is none what the service was asked. */
  async OpenCase(context: HandlerContext, call: Case): Promise<void> {
    const { OpenReport, OpenRequest } = PracticeActions.Actions;
    await context.dispatch(call.get("summary") ? OpenReport(call) : OpenRequest(call));
  },

  OpenReport: SimpleAction<Case>(),
  /** Its referrer may have read it just now. */
  async CloseReport(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    // Only the inbox is read again; closing a report over any other view ends here without a
    // request.
    if (context.currentState().get("ui").get("view") !== "inbox") return;
    await context.dispatch(PracticeActions.Actions.FetchPracticeConsultations(["inbox"]));
  },
  OpenRequest: SimpleAction<Case>(),
  CloseRequest: SimpleAction(),
  OpenCall: SimpleAction<Case>(),
  CloseCall: SimpleAction(),
};
