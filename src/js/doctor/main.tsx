import "../common/index";
import { claimMainView } from "../common/actions/placeOnScreen";
import { UIActions } from "../common/actions/UIActions";
import { setupErrorHandlers } from "../common/error";
import { setupFcm } from "../common/fcm";
import { connectStore } from "../common/immutable-store";
import { setupLivechat } from "../common/livechat";
import { setupMixpanel, updateRegisterPractice } from "../common/mixpanel";
import { showPage } from "../common/showPage";
import { currentPractice } from "../common/utils/currentOrganisation";
import { HistoryRouter } from "../common/utils/history";
import { BootstrapActions } from "./actions/BootstrapActions";
import { DoctorContainer } from "./containers/DoctorContainer";
import { routes } from "./routes";
import { store } from "./store";

window.DoctorApplication = async () => {
  const { dispatch } = store;
  setupMixpanel();
  setupLivechat();
  setupFcm(dispatch);
  setupErrorHandlers(dispatch);

  const Root = connectStore(DoctorContainer, store);
  showPage(<Root />);

  const isUntouched = claimMainView.join();
  window.BOOTSTRAPPED_ACTION = BootstrapActions.Actions.Bootstrapped;
  window.CATCH_UP_ACTION = BootstrapActions.Actions.CatchUp;
  await dispatch(UIActions.Actions.Bootstrap("doctor"));

  updateRegisterPractice(currentPractice(store.getState().get("user")));
  const startsHere = isUntouched();
  new HistoryRouter(routes, store, startsHere);
  if (!startsHere) await dispatch(BootstrapActions.Actions.CatchUp());
};
