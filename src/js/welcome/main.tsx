/*
 * Hangs the page's start on `window`: it shows the container first, then asks for the invitation
 * with the address's `code`, or with an empty string where there is none.
 */
import "../common/index";
import { showContainer } from "../common/showContainer";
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
  showContainer(WelcomeContainer, store);
  const code = new URLSearchParams(window.location.search).get("code") ?? "";
  store.dispatch(WelcomeActions.Actions.FetchInvitation(code));
};
