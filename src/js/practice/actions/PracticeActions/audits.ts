import { loader } from "../../../common/actions/loader";
import type { AuditList, AuditPage } from "../../../common/records/AuditRecord";
import type { ConfigurationChangeLog, ConfigurationChangePage } from "../../../common/records/ConfigurationChange";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import type { Holding } from "../../../common/utils/holding";
import { http } from "../../../common/utils/http";
import { thisWeek } from "../../../common/utils/periods";
import type { AuditFilter } from "../../../service/actions/ServiceActions/audits";
import type { PracticePageState } from "../../store";
import { ownPracticeAddress } from "../../utils/managedPractice";
import { peopleOf } from "../../utils/peopleOf";
import { PracticeActions } from ".";

/** `leftOut`: whose actions are not asked for. */
export type TrailFilter = AuditFilter & { leftOut?: readonly Id[] };

const PAGE_SIZE = 10;

/** How the change log is asked for nobody's changes. */
const NOBODY = [-1];

const loadAudits = loader("managerAudits");
const loadChanges = loader("changeLog");

/** Who did what in the practice: this week, unless other days are given. */
export const auditHandlers = {
  async FetchPracticeManagerAudit(context: HandlerContext, filter: TrailFilter): Promise<void> {
    const { leftOut, ...search } = wholeFilter(filter);
    const practice = practiceState(context).get("selected");
    const userIds = practice ? idsOf(peopleOf(practice), leftOut) : [];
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

  /** What was changed in the practice's settings. While nobody is left out, the people on offer are asked for, too. */
  async FetchPracticeChangeLog(context: HandlerContext, filter: TrailFilter): Promise<void> {
    const { from, to, leftOut, ...search } = wholeFilter(filter);
    const chosen = idsOf(practiceState(context).get("changeLog").get("users"), leftOut);
    const people = leftOut.length ? { userIds: chosen.length ? chosen : NOBODY } : { userIds: [], isFetchUsers: true };
    context.dispatchMe();
    await loadChanges(
      context,
      { ...search, startDate: from, endDate: to, ...people },
      {
        request: (query) => http.postJson<ConfigurationChangePage>(`${ownPracticeAddress(context)}/records`, query),
        show({ items = [], count = null, users }, { offset, max }) {
          const numbered = items.map((item, index) => ({ ...item, id: offset + index }));
          const page = { items: numbered, count, offset, max, ...(users && { users }) };
          return context.dispatch(PracticeActions.Actions.FetchedPracticeChangeLog(page));
        },
      },
    );
  },

  FetchedPracticeChangeLog: SimpleAction<ConfigurationChangeLog>(),
};

const practiceState = (context: Pick<HandlerContext, "currentState">) =>
  context.currentState<PracticePageState>().get("practice");

const wholeFilter = (filter: TrailFilter) => ({
  from: thisWeek.start,
  to: thisWeek.end,
  searchKey: "",
  leftOut: [],
  ...filter,
  max: PAGE_SIZE,
});

const idsOf = (people: Iterable<Holding<{ id: Id }>>, leftOut: readonly Id[]): Id[] =>
  Array.from(people, (person) => person.get("id")).filter((id) => !leftOut.includes(id));
