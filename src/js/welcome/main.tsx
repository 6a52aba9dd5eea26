import "../common/index";
import { createRoot } from "react-dom/client";
import { Theme } from "../common/components/Theme";
import { connectStore } from "../common/immutable-store";
import { WelcomeActions } from "./actions/WelcomeActions";
import { WelcomeContainer } from "./containers/WelcomeContainer";
import { store } from "./store";

declare global {
  interface Window {
    WelcomeApplication?: () => void;
  }
}

/** The link in the invitation brings its code along. */
window.WelcomeApplication = () => {
  const root = document.getElementById("root");
  if (!root) throw new Error("The page has no element for the application");
  const Root = connectStore(WelcomeContainer, store);
  createRoot(root).render(
    <Theme>
      <Root />
    </Theme>,
  );

  const code = new URLSearchParams(window.location.search).get("code") ?? "";
  store.dispatch(WelcomeActions.Actions.FetchInvitation(code));
};
