import "../common/index";
import { createRoot } from "react-dom/client";
import { UIActions } from "../common/actions/UIActions";
import { Theme } from "../common/components/Theme";
import { setupErrorHandlers } from "../common/error";
import { connectStore } from "../common/immutable-store";
import { setupMixpanel } from "../common/mixpanel";
import { DoctorContainer } from "./containers/DoctorContainer";
import { store } from "./store";

window.DoctorApplication = async () => {
  const { dispatch } = store;
  setupMixpanel();
  setupErrorHandlers(dispatch);

  const Root = connectStore(DoctorContainer, store);
  const root = document.getElementById("root");
  if (!root) throw new Error("The page has no element for the application");
  createRoot(root).render(
    <Theme>
      <Root />
    </Theme>,
  );

  await dispatch(UIActions.Actions.Bootstrap("doctor"));
};
