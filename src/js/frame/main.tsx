import "../common/index";
import { UserActions } from "../common/actions/UserActions";
import { setupErrorHandlers } from "../common/error";
import { connectStore, createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { ui } from "../common/reducers/ui";
import { user } from "../common/reducers/user";
import { showPage } from "../common/showPage";
import { FrameContainer } from "./FrameContainer";

declare global {
  interface Window {
    FrameApplication?: () => void;
  }
}

const store = createImmutableStore<CommonState>({ ui, user });

/** For a role whose application does not exist yet, and for somebody who has no role. */
window.FrameApplication = () => {
  setupErrorHandlers(store.dispatch);
  const Root = connectStore(FrameContainer, store);
  showPage(<Root />);
  store.dispatch(UserActions.Actions.FetchUser());
};
