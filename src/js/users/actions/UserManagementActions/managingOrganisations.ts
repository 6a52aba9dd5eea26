/*
 * Searches the user's organisations while somebody types, and brings what was found into the store
 * by a second action. A claim taken for each search keeps an older answer from replacing a newer
 * one.
 */
import { quietly } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { behind } from "../../../common/actions/whileBusy";
import type { OrganisationLists } from "../../../common/records/people/OrganisationLists";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { UserManagementActions } from ".";

type OrganisationSearch = { type?: "service" | "practice"; keywords?: string };

const MOST = 10;

/**
 * Shared by all searches, so it has to live outside the handler.
 */
const claimFound = placeOnScreen();

/** Where somebody may copy a referral form to. */
export const managingOrganisationHandlers = {
  /** The organisations that the user manages, by their names, as somebody types. Tells whether the server has answered. */
  async FetchManagingOrganisations(
    context: HandlerContext<OrganisationSearch>,
    search: OrganisationSearch,
  ): Promise<boolean> {
    // Claimed before the request: if "ca" is answered after "card" has been asked for, its result
    // is not shown.
    const isLatest = claimFound();
    context.dispatchMe(search);
    const { type = "", keywords = "" } = search;
    const found = await quietly(behind(context), () =>
      http.get<Partial<OrganisationLists>>("/user/organisations", { max: MOST, type, keywords }),
    );
    // An outdated answer is dropped here, yet the handler still returns true; only `undefined`
    // gives false.
    if (found && isLatest()) await context.dispatch(UserManagementActions.Actions.ManagingOrganisationsFetched(found));
    return found !== undefined;
  },

  ManagingOrganisationsFetched: SimpleAction<Partial<OrganisationLists>>(),
};
