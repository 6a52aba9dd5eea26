import { attempt, reportFailure } from "../../../common/actions/attempt";
import { pastFailure } from "../../../common/actions/pastFailure";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { failureOf, http, isLost } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { isUnauthorised } from "../../../specialist/utils/ersAnswers";
import type { ErsReleaseRun } from "../../reducers/service/ersLists";
import { serviceState } from "../../utils/managedService";
import { fetchManagedCase } from "../managedCase";
import { ServiceActions } from ".";

type Step = { index: number; total: number };
type CasesLeft = Step & { items: Id[] };

/** So long the result can be read. */
const PAUSE_AT_END = 2000;
/** All that wait, on one page. */
const NO_LIMIT = 10_000_000_000;

/** Sends cases to the e-Referral Service one after the other, in the user's session there. */
export const ersReleaseHandlers = {
  /** Without cases it is the whole outbox. */
  async ReleaseErsCases(context: HandlerContext<ErsReleaseRun>, { cases }: { cases?: Id[] | null }): Promise<void> {
    const items = cases?.length ? cases : await attempt(context, fetchOutbox);
    if (!items || runOf(context)) return;
    const total = items.length;
    // The smart card's dialog has to open after the progress, and so above it.
    await context.dispatchMe({ items, index: 0, total, errors: 0 });
    context.dispatch(ServiceActions.Actions.ReleaseSingleErsCase({ items, index: 0, total }));
  },

  async ReleaseSingleErsCase(context: HandlerContext<Step>, { items, index, total }: CasesLeft): Promise<void> {
    const { CancelReleaseErsCases, CompletedReleasingSingleErsCase, CompleteReleaseErsCases, ReleaseSingleErsCase } =
      ServiceActions.Actions;
    const [id, ...others] = items;
    context.dispatchMe({ index, total });
    if (id === undefined) {
      setTimeout(() => context.dispatch(CompleteReleaseErsCases()), PAUSE_AT_END);
      return;
    }
    const cases = runOf(context)?.get("items");
    // Whoever has left the page may be back already, with another run.
    const isGivenUp = (): boolean => runOf(context)?.get("items") !== cases;
    const release = async (signInAgain: (status: number) => void): Promise<void> => {
      if (isGivenUp()) return;
      const { status, isSessionOver } = await submit(id);
      if (isGivenUp()) return;
      if (status === null) {
        context.dispatch(CancelReleaseErsCases(isSessionOver));
        context.dispatch(UIActions.Actions.ShowAlert(BROKEN_OFF));
      } else if (isUnauthorised(status)) {
        signInAgain(status);
      } else {
        context.dispatch(CompletedReleasingSingleErsCase({ index, error: status !== 200 }));
        context.dispatch(ReleaseSingleErsCase({ items: others, index: index + 1, total }));
      }
    };
    const cancelCallback = (): void => void context.dispatch(CancelReleaseErsCases());
    context.dispatch(UserActions.Actions.WithErsSession({ callback: release, cancelCallback }));
  },

  CompletedReleasingSingleErsCase: SimpleAction<{ index: number; error: boolean }>(),
  CompleteReleaseErsCases: endRun,

  /** Without a session the lists can't be fetched, and the page would tell of its end once more. */
  async CancelReleaseErsCases(context: HandlerContext, isSessionOver: boolean | undefined): Promise<void> {
    if (isSessionOver) context.dispatchMe();
    else await endRun(context);
  },
};

const BROKEN_OFF =
  "The release has stopped, because the server could not be reached or refused it. Cases that were not sent are still in their list.";

const runOf = (context: Pick<HandlerContext, "currentState">) => serviceState(context).get("releaseErsCases");

async function fetchOutbox(): Promise<Id[]> {
  const query = { offset: 0, max: NO_LIMIT, submitted: false, idOnly: true };
  return (await http.get<{ items: Id[] }>("/api/admin/ers/consultation", query)).items;
}

type Submission = { status: number | null; isSessionOver?: boolean };

/**
 * How the e-Referral Service has answered; null when the server itself takes no more cases from this page. What got no
 * answer may be there all the same, and whoever hears that it isn't refers the patient once more.
 */
async function submit(id: Id): Promise<Submission> {
  const send = () => http.post<{ status: number }>("/api/ers/submitCaseToErs", { id });
  const look = async (error: unknown): Promise<{ status: number } | undefined> =>
    isLost(error) && (await fetchManagedCase(id))?.ersStatus === "Submitted" ? { status: 200 } : undefined;
  try {
    return await pastFailure(send, look);
  } catch (error) {
    reportFailure(error);
    const { status } = failureOf(error);
    return { status: status === 0 || isUnauthorised(status) ? null : status, isSessionOver: status === 401 };
  }
}

async function endRun(context: HandlerContext): Promise<void> {
  const { FetchErsConsultation, FetchFailedErsConsultation } = ServiceActions.Actions;
  const sent = runOf(context)?.get("items") ?? [];
  const failed = serviceState(context).get("ersConsultations").get("failed").get("items");
  const isRetry = failed.some((entry) => sent.some((id) => isSameId(id, entry.get("id"))));
  context.dispatchMe();
  await context.dispatch(FetchErsConsultation({ submitted: false, offset: 0 }));
  // The outbox counts them without their filter.
  if (isRetry) await context.dispatch(FetchFailedErsConsultation());
}
