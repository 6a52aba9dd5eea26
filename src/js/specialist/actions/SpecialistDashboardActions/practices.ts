import { quietly } from "../../../common/actions/attempt";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import type { PracticeListEntry } from "../../../common/records/DashboardData";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { SpecialistDashboardActions } from ".";
import { dashboardOf, fetchPractices } from "./requests";

type Practices = { items: PracticeListEntry[] };

const latestSearch = latestAnswer<Practices>();

/** Finding a practice to call it. */
export const practiceHandlers = {
  SwitchShowPracticeSearchModal(context: HandlerContext<boolean>): void {
    context.dispatchMe(!dashboardOf(context).get("showPracticeSearchModal"));
  },

  UpdatePracticeSearchKeyword: SimpleAction<string | null>(),

  async SearchPracticeList(context: HandlerContext): Promise<void> {
    const { FetchedPracticeList } = SpecialistDashboardActions.Actions;
    const keyword = dashboardOf(context).get("practiceSearchKeyword");
    context.dispatchMe();
    const answer = await quietly(context, () => latestSearch(fetchPractices(keyword)));
    if (answer) await context.dispatch(FetchedPracticeList(answer));
  },

  FetchedPracticeList: SimpleAction<Practices>(),
  SelectPractice: SimpleAction<PracticeListEntry | null>(),
};
