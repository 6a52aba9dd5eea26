/*
 * Starts an addendum to a report, either at once or after a service was chosen. AddaddendumCase
 * compares the case's department with the current service: if they match it asks for confirmation
 * and hands over to AddAddendum, otherwise it fetches the possible services and puts them into the
 * state. AddAddendum posts the reassignment and opens the case, and a failed post is checked
 * against the case itself before it counts as a failure. Both watch the screen, so a late answer
 * doesn't pull the specialist away from something else.
 */
import { attempt, quietly } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { pastFailure } from "../../../common/actions/pastFailure";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceTarget } from "../../../common/records/services/ServiceTarget";
import { isSameId } from "../../../common/reducers/caseRows";
import { followLink } from "../../../common/utils/pages/history";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { currentManagingService } from "../../../common/utils/session/currentOrganisation";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { addendumQuestion } from "../../utils/addendumQuestion";
import { watchScreen } from "../openCase";
import { LiveCallActions } from ".";

type ReportedCase = { call: Persistent<CaseRecord>; rules?: ServiceTarget[] };

/** Without a service it is the one that the case is with. */
type Addendum = { id: Id; pathwayId?: Id | null; triageHubId?: Id | null; departmentId?: Id | null };

/** How a specialist adds to a report that was sent. */
export const addendumHandlers = {
  /** Another service's report is added to in the name of a service that has to be chosen first. */
  async AddaddendumCase(context: HandlerContext<ReportedCase>, { call }: ReportedCase): Promise<void> {
    const { dispatch, dispatchMe, currentState } = context;
    const id = call.get("id");
    if (isSameId(currentManagingService(currentState().get("user"))?.get("id"), call.get("departmentId"))) {
      // A confirmation that is declined, or closed by an arriving call, ends it here, before a
      // report is hidden or a request sent.
      if (!(await confirmed(context, addendumQuestion({ id, ersStatus: call.get("ersStatus") })))) return;
      const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
      dispatch(MessageListActions.Actions.HideReport());
      await dispatch(LiveCallActions.Actions.AddAddendum({ id }));
      return;
    }
    // Taken before the request, as it has to compare with the screen that the specialist chose
    // from.
    const isScreenKept = watchScreen(context);
    const address = path`/api/admin/hospitals/${call.get("hospitalId") ?? ""}/call/${id}/addendum/targets`;
    const answer = await quietly(context, () => http.get<{ rules: ServiceTarget[] }>(address));
    // Without an answer, or when the screen has changed meanwhile, the choice of services doesn't
    // appear.
    if (answer && isScreenKept()) dispatchMe({ call, rules: answer.rules });
  },

  CancelAddaddendumCase: SimpleAction(),

  // The target's fields are spread after the null defaults and so replace them: { id: 7,
  // departmentId: 3 } posts department 3 and null for the pathway and the hub. The two addendum
  // marks come last and can't be overridden by a target.
  async AddAddendum(context: HandlerContext<Id>, { id, ...target }: Addendum): Promise<void> {
    const isScreenKept = watchScreen(context);
    context.dispatchMe(id);
    await attempt(context, async () => {
      const fields = {
        department: null,
        specialist: null,
        id,
        specialistId: context.currentState().get("user").get("id"),
        pathwayId: null,
        triageHubId: null,
        departmentId: null,
        ...target,
        addendum: true,
        isAddendum: true,
      };
      // The post may have taken effect although its answer was lost. If findAddendum then returns
      // a case, the handler goes on as after a success; undefined leaves the failure to be told.
      await pastFailure(
        () => http.post<unknown>("/consultation/reassignDepartment", fields),
        () => findAddendum(context, id),
      );
      if (isScreenKept()) followLink(path`/cases/${id}`);
    });
  },
};

/** One that was begun before, without an answer or in another tab, is gone on with. */
async function findAddendum({ currentState }: Pick<HandlerContext, "currentState">, id: Id): Promise<unknown> {
  // Both conditions are needed: a colleague's addendum must not be taken over, and an own case
  // without the mark shows that nothing was begun.
  const call = await fetchCase(id);
  const isOwn = isSameId(call?.specialistId, currentState().get("user").get("id"));
  return isOwn && call?.isAddendum ? call : undefined;
}
