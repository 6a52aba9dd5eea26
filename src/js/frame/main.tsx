import "../common/index";
import { UIActions } from "../common/actions/UIActions";
import { UserActions } from "../common/actions/UserActions";
import { setupErrorHandlers } from "../common/error";
import { connectStore, createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { ui } from "../common/reducers/ui";
import { user } from "../common/reducers/user";
import { showPage } from "../common/showPage";
import { openLiveChannel, userTopic } from "../common/utils/liveChannel";
import { FrameContainer } from "./FrameContainer";

declare global {
  interface Window {
    FrameApplication?: () => void;
  }
}

const { ObtainedSmartCardToken, RefreshUser } = UserActions.Actions;

const store = createImmutableStore<CommonState>({ ui, user });

/** What the header needs to hear from the server. */
async function openChannel(): Promise<void> {
  const userId = store.getState().getIn(["user", "id"]);
  if (!userId) return;
  const messages = {
    settings: () => store.dispatch(RefreshUser()),
    smartcard_token_response: ({ token }: { token: string }) => store.dispatch(ObtainedSmartCardToken(token)),
  };
  await openLiveChannel(store.dispatch, userTopic(userId, messages));
}

/** For a role whose application does not exist yet, and for somebody who has no role. */
window.FrameApplication = () => {
  setupErrorHandlers(store.dispatch);
  const Root = connectStore(FrameContainer, store);
  showPage(<Root />);
  window.BOOTSTRAPPED_ACTION = () => openChannel;
  store.dispatch(UIActions.Actions.Bootstrap());
};
