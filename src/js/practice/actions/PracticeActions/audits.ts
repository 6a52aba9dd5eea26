import { changeLogOf } from "../../../common/actions/changeLog";
import { loader } from "../../../common/actions/loader";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type { AuditList, AuditPage, TrailFilter } from "../../../common/records/cases/AuditRecord";
import { http } from "../../../common/utils/server/http";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { idsWithout, wholeFilter } from "../../../common/utils/times/trailFilter";
import type { PracticePageState } from "../../store";
import { ownPracticeAddress } from "../../utils/managedPractice";
import { peopleOf } from "../../utils/peopleOf";
import { PracticeActions } from ".";

const loadAudits = loader("managerAudits");

/** Who did what in the practice: this week, unless other days are given. */
export const auditHandlers = {
  async FetchPracticeManagerAudit(context: HandlerContext, filter: TrailFilter): Promise<void> {
    const { leftOut = [], ...search } = wholeFilter(filter);
    const practice = practiceState(context).get("selected");
    const userIds = practice ? idsWithout(peopleOf(practice), leftOut) : [];
    context.dispatchMe();
    await loadAudits(
      context,
      { ...search, userIds },
      {
        request: (query) => http.post<AuditPage>(`${ownPracticeAddress(context)}/manager/audits`, query),
        show: ({ items = [], count = null }, { offset, max }) =>
          context.dispatch(PracticeActions.Actions.FetchedPracticeManagerAudit({ items, count, offset, max })),
      },
    );
  },

  FetchedPracticeManagerAudit: SimpleAction<AuditList>(),

  FetchPracticeChangeLog: changeLogOf({
    address: (context) => `${ownPracticeAddress(context)}/records`,
    users: (context) => practiceState(context).get("changeLog").get("users"),
    fetched: (log): DeferredAction<unknown> => PracticeActions.Actions.FetchedPracticeChangeLog(log),
  }),
  FetchedPracticeChangeLog: SimpleAction<ConfigurationChangeLog>(),
};

const practiceState = (context: Pick<HandlerContext, "currentState">) =>
  context.currentState<PracticePageState>().get("practice");
