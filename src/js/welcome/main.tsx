import "../common/index";
import { connectStore } from "../common/immutable-store";
import { showPage } from "../common/showPage";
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
  const Root = connectStore(WelcomeContainer, store);
  showPage(<Root />);

  const code = new URLSearchParams(window.location.search).get("code") ?? "";
  store.dispatch(WelcomeActions.Actions.FetchInvitation(code));
};
