import "../common/index";
import { updateRegisterService } from "../common/mixpanel";
import { startPage } from "../common/startPage";
import { BootstrapActions } from "./actions/BootstrapActions";
import { SpecialistDashboardActions } from "./actions/SpecialistDashboardActions";
import { SpecialistContainer } from "./containers/SpecialistContainer";
import { specialistRoutes } from "./routes";
import { store } from "./store";

const { FetchIncompleteCases, InitFilterData } = SpecialistDashboardActions.Actions;

window.SpecialistApplication = () =>
  startPage({
    appId: "specialist",
    store,
    Container: SpecialistContainer,
    BootstrapActions,
    routes: specialistRoutes(),
    abilities: ["namedViews"],
    focusActions: [FetchIncompleteCases],
    prepare(state) {
      const user = state.get("user");
      const serviceId = user.get("currentManagingServiceId");
      updateRegisterService(user.get("hospitalDepartments")?.find((service) => service.get("id") === serviceId));
      store.dispatch(InitFilterData());
    },
  });
