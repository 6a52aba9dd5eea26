/*
 * Defines how the specialist page is started, by handing startPage its store, container, routes
 * and start-up actions. The common index is imported for its side effects and stands first, so it
 * is evaluated before the other modules.
 */
import "../common/index";
import { updateRegisterService } from "../common/mixpanel";
import { startPage } from "../common/startPage";
import { currentDepartment } from "../common/utils/session/currentOrganisation";
import { BootstrapActions } from "./actions/BootstrapActions";
import { SpecialistDashboardActions } from "./actions/SpecialistDashboardActions";
import { SpecialistContainer } from "./containers/SpecialistContainer";
import { specialistRoutes } from "./routes";
import { store } from "./store";

const { FetchIncompleteCases, InitFilterData } = SpecialistDashboardActions.Actions;

// Loading the module only defines this function. Nothing starts until it is called, and the routes
// are built at that moment too.
window.SpecialistApplication = () =>
  startPage({
    appId: "specialist",
    store,
    Container: SpecialistContainer,
    BootstrapActions,
    routes: specialistRoutes(),
    abilities: ["namedViews"],
    focusActions: [FetchIncompleteCases],
    // The department is read from the state passed in, whereas the filter action goes to the store
    // itself.
    prepare(state) {
      updateRegisterService(currentDepartment(state.get("user")));
      store.dispatch(InitFilterData());
    },
  });
