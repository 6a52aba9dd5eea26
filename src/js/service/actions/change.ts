import { changesTo } from "../../common/actions/changesTo";
import type { DeferredAction } from "../../common/utils/store/buildActions";
import { ServiceActions } from "./ServiceActions";

/** Changes to the service. */
export const { attemptChange, change } = changesTo(
  (): DeferredAction<unknown> => ServiceActions.Actions.FetchService(),
);
