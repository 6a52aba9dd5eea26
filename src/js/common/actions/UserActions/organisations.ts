/*
 * Lists the organisations that a user can work in and moves them into the one they choose.
 * Prompts, searches and refreshes all go through one loading function, which passes the answer on
 * together with the filter it belongs to; the filter kept in the user state is what a refresh asks
 * with again. A choice is made in a fixed order: the user must be free to leave the page, the
 * server must accept the organisation, then the chooser closes and the new page opens. A failure
 * on the way therefore leaves the chooser as it was.
 */
import type { OrganisationLists } from "../../records/people/OrganisationLists";
import type { Id } from "../../records/people/UserRecord";
import { openPage } from "../../utils/pages/openPage";
import { pageAddress, type RoleInOrganisation, rolePageAddress } from "../../utils/pages/pages";
import { isApp } from "../../utils/screen/device";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { attempt } from "../attempt";
import { isFreeToGo } from "../leavePage";
import { loader } from "../loader";
import { UIActions } from "../UIActions";
import type { Waiter } from "../whileBusy";
import { UserActions } from ".";
import { selectOrganisation } from "./selectOrganisation";

export type OrganisationType = "practice" | "service" | "ccg" | "system";

export type OrganisationPrompt = {
  /** The kind of organisation that is offered first. */
  defaultType?: OrganisationType;
  /**
   * While a prompt without this is open, a further prompt that names no type only refreshes the
   * lists.
   */
  cancellable?: boolean;
  /** The kind that the user picked; the lists hold only that. */
  type?: OrganisationType;
  /** The commissioning groups that the lists are narrowed to. */
  ccgs?: string[] | null;
  disableNonClinicalSelection?: boolean;
};

export type OrganisationFilter = {
  keywords?: string | null;
  ccgs?: string | string[] | null;
  type?: OrganisationType;
  showAll?: boolean;
};

export type FetchedOrganisations = {
  /** Empty after a failure. */
  data: Partial<OrganisationLists>;
  /** Nothing was left out. */
  initialize: boolean;
  /**
   * Goes along with the data so that the receiver can tell what the lists are an answer to.
   */
  filter: OrganisationFilter;
};

type Organisation = { id: Id; role: "working" | "managing" };

/** Also for whoever has lost the one that the page works for. */
const ABOUT_ALL = { inAnyOrganisation: true };

/**
 * Searches and refreshes share this one loader, which is how a refresh can give way to a search
 * that is still on its way.
 */
const loadOrganisations = loader("ownOrganisations");

function listOrganisations(
  context: Waiter & Pick<HandlerContext, "currentState">,
  filter: OrganisationFilter,
  isStillShown?: () => boolean,
): Promise<void> {
  const { OrganisationsFetched } = UserActions.Actions;
  const { keywords, ccgs, type, showAll } = filter;
  // An empty filter gives true; { keywords: "elm" }, { type: "practice" } or { showAll: true }
  // gives false. The names of all commissioning groups are renewed from complete lists only.
  const initialize = !keywords && !type && !showAll;
  // The groups are sent as one string: ["North", "South"] becomes "North,South", a single string
  // stays as it is, and null or undefined becomes "". An unset type or showAll is left out
  // altogether.
  const search = {
    simpleData: true,
    keywords,
    ccgs: [ccgs ?? []].flat().join(","),
    ...(type && { type }),
    ...(showAll && { showAll }),
  };
  return loadOrganisations(context, search, {
    request: (query) => http.get<OrganisationLists>("/user/organisations", query, ABOUT_ALL),
    show: (data) => context.dispatch(OrganisationsFetched({ data, initialize, filter })),
    isStillShown,
  });
}

/** Choosing the organisation and role to work in. */
export const organisationHandlers = {
  async PromptForOrganisation(
    { currentState, dispatch, dispatchMe }: HandlerContext<OrganisationPrompt>,
    prompt: OrganisationPrompt,
  ): Promise<void> {
    const { FetchOrganisations, RefreshOrganisations } = UserActions.Actions;
    const open = currentState().get("user").get("promptForOrganisation");
    // Whoever has to choose is asked again with all news of their account, and goes on with what they search for.
    if (open && !open.get("cancellable") && !prompt.type) {
      await dispatch(RefreshOrganisations());
      return;
    }
    // The prompt serves as the filter too, so its type and groups narrow the lists. Waiting here
    // lets the chooser open with the new lists; it also opens when they could not be fetched.
    await dispatch(FetchOrganisations(prompt));
    dispatchMe(prompt);
  },

  CancelPromptForOrganisation: SimpleAction(),

  async FetchOrganisations(
    context: HandlerContext<OrganisationFilter | undefined>,
    filter: OrganisationFilter | undefined,
  ): Promise<void> {
    context.dispatchMe(filter);
    await listOrganisations(context, filter ?? {});
  },

  /** Brings up to date what is listed, whatever was searched for. */
  async RefreshOrganisations(context: HandlerContext): Promise<void> {
    await listOrganisations(context, context.currentState().get("user").get("organisationFilter"), () => true);
  },

  OrganisationsFetched: SimpleAction<FetchedOrganisations>(),

  async FetchOrganisationsDetails(
    context: HandlerContext<{ type: string; id: Id }>,
    organisation: { type: string; id: Id },
  ): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    // Whoever is not free to leave the page stays: nothing is sent and the state is not touched.
    if (!(await isFreeToGo(context))) return;
    await attempt(context, async () => {
      context.dispatchMe(organisation);
      // The address depends on the user's role in that organisation, which only the server's
      // answer tells.
      const role = await http.query<RoleInOrganisation>("/user/organisationDetails", organisation, ABOUT_ALL);
      const address = addressOf(organisation.type, role);
      if (address) openPage(address);
      else {
        context.dispatch(ShowAlert(`You do not have permission to access this organisation.${organisation.type}`));
      }
    });
  },

  /** `view`: what the page opens with. The phone application's only address wouldn't load anew with it: home opens. */
  async SelectPractice(
    context: HandlerContext<Organisation>,
    organisation: Organisation & { view?: string },
  ): Promise<void> {
    const { CancelPromptForOrganisation } = UserActions.Actions;
    const { id, role, view } = organisation;
    if (!(await isFreeToGo(context))) return;
    context.dispatchMe(organisation);
    await attempt(context, async () => {
      // The role decides which of the user's two current practices is set. If the server refuses,
      // this throws, and the two lines below are skipped.
      await selectOrganisation(role === "managing" ? "currentManagingPracticeId" : "currentPracticeId", id);
      context.dispatch(CancelPromptForOrganisation());
      // For id 1 and the view "/reports/12" a browser opens "/doctor?id=1#/reports/12".
      openPage(pageAddress("doctor", id) + (view && !isApp() ? `#${view}` : ""));
    });
  },

  async SelectService(context: HandlerContext<Organisation>, organisation: Organisation): Promise<void> {
    const { CancelPromptForOrganisation } = UserActions.Actions;
    const { id, role } = organisation;
    if (!(await isFreeToGo(context))) return;
    context.dispatchMe(organisation);
    await attempt(context, async () => {
      // Both roles set the same field and differ in the address. Without one, selectOrganisation
      // uses its own for that field, /user/setCurrentManagingService.
      const address = role === "managing" ? undefined : "/user/setCurrentService";
      await selectOrganisation("currentManagingServiceId", id, { address });
      context.dispatch(CancelPromptForOrganisation());
      openPage(pageAddress("specialist", id));
    });
  },

  async ToggleFavouriteEntity(
    context: HandlerContext,
    entity: { id: Id; favourite: boolean } & Record<string, unknown>,
  ): Promise<void> {
    const { FetchOrganisations } = UserActions.Actions;
    await attempt(context, async () => {
      const address = path`/user/${entity.id}/favourites`;
      // The flag is the state to reach: true posts the favourite, false deletes it. An answer that
      // reports no success must throw here, or the lists would be fetched as if it had worked.
      mustSucceed(await (entity.favourite ? http.post(address, entity) : http.delete(address, entity)));
      // Asks without a filter, so complete lists take the place of what was searched for.
      await context.dispatch(FetchOrganisations());
    });
  },
};

/**
 * The type arrives as a plain string, so unknown ones are possible: they give null, and the caller
 * shows an alert instead of opening a page. A practice, service or group gets the address that
 * fits the user's role; the system's page is the same for everybody.
 */
function addressOf(type: string, role: RoleInOrganisation): string | null {
  switch (type) {
    case "practice":
    case "service":
      return rolePageAddress(type, role);
    case "ccg":
      return `${rolePageAddress(type, role)}#/dashboard`;
    case "system":
      return pageAddress("users");
    default:
      return null;
  }
}
