import { fetchReport } from "../../../common/actions/fetchReport";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { managedCaseAddress } from "../managedCase";
import { ServiceActions } from ".";

type Case = Persistent<CaseRecord>;

/** `listed`: the case as its list shows it, where that will do. */
type OpenedByManager = { id: Id; callback: (call: Case) => void; listed?: CaseRecord };

/** Single cases, over whichever view is shown. */
export const openedCaseHandlers = {
  async ReadReport(context: HandlerContext<{ id: Id }>, id: Id): Promise<void> {
    context.dispatchMe({ id });
    const call = await fetchReport(context, id, path`/consultation/case/${id}`);
    if (call) await context.dispatch(ServiceActions.Actions.OpenReport(call));
  },

  /** Whoever may see a case in a list of the service may open it from there. */
  async ReadReportByServiceAdmin(
    context: HandlerContext<{ id: Id }>,
    { id, callback, listed }: OpenedByManager,
  ): Promise<void> {
    context.dispatchMe({ id });
    const call = await fetchReport(context, id, managedCaseAddress(id), undefined, listed);
    if (call) callback(call);
  },

  OpenReport: SimpleAction<Case>(),
  CloseReport: SimpleAction(),
  OpenRequest: SimpleAction<Case>(),
  CloseRequest: SimpleAction(),
  OpenCall: SimpleAction<Case>(),
  CloseCall: SimpleAction(),
  CommentOutcome: SimpleAction<Case>(),
  CancelCommentOutcome: SimpleAction(),
};
