import "../common/index";
import { bootstrapActions } from "../common/actions/bootstrapActions";
import { UserActions } from "../common/actions/UserActions";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { ui } from "../common/reducers/ui";
import { user } from "../common/reducers/user";
import { startPage } from "../common/startPage";
import { FrameContainer } from "./FrameContainer";

declare global {
  interface Window {
    FrameApplication?: () => void;
  }
}

/** For a role whose application does not exist yet, and for somebody who has no role. */
window.FrameApplication = () =>
  startPage({
    store: createImmutableStore<CommonState>({ ui, user }),
    Container: FrameContainer,
    BootstrapActions: bootstrapActions({
      // They may have been given a place just before the page could hear of it.
      catchUp: async ({ dispatch }, isStart) => isStart && dispatch(UserActions.Actions.RefreshUser()),
    }),
  });
