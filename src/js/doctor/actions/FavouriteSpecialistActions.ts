/*
 * Shows the referrer's favourite specialists, and asks about, adds or removes a single one. The
 * list claims the main view before it is fetched, and gives way if another view has claimed it by
 * the time the answer comes. The single requests claim nothing and answer their caller directly: a
 * question falls back to "no favourite" on failure, while a change rejects.
 */
import { attempt, notCompleted, reportFailure } from "../../common/actions/attempt";
import { claimMainView } from "../../common/actions/placeOnScreen";
import { StatsActions } from "../../common/actions/StatsActions";
import { UIActions } from "../../common/actions/UIActions";
import type { CasePerson } from "../../common/records/cases/CaseRecord";
import type { FavouriteMark } from "../../common/records/people/FavouriteMark";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";

/** The specialists whom the referrer likes to ask. */
export const FavouriteSpecialistActions = buildActions({
  async FetchSpecialists(context: HandlerContext<{ mode: number }>, request: { mode?: number } = {}): Promise<void> {
    const { FetchedSpecialists } = FavouriteSpecialistActions.Actions;
    const { dispatch, dispatchMe, updateHistory } = context;
    const { mode = 1 } = request;
    // Claimed before the request goes out, so that a view opened during the wait makes isLatest
    // false.
    const isLatest = claimMainView();
    dispatchMe({ mode });
    const fetch = async (): Promise<void> => {
      // Runs beside the list: failing statistics are reported and do not stop the specialists from
      // being shown.
      dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
      const { specialists } = await http.get<{ specialists: CasePerson[] }>("/doctor/favouriteSpecialists", { mode });
      if (!isLatest()) return;
      await dispatch(FetchedSpecialists({ specialists, mode }));
      await updateHistory("/favouriteSpecialists");
      dispatch(UIActions.Actions.HideMenu());
    };
    // A failure that comes after the view was left yields no message, since it concerns a list
    // nobody is looking at now.
    await attempt(context, fetch, (error) => (isLatest() ? notCompleted(error) : undefined));
  },

  FetchedSpecialists: SimpleAction<{ specialists: CasePerson[]; mode: number }>(),

  /** Whoever can't be asked about is no favourite. */
  async IsFavouriteSpecialist({ dispatchMe }: HandlerContext<Id>, id: Id): Promise<FavouriteMark> {
    dispatchMe(id);
    try {
      return await http.query<FavouriteMark>(path`/doctor/isFavouriteSpecialist/${id}`);
    } catch (error) {
      reportFailure(error);
      return { isFavourite: false };
    }
  },

  async AddFavouriteSpecialist({ dispatchMe }: HandlerContext<Id>, id: Id): Promise<Change> {
    dispatchMe(id);
    return change(path`/doctor/addFavouriteSpecialist/${id}`);
  },

  async RemoveFavouriteSpecialist({ dispatchMe }: HandlerContext<Id>, id: Id): Promise<Change> {
    dispatchMe(id);
    return change(path`/doctor/removeFavouriteSpecialist/${id}`);
  },
});

type Change = { success: boolean };

/** Rejects when it was not made, for whatever reason: the caller keeps what it shows. */
async function change(address: string): Promise<Change> {
  // With the failure caught here, a lost request and an answer of { success: false } meet in the
  // one test below.
  const answer = await http.post<Change>(address).catch(reportFailure);
  // The rejection carries no reason, so a caller that catches it can't tell a refusal from a lost
  // connection.
  return answer?.success ? answer : Promise.reject();
}
