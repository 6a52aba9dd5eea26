import { fetchReport } from "../../../common/actions/fetchReport";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { path } from "../../../common/utils/path";
import type { Persistent } from "../../../common/utils/persistent";
import { ServiceActions } from ".";

type Case = Persistent<CaseRecord>;

type OpenedByManager = { id: Id; callback: (call: Case) => void };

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
    { id, callback }: OpenedByManager,
  ): Promise<void> {
    context.dispatchMe({ id });
    const call = await fetchReport(context, id, path`/api/admin/getConsultationByHospitalDepartment/${id}`);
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
