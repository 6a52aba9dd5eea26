/*
 * Orders the report on a group's cases and fetches pages of its managers' audit trail. The two
 * differ in how they end: the report yields no more than a confirmation, about which the user is
 * told, while an audit page goes into the store through FetchedCcgManagerAudit. They also differ
 * in where the group comes from, the caller for the report and the managed id for the trail.
 */
import type { Dayjs } from "dayjs";
import { tellOrdered } from "../../../common/actions/analytics/tellOrdered";
import { attempt, quietly } from "../../../common/actions/attempt";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import type { AuditPage } from "../../../common/records/cases/AuditRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { mustBeConfirmed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { ccgAddress, managedCcg } from "../../utils/managedCcg";
import { CcgActions } from ".";

type CasesReport = { id: Id; startDate: Dayjs; endDate: Dayjs; departmentId: unknown; practiceToService: unknown };
/**
 * Here from and to are strings already and are sent untouched, unlike the dates of a CasesReport,
 * which are formatted first.
 */
type TrailPage = { offset: number; max: number; from: string; to: string };

/**
 * Kept for the whole module, because an instance made for each call would know nothing of the
 * requests before it.
 */
const latestAudit = latestAnswer<AuditPage>();

/** What the group's managers read of its cases, and of each other. */
export const reportHandlers = {
  /** `id`: the group's. The report comes by e-mail. */
  async CreateCcgCasesReport(context: HandlerContext, report: CasesReport): Promise<void> {
    const { id, startDate, endDate, departmentId, practiceToService } = report;
    context.dispatchMe();
    // Everything becomes text for the address: the departments [5, 6] turn into "5,6", null or
    // undefined into an empty string, and the dates into days such as 05/01/2021, without a time.
    const query = {
      from: startDate.format(SHOWN_DATE),
      to: endDate.format(SHOWN_DATE),
      departmentId: String(departmentId ?? ""),
      practiceToService: String(practiceToService ?? ""),
    };
    const answer = await attempt(context, async () =>
      mustBeConfirmed(await http.get(`${ccgAddress(id)}/cases`, query)),
    );
    // The message waits for the server's confirmation, so an order that was turned down is not
    // announced as placed.
    if (answer) await tellOrdered();
  },

  async FetchCcgManagerAudit(context: HandlerContext, page: TrailPage): Promise<void> {
    const ccgId = managedCcg(context);
    if (!ccgId) return;
    context.dispatchMe();
    // An empty result leaves the page of the trail that is already in the store.
    const audit = await quietly(context, () => latestAudit(fetchCcgManagerAudit(ccgId, page)));
    if (audit) await context.dispatch(CcgActions.Actions.FetchedCcgManagerAudit(audit));
  },
  FetchedCcgManagerAudit: SimpleAction<AuditPage>(),
};

/** Unlike all others, this address says "ccg". */
const fetchCcgManagerAudit = (ccgId: Id, { offset, max, from, to }: TrailPage): Promise<AuditPage> =>
  http.query(path`/api/admin/ccg/${ccgId}/audit`, { offset, max, from, to });
