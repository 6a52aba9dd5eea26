import { quietly } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { behind } from "../../../common/actions/whileBusy";
import type { OrganisationLists } from "../../../common/records/OrganisationLists";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { UserManagementActions } from ".";

type OrganisationSearch = { type?: "service" | "practice"; keywords?: string };

const MOST = 10;

const claimFound = placeOnScreen();

/** Where somebody may copy a referral form to. */
export const managingOrganisationHandlers = {
  /** The organisations that the user manages, by their names, as somebody types. Tells whether the server has answered. */
  async FetchManagingOrganisations(
    context: HandlerContext<OrganisationSearch>,
    search: OrganisationSearch,
  ): Promise<boolean> {
    const isLatest = claimFound();
    context.dispatchMe(search);
    const { type = "", keywords = "" } = search;
    const found = await quietly(behind(context), () =>
      http.get<Partial<OrganisationLists>>("/user/organisations", { max: MOST, type, keywords }),
    );
    if (found && isLatest()) await context.dispatch(UserManagementActions.Actions.ManagingOrganisationsFetched(found));
    return found !== undefined;
  },

  ManagingOrganisationsFetched: SimpleAction<Partial<OrganisationLists>>(),
};
