import "../common/index";
import { claimMainView } from "../common/actions/placeOnScreen";
import { UIActions } from "../common/actions/UIActions";
import { setupErrorHandlers } from "../common/error";
import { setupFcm } from "../common/fcm";
import { connectStore } from "../common/immutable-store";
import { setupLivechat } from "../common/livechat";
import { setupMixpanel, updateRegisterService } from "../common/mixpanel";
import { showPage } from "../common/showPage";
import { HistoryRouter } from "../common/utils/history";
import { BootstrapActions } from "./actions/BootstrapActions";
import { SpecialistDashboardActions } from "./actions/SpecialistDashboardActions";
import { SpecialistContainer } from "./containers/SpecialistContainer";
import { specialistRoutes } from "./routes";
import { store } from "./store";

window.SpecialistApplication = async () => {
  const { dispatch } = store;
  setupMixpanel();
  setupLivechat();
  setupFcm(dispatch);
  setupErrorHandlers(dispatch);

  const Root = connectStore(SpecialistContainer, store);
  showPage(<Root />);

  const isUntouched = claimMainView.join();
  window.BOOTSTRAPPED_ACTION = BootstrapActions.Actions.Bootstrapped;
  window.CATCH_UP_ACTION = BootstrapActions.Actions.CatchUp;
  window.WINDOW_FOCUSED_ACTIONS = [SpecialistDashboardActions.Actions.FetchIncompleteCases];
  await dispatch(UIActions.Actions.Bootstrap("specialist"));

  const user = store.getState().get("user");
  const serviceId = user.get("currentManagingServiceId");
  updateRegisterService(user.get("hospitalDepartments")?.find((service) => service.get("id") === serviceId));
  await dispatch(SpecialistDashboardActions.Actions.InitFilterData());
  const startsHere = isUntouched();
  new HistoryRouter(specialistRoutes(), store, startsHere);
  if (!startsHere) await dispatch(BootstrapActions.Actions.CatchUp());
};
