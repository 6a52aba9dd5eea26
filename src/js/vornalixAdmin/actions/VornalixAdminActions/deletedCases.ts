import { loader } from "../../../common/actions/loader";
import type { DeletedCaseAnswer } from "../../../common/records/cases/DeletedCase";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { inboxPeriod } from "../../../common/utils/times/inboxPeriod";
import { type ChosenDays, daysWithin } from "../../../common/utils/times/periods";
import { type DeletedCaseFilter, type DeletedCasePage, UNFILTERED } from "../../reducers/vornalixAdmin";
import type { AdminPageState } from "../../store";
import { VornalixAdminActions } from ".";

/** Days that nobody has chosen are the last 30, in a search all; without types those of every type are found. */
export type DeletedCaseQuery = ChosenDays & { offset: number; searchKey?: string; types?: string[] };

type FilterChange = { field: keyof DeletedCaseFilter; value: Id[] | null };

const PAGE_SIZE = 10;

const load = loader("deletedCases");

/** What was deleted, by whomever. */
export const deletedCaseHandlers = {
  /** `skipParams`: of all services, outcomes and pathways, whatever is ticked. */
  async FetchDeletedCase(
    context: HandlerContext,
    { skipParams, ...query }: DeletedCaseQuery & { skipParams?: boolean },
  ): Promise<void> {
    const filter = context.currentState<AdminPageState>().get("vornalixAdmin").get("deletedCaseFilter");
    const selected = plain<DeletedCaseFilter>(skipParams ? UNFILTERED : filter);
    context.dispatchMe();
    await load(
      context,
      {
        searchKey: "",
        types: null,
        ...query,
        ...daysWithin(inboxPeriod("deleted", query.searchKey), query),
        max: PAGE_SIZE,
        ...selected,
      },
      {
        request: (search) => http.query<DeletedCaseAnswer>("/api/admin/deleteCase/deletedCase", search),
        show: ({ items = [], count = null, ...choices }, { offset, max }) =>
          context.dispatch(VornalixAdminActions.Actions.FetchedDeletedCase({ ...choices, items, count, offset, max })),
      },
    );
  },
  /** What the list can be narrowed to is left out when it could not be loaded. */
  FetchedDeletedCase: SimpleAction<
    Pick<DeletedCasePage, "items" | "count" | "offset" | "max"> & Partial<DeletedCasePage>
  >(),

  async ChangeFilterField(
    context: HandlerContext<FilterChange>,
    { field, value, ...query }: FilterChange & DeletedCaseQuery,
  ): Promise<void> {
    context.dispatchMe({ field, value });
    await context.dispatch(VornalixAdminActions.Actions.FetchDeletedCase(query));
  },
};
