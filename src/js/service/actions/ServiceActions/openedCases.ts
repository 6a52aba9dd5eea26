import { attempt } from "../../../common/actions/attempt";
import { notOpened } from "../../../common/actions/notOpened";
import { claimReport } from "../../../common/actions/placeOnScreen";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { path } from "../../../common/utils/path";
import { type Persistent, persist } from "../../../common/utils/persistent";
import { ServiceActions } from ".";

type Case = Persistent<CaseRecord>;

type OpenedByManager = { id: Id; callback: (call: Case) => void };

/** Single cases, over whichever view is shown. */
export const openedCaseHandlers = {
  async ReadReport(context: HandlerContext<{ id: Id }>, id: Id): Promise<void> {
    const isLatest = claimReport();
    context.dispatchMe({ id });
    const answer = await attempt(
      context,
      () => http.get<{ call: CaseRecord }>(path`/consultation/case/${id}`),
      (error) => (isLatest() ? notOpened(id, error) : undefined),
    );
    if (answer && isLatest()) await context.dispatch(ServiceActions.Actions.OpenReport(persist(answer.call)));
  },

  /** Whoever may see a case in a list of the service may open it from there. */
  async ReadReportByServiceAdmin(
    context: HandlerContext<{ id: Id }>,
    { id, callback }: OpenedByManager,
  ): Promise<void> {
    const isLatest = claimReport();
    context.dispatchMe({ id });
    const answer = await attempt(
      context,
      () => http.get<{ call: CaseRecord }>(path`/api/admin/getConsultationByHospitalDepartment/${id}`),
      (error) => (isLatest() ? notOpened(id, error) : undefined),
    );
    if (answer && isLatest()) callback(persist(answer.call));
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
