/*
 * Looks up one case by its number and loads the trail of what was done with it. Both share one
 * claim on the same place on the screen: a new search takes the claim, and answers to earlier
 * searches or trails are then dropped. The search stores either the case or the reason why there
 * is none.
 */
import { NOT_COMPLETED, quietly } from "../../../common/actions/attempt";
import { LoadActions } from "../../../common/actions/LoadActions";
import { loader } from "../../../common/actions/loader";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { AuditFilter, AuditList, AuditPage } from "../../../common/records/cases/AuditRecord";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { failureOf, http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { wholeFilter } from "../../../common/utils/times/trailFilter";
import { VornalixAdminActions } from ".";

/** Without a case a word why there is none. */
export type FoundCase = { call?: CaseListEntry; status?: number; message?: string };

const TRAIL = "foundCaseAudits";

/** A trail goes with its case as soon as another one is looked for. */
const claimFoundCase = placeOnScreen();
/**
 * Given the same claim as the search, so that a trail still under way loses its place when another
 * case is looked for.
 */
const loadTrail = loader(TRAIL, { place: claimFoundCase });

/** Any case, by its number. */
export const foundCaseHandlers = {
  async FindCaseById({ dispatch }: HandlerContext, id: string): Promise<void> {
    const { FoundCase } = VornalixAdminActions.Actions;
    // Taken before the request is sent. If case 2 is asked for, then case 3, and 2 answers last,
    // its `isLatest` is false and case 3 stays.
    const isLatest = claimFoundCase();
    // Empties the place at once, so that the former case is not shown under the new number while
    // the search runs.
    dispatch(FoundCase(null));
    dispatch(LoadActions.Actions.ForgetLoad(TRAIL));
    // The failure is caught inside, so it arrives as a value with status and message and is stored
    // like a case.
    const found = await quietly({ dispatch }, () =>
      http.get<FoundCase>(path`/consultation/findCaseById/${id}`).catch(whyNotFound),
    );
    if (found && isLatest()) await dispatch(FoundCase(found));
  },
  FoundCase: SimpleAction<FoundCase | null>(),

  async FindCaseAudit(context: HandlerContext, filter: AuditFilter & { id: Id }): Promise<void> {
    await loadTrail(context, wholeFilter(filter), {
      // The id serves twice, in the path and among the query's fields; the page itself lies under
      // `audits` in the answer.
      request: async (query) => {
        const address = path`/consultation/findCaseAuditById/${query.id}`;
        return (await http.get<{ audits: AuditPage }>(address, query)).audits;
      },
      show: ({ items = [], count = null }, { offset, max }) =>
        context.dispatch(VornalixAdminActions.Actions.FoundCaseAudit({ items, count, offset, max })),
    });
  },
  FoundCaseAudit: SimpleAction<AuditList>(),
};

function whyNotFound(error: unknown): FoundCase {
  const { status } = failureOf(error);
  return { status, message: status === 404 ? "Could not find a case with that ID" : NOT_COMPLETED };
}
