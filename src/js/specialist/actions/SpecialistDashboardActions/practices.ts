/*
 * Keeps the search for a practice: the keyword is put into the state first, and SearchPracticeList
 * then reads it from there and stores the practices found.
 */
import { loader } from "../../../common/actions/loader";
import type { PracticeListEntry } from "../../../common/records/cases/DashboardData";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { SpecialistDashboardActions } from ".";
import { dashboardOf, fetchPractices } from "./requests";

type Practices = { items: PracticeListEntry[] };

const loadPractices = loader("practices");

/** Finding a practice to call it. */
export const practiceHandlers = {
  SwitchShowPracticeSearchModal(context: HandlerContext<boolean>): void {
    // The value passed in is ignored; the opposite of the current flag is dispatched.
    context.dispatchMe(!dashboardOf(context).get("showPracticeSearchModal"));
  },

  UpdatePracticeSearchKeyword: SimpleAction<string | null>(),

  async SearchPracticeList(context: HandlerContext): Promise<void> {
    const { FetchedPracticeList } = SpecialistDashboardActions.Actions;
    // Read once, so that the loader and the request work with the same keyword even if the user
    // types on meanwhile.
    const keyword = dashboardOf(context).get("practiceSearchKeyword");
    context.dispatchMe();
    await loadPractices(
      context,
      { keyword },
      {
        request: () => fetchPractices(keyword),
        show: ({ items = [] }) => context.dispatch(FetchedPracticeList({ items })),
      },
    );
  },

  FetchedPracticeList: SimpleAction<Practices>(),
  SelectPractice: SimpleAction<PracticeListEntry | null>(),
};
