/*
 * Brings up a page in a fixed order: services and session guards first, then the screen, then the
 * `Bootstrap` action, and only when that has settled the page's own preparation and its routes.
 * The screen is therefore put on the page before the bootstrap has run. The steps share the page's
 * store, and those that need the user read the state when they run.
 */
import type { ComponentType } from "react";
import type { bootstrapActions } from "./actions/bootstrapActions";
import { claimMainView } from "./actions/placeOnScreen";
import { UIActions } from "./actions/UIActions";
import { whoIsSignedIn } from "./actions/UserActions/currentUser";
import { selectOrganisation } from "./actions/UserActions/selectOrganisation";
import { setupErrorHandlers } from "./error";
import { setupFcm } from "./fcm";
import type { ImmutableStore, StoreProps } from "./immutable-store";
import { setupLivechat } from "./livechat";
import { resetRegisterInfo, setupMixpanel } from "./mixpanel";
import type { CommonState } from "./reducers/CommonState";
import type { AppId } from "./reducers/ui";
import { showContainer } from "./showContainer";
import { type Ability, registerAbilities } from "./utils/pages/abilities";
import { HistoryRouter, type RouteTable } from "./utils/pages/history";
import { keepToOrganisation } from "./utils/session/ownOrganisation";
import { askWhenTurnedTo } from "./utils/session/ownSession";
import { keepToOnePerson } from "./utils/session/sharedSession";
import { rememberTexts } from "./utils/typing/typedTexts";
import { hasUnsavedWork } from "./utils/typing/unsavedWork";

type Page<State extends CommonState> = {
  /** As the server knows it. */
  appId?: AppId;
  store: ImmutableStore<State>;
  Container: ComponentType<StoreProps<State>>;
  BootstrapActions: ReturnType<typeof bootstrapActions>;
  /** Without any, the page is the same at every address. */
  routes?: RouteTable<State>;
  abilities?: readonly Ability[];
  /** What is asked for when the phone application returns to the foreground. */
  focusActions?: Extract<typeof window.WINDOW_FOCUSED_ACTIONS, unknown[]>;
  /** Once the user is known, before the first view is fetched. */
  prepare?(state: ReturnType<ImmutableStore<State>["getState"]>): unknown;
};

/** Every page with somebody signed in starts like this. */
export async function startPage<State extends CommonState>(page: Page<State>): Promise<void> {
  const { appId, store, Container, BootstrapActions, routes, abilities = [], focusActions } = page;
  const { dispatch, getState } = store;
  setupMixpanel();
  setupLivechat();
  setupFcm(dispatch);
  setupErrorHandlers(dispatch);
  registerAbilities(abilities);
  rememberTexts();
  // Given as a function, so that the id is read at the time of each call; at this point nobody may
  // be known yet.
  keepToOnePerson(() => getState().get("user").get("id"), hasUnsavedWork);
  askWhenTurnedTo(whoIsSignedIn);
  keepToOrganisation({
    // On an open page `LostAccess` tells it.
    select: (workplace, id) =>
      selectOrganisation(workplace, id, { tellsRefusal: Boolean(getState().getIn(["user", "id"])) }),
    // Without a user id in the state the `&&` stops here and `CatchUp` is not dispatched.
    onReturn: () => getState().getIn(["user", "id"]) && dispatch(BootstrapActions.Actions.CatchUp()),
  });
  showContainer(Container, store);

  // Joined before the wait and asked only after it, so that the answer given to the router can
  // cover what happened in between.
  const isUntouched = claimMainView.join();
  // Set before `Bootstrap` is dispatched, so that whatever reads these globals while it runs finds
  // them.
  window.BOOTSTRAPPED_ACTION = BootstrapActions.Actions.Bootstrapped;
  window.CATCH_UP_ACTION = BootstrapActions.Actions.Reconnected;
  window.WINDOW_FOCUSED_ACTIONS = focusActions;
  // If this rejects, the function ends here: the screen stays on the page, but neither `prepare`
  // nor the router runs.
  await dispatch(UIActions.Actions.Bootstrap(appId));

  resetRegisterInfo();
  // The state is read anew, since one taken before the wait would not show what changed during it.
  page.prepare?.(getState());
  if (routes) new HistoryRouter(routes, store, isUntouched());
}
