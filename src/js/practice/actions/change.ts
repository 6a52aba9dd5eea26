import { changesTo } from "../../common/actions/changesTo";
import type { DeferredAction } from "../../common/utils/buildActions";
import { PracticeActions } from "./PracticeActions";

/** Changes to the practice. */
export const { attemptChange, change } = changesTo(
  (): DeferredAction<unknown> => PracticeActions.Actions.FetchPractice(),
);
