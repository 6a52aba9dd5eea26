import { notCompleted } from "../../common/actions/attempt";
import { changesTo } from "../../common/actions/changesTo";
import { failureOf } from "../../common/utils/server/http";
import type { DeferredAction } from "../../common/utils/store/buildActions";
import { PracticeActions } from "./PracticeActions";

/** Changes to the practice. */
export const { attemptChange, change } = changesTo(
  (): DeferredAction<unknown> => PracticeActions.Actions.FetchPractice(),
);

/** What stands in the way of a change that the server has weighed, in its own words. */
export function obstacleIn(error: unknown): string | undefined {
  const { status, answer } = failureOf(error);
  const { message } = (answer ?? {}) as { message?: unknown };
  return status === 400 && typeof message === "string" ? message : notCompleted(error);
}
