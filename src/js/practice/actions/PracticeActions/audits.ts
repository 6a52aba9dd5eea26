/*
 * Asks for the practice's audit trails page by page and hands each page to the Fetched action of
 * its trail. The three trails share loading(), which puts their ending after the practice's
 * address. Their handlers differ in where days and people come from: a filter, the caller, or the
 * choices made for the figures. The change log goes its own way through changeLogOf.
 */
import { changeLogOf } from "../../../common/actions/changeLog";
import { loader } from "../../../common/actions/loader";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type { AuditFilter, AuditList, AuditPage, TrailFilter } from "../../../common/records/cases/AuditRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { askedPeriod } from "../../../common/utils/times/reportingPeriod";
import { idsWithout, wholeFilter } from "../../../common/utils/times/trailFilter";
import type { PracticePageState } from "../../store";
import { ownPracticeAddress } from "../../utils/managedPractice";
import { peopleOf } from "../../utils/peopleOf";
import { PracticeActions } from ".";

type Page = { offset: number; max: number };

/**
 * loading() stands at the end of the module, but as a function declaration it can already be
 * called here. Each trail has a loader with a name of its own.
 */
const loadManagerAudits = loading("managerAudits", "/manager/audits");
const loadUserAudits = loading("userAudits", "/user/audits");
const loadAuditTrail = loading("auditTrail", "/audits");

/** Who did what in the practice. */
export const auditHandlers = {
  /** This week, unless other days are given. */
  async FetchPracticeManagerAudit(context: HandlerContext, filter: TrailFilter): Promise<void> {
    // leftOut is split off and not sent; the server is told who remains, as userIds.
    const { leftOut = [], ...search } = wholeFilter(filter);
    const practice = practiceState(context).get("selected");
    // Without a selected practice there is nobody to name, and the list goes out empty.
    const userIds = practice ? idsWithout(peopleOf(practice), leftOut) : [];
    context.dispatchMe();
    await loadManagerAudits(context, { ...search, userIds }, PracticeActions.Actions.FetchedPracticeManagerAudit);
  },
  FetchedPracticeManagerAudit: SimpleAction<AuditList>(),

  /** Of these people alone. */
  async FetchPracticeUserAudit(
    context: HandlerContext,
    search: Required<AuditFilter> & { max: number; userIds: Id[] },
  ): Promise<void> {
    context.dispatchMe();
    await loadUserAudits(context, search, PracticeActions.Actions.FetchedUserManagerAudit);
  },
  FetchedUserManagerAudit: SimpleAction<AuditList>(),

  /** Beside the figures, about the same days and clinicians; without an offset the page that is shown. */
  async FetchPracticeAuditTrail(context: HandlerContext<number>, asked: number | undefined): Promise<void> {
    const params = practiceState(context).get("analyticsParams");
    const { start: from, end: to } = askedPeriod(practiceState(context));
    // Offset 0 is a real request for the first page. Hence ??, which falls back to the page that
    // is shown for a missing offset but not for 0.
    const page = { offset: asked ?? params.get("offset"), max: params.get("max") };
    // Always in one order: a loader knows the same question by its text.
    const doctorIds = params.get("selectedDoctors").toArray().sort();
    // Passes on the offset that is really asked for, since the argument itself may be undefined.
    context.dispatchMe(page.offset);
    await loadAuditTrail(
      context,
      { from, to, ...page, doctorIds, training: null },
      PracticeActions.Actions.FetchedPracticeAuditTrail,
    );
  },
  FetchedPracticeAuditTrail: SimpleAction<AuditList>(),

  FetchPracticeChangeLog: changeLogOf({
    // A function, so that the address is that of the practice at the time of asking.
    address: (context) => `${ownPracticeAddress(context)}/records`,
    // Those whom an earlier answer has named; whoever is left out is taken away from them.
    users: (context) => practiceState(context).get("changeLog").get("users"),
    fetched: (log): DeferredAction<unknown> => PracticeActions.Actions.FetchedPracticeChangeLog(log),
  }),
  FetchedPracticeChangeLog: SimpleAction<ConfigurationChangeLog>(),
};

const practiceState = (context: Pick<HandlerContext, "currentState">) =>
  context.currentState<PracticePageState>().get("practice");

/**
 * Makes the fetch for one trail. The practice's address is read when the request goes out, so one
 * loader serves whichever practice is the user's own at that moment.
 */
function loading(name: string, address: string) {
  const load = loader(name);
  return <Query extends Page & RequestFields>(
    context: Pick<HandlerContext, "currentState" | "dispatch">,
    query: Query,
    fetched: (page: AuditList) => DeferredAction<unknown>,
  ): Promise<void> =>
    load(context, query, {
      request: (fields) => http.query<AuditPage>(ownPracticeAddress(context) + address, fields),
      // Offset and max are taken from the question, so that the list says which page it is: one
      // asked for at offset 20 is kept with offset 20. Missing items become an empty list, and a
      // missing count becomes null.
      show: ({ items = [], count = null }, { offset, max }) => context.dispatch(fetched({ items, count, offset, max })),
    });
}
