import dayjs from "dayjs";
import { attempt } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { loader } from "../../../common/actions/loader";
import { pastFailure } from "../../../common/actions/pastFailure";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { tellOutdated } from "../../../common/actions/tellOutdated";
import { wholeBehind } from "../../../common/actions/whileBusy";
import type {
  OutcomeCaseEntry,
  OutcomeCount,
  OutcomeParams,
  PatientFlowStatus,
} from "../../../common/records/cases/PatientFlow";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { http, isLost } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { daysWithin } from "../../../common/utils/times/periods";
import { managedService, ownServiceAddress, serviceAddress, serviceState } from "../../utils/managedService";
import { referralPeriod } from "../../utils/referralPeriod";
import { ServiceActions } from ".";

/** Which there are, and the one whose patients are listed. */
type Outcomes = { outcomes: OutcomeCount[] } & Pick<OutcomeParams, "activeOutcomeId">;

/** A page of the patients who were referred with that one. */
type ReferredPatients = { cases: OutcomeCaseEntry[] } & Pick<OutcomeParams, "offset">;

/** `former`: the patient's status in the list, which may be an old one. */
type StatusChange = { id: Id; status: PatientFlowStatus; former: PatientFlowStatus };

/** The outcome that was shown last is shown the next time, too. */
const REMEMBERED = "service.activeOutcomeId";

const loadOutcomes = loader("outcomes");

const claimPatients = placeOnScreen();
const loadPatients = loader("outcomeCases", { place: claimPatients });

/** How often something else was chosen: what fails after that must not leave the former patients under the new choice. */
let choices = 0;

/** Patients who were referred to the service, from their arrival until they leave. */
export const outcomeHandlers = {
  /** Other patients begin at their first page. */
  async UpdateOutcomeParams(
    context: HandlerContext<Partial<OutcomeParams>>,
    changed: Partial<OutcomeParams>,
  ): Promise<void> {
    if (changed.activeOutcomeId) localStorage.setItem(REMEMBERED, changed.activeOutcomeId);
    choices += 1;
    claimPatients();
    context.dispatchMe({ offset: 0, ...changed });
    await context.dispatch(ServiceActions.Actions.FetchOutcomes());
  },

  /**
   * With the patients of the chosen one, or of the first as long as nobody has chosen. `unasked`: nobody is told when
   * they can't be fetched again.
   */
  async FetchOutcomes(context: HandlerContext<Id>, unasked?: boolean): Promise<void> {
    const { FetchedOutcomes, FetchOutcomeCases } = ServiceActions.Actions;
    const ids = managedService(context);
    if (!ids) return;
    const params = serviceState(context).get("outcomeParams").toJSON();
    const wanted = params.activeOutcomeId ?? localStorage.getItem(REMEMBERED);
    const filter = filterOf(params);
    context.dispatchMe(ids.serviceId);
    await loadOutcomes(
      context,
      { ...ids, ...filter, choices },
      {
        request: async () => ({ outcomes: await http.get<OutcomeCount[]>(`${serviceAddress(ids)}/outcomes`, filter) }),
        async show({ outcomes = [] }, _query, error) {
          const active = outcomes.find(({ outcome }) => outcome === wanted) ?? outcomes[0];
          const activeOutcomeId = error ? wanted : (active?.outcome ?? null);
          if (active) localStorage.setItem(REMEMBERED, active.outcome);
          context.dispatch(FetchedOutcomes({ outcomes, activeOutcomeId }));
          await context.dispatch(FetchOutcomeCases(unasked));
        },
        onOutdated: unasked ? undefined : tellOutdated(context),
      },
    );
  },

  FetchedOutcomes: SimpleAction<Outcomes>(),

  /** For whoever comes back to them: nothing tells of a new patient, or of what was added about one. */
  async RefreshOutcomes(context: HandlerContext): Promise<void> {
    await wholeBehind(context).dispatch(ServiceActions.Actions.FetchOutcomes(true));
  },

  async FetchOutcomeCases(context: HandlerContext<Id>, unasked?: boolean): Promise<void> {
    const ids = managedService(context);
    const params = serviceState(context).get("outcomeParams").toJSON();
    const outcomes = serviceState(context).get("outcomes");
    const active = outcomes.find((entry) => entry.get("outcome") === params.activeOutcomeId);
    if (!ids || !active) return;
    const { offset, max } = params;
    const patients = { ...filterOf(params), outcome: active.get("outcome"), max };
    context.dispatchMe(ids.serviceId);
    await loadPatients(
      context,
      { ...ids, ...patients, offset },
      {
        async request({ offset }) {
          const address = `${serviceAddress(ids)}/outcomes/cases`;
          const cases = await http.get<OutcomeCaseEntry[]>(address, { ...patients, offset });
          return { cases, count: active.get("count") };
        },
        show: ({ cases = [] }, { offset }) =>
          context.dispatch(ServiceActions.Actions.FetchedOutcomeCases({ cases, offset })),
        onOutdated: unasked ? undefined : tellOutdated(context),
      },
    );
  },

  FetchedOutcomeCases: SimpleAction<ReferredPatients>(),

  async UpdateOutcomeStatus(context: HandlerContext<StatusChange>, change: StatusChange): Promise<void> {
    const { id, status, former } = change;
    const send = () => http.post(ownServiceAddress(context) + path`/consultations/${id}/status`, { status });
    /** Sent twice by the browser itself, it is refused although it is done. */
    const look = async (error: unknown): Promise<true | undefined> => {
      const present = await presentStatus(context, id);
      return present === status || (isLost(error) && present !== former) || undefined;
    };
    context.dispatchMe(change);
    await attempt(context, async () => {
      // It would take back what a colleague has marked since.
      const isChanged = (await presentStatus(context, id)) !== former;
      if (isChanged) throw new Finding("This list has changed meanwhile. Please look again.");
      await pastFailure<unknown>(send, look);
    });
    // After a refusal, too: a colleague may have been quicker.
    await context.dispatch(ServiceActions.Actions.FetchOutcomes());
  },
};

/** On the page that is shown; nothing when the patient has left it. */
async function presentStatus(context: Pick<HandlerContext, "currentState">, id: Id): Promise<string | undefined> {
  const params = serviceState(context).get("outcomeParams").toJSON();
  const { activeOutcomeId: outcome, offset, max } = params;
  const query = { ...filterOf(params), outcome, offset, max };
  const cases = await http.get<OutcomeCaseEntry[]>(`${ownServiceAddress(context)}/outcomes/cases`, query);
  return cases.find((each) => isSameId(each.id, id))?.summary?.outcomeStatus;
}

function filterOf({ statuses, startDate, endDate, outcomeType }: OutcomeParams) {
  const { from, to } = daysWithin(referralPeriod(statuses), { from: startDate, to: endDate });
  return { statuses: statuses.join(","), from: sentDay(from), to: sentDay(to), outcomeType };
}

const sentDay = (shown: string): string => dayjs(shown, SHOWN_DATE, true).format("YYYYMMDD");
