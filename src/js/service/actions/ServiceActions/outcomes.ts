import dayjs from "dayjs";
import { attempt } from "../../../common/actions/attempt";
import { loader } from "../../../common/actions/loader";
import { tellOutdated } from "../../../common/actions/tellOutdated";
import type {
  OutcomeCaseEntry,
  OutcomeCount,
  OutcomeParams,
  PatientFlowStatus,
} from "../../../common/records/cases/PatientFlow";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { daysWithin } from "../../../common/utils/times/periods";
import { managedService, ownServiceAddress, serviceAddress, serviceState } from "../../utils/managedService";
import { referralPeriod } from "../../utils/referralPeriod";
import { ServiceActions } from ".";

/** All outcomes, and a page of the patients who were referred with the active one. */
type ReferredPatients = { outcomes: OutcomeCount[]; cases: OutcomeCaseEntry[] } & Pick<
  OutcomeParams,
  "activeOutcomeId" | "offset"
>;

type StatusChange = { id: Id; status: PatientFlowStatus };

/** The outcome that was chosen last, also the next time. */
const REMEMBERED = "service.activeOutcomeId";

const loadOutcomes = loader("outcomes");

/** How often another outcome was chosen. Without a choice the first one is shown, and asked for by name from then on. */
let choices = 0;

/** Patients who were referred to the service, from their arrival until they leave. */
export const outcomeHandlers = {
  /** Other patients begin at their first page. */
  async UpdateOutcomeParams(
    context: HandlerContext<Partial<OutcomeParams>>,
    changed: Partial<OutcomeParams>,
  ): Promise<void> {
    if (changed.activeOutcomeId) {
      choices += 1;
      localStorage.setItem(REMEMBERED, changed.activeOutcomeId);
    }
    context.dispatchMe({ offset: 0, ...changed });
    await context.dispatch(ServiceActions.Actions.FetchOutcomes());
  },

  async FetchOutcomes(context: HandlerContext<Id>): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    const params = serviceState(context).get("outcomeParams").toJSON();
    const wanted = params.activeOutcomeId ?? localStorage.getItem(REMEMBERED);
    const { offset, max } = params;
    const filter = filterOf(params);
    // They stay on offer when the patients with one of them can't be listed.
    let outcomes: OutcomeCount[] = [];
    let activeOutcomeId = wanted;
    context.dispatchMe(ids.serviceId);
    await loadOutcomes(
      context,
      { ...ids, ...filter, choices, offset, max },
      {
        async request({ offset }) {
          const address = `${serviceAddress(ids)}/outcomes`;
          outcomes = await http.get<OutcomeCount[]>(address, filter);
          const active = outcomes.find(({ outcome }) => outcome === wanted) ?? outcomes[0];
          activeOutcomeId = active?.outcome ?? null;
          if (!active) return { cases: [], count: 0 };
          const { outcome, count } = active;
          const cases = await http.get<OutcomeCaseEntry[]>(`${address}/cases`, { ...filter, outcome, offset, max });
          return { cases, count };
        },
        show: ({ cases = [] }, { offset }) =>
          context.dispatch(ServiceActions.Actions.FetchedOutcomes({ outcomes, cases, activeOutcomeId, offset })),
        onOutdated: tellOutdated(context),
      },
    );
  },

  FetchedOutcomes: SimpleAction<ReferredPatients>(),

  async UpdateOutcomeStatus(context: HandlerContext<StatusChange>, change: StatusChange): Promise<void> {
    const { id, status } = change;
    context.dispatchMe(change);
    await attempt(context, () => http.post(ownServiceAddress(context) + path`/consultations/${id}/status`, { status }));
    // After a refusal, too: a colleague may have been quicker.
    await context.dispatch(ServiceActions.Actions.FetchOutcomes());
  },
};

function filterOf({ statuses, startDate, endDate, outcomeType }: OutcomeParams) {
  const { from, to } = daysWithin(referralPeriod(statuses), { from: startDate, to: endDate });
  return { statuses: statuses.join(","), from: sentDay(from), to: sentDay(to), outcomeType };
}

const sentDay = (shown: string): string => dayjs(shown, SHOWN_DATE, true).format("YYYYMMDD");
