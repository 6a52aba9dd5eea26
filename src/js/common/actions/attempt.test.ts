/*
 * Runs attempt against a store that holds the ui reducer, and checks which words each kind of
 * failure leaves in the state and that the busy flag is down afterwards. The rows pass their work
 * and failure text through a small action, so that attempt gets a real handler context. The silent
 * variant and a request that is given up have tests of their own.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createImmutableStore } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { ui } from "../reducers/ui";
import { http, onRequestFailed } from "../utils/server/http";
import { buildActions, type HandlerContext } from "../utils/store/buildActions";
import { attempt, type FailureText, quietly } from "./attempt";
import { failure } from "./fixture";

const { Change } = buildActions({
  Change: (context: HandlerContext, [answer, text]: [() => Promise<unknown>, FailureText?]): Promise<unknown> =>
    attempt(context, answer, text),
}).Actions;

const fail = (status?: number) => () => Promise.reject(failure(status));
const refuse = async () => ({ success: false });
/**
 * The signal is aborted before the request starts. Its row passes a function as text, which would
 * speak for any error it is asked about, so a null message shows that attempt returned before
 * asking.
 */
const giveUp = () => http.get("/user/stats", {}, { signal: AbortSignal.abort() });

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
});

// A fixed text gives way to the page's own words for 401, 403 and 415, while a function is asked
// even then: 403 with a function gives "Not yours".
test.each<[string, () => Promise<unknown>, FailureText | undefined, string | null]>([
  ["that the server refuses", refuse, "Not saved", "Not saved"],
  ["that fails", fail(500), "Not saved", "Not saved"],
  ["that does not reach the server", fail(), "Not saved", "Not saved"],
  ["that meets an ended session", fail(401), "Not saved", null],
  ["without the right to it", fail(403), "Not saved", null],
  ["with a file that nobody takes", fail(415), "Not saved", null],
  ["whose text knows better what a missing right means", fail(403), () => "Not yours", "Not yours"],
  ["that is given up", giveUp, () => "Not saved", null],
  ["that is refused, without words of its own", refuse, undefined, "Unable to complete your request, please try again"],
  ["without the right to it, nor words of its own", fail(403), undefined, null],
])("a change %s", async (_what, answer, text, told) => {
  const { dispatch, getState } = createImmutableStore<Pick<CommonState, "ui">>({ ui });
  expect(await dispatch(Change([answer, text]))).toBeUndefined();
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(told);
  expect(getState().getIn(["ui", "busy"])).toBe(false);
});

test("what the page only fetches fails without a word", async () => {
  const dispatch = vi.fn();
  expect(await quietly({ dispatch }, fail(500))).toBeUndefined();
  // An alert would be a third dispatch; these two come from the busy state around the work.
  expect(dispatch).toHaveBeenCalledTimes(2);
});

test("a request that is given up is no failure to anybody", async () => {
  const listener = vi.fn();
  onRequestFailed(listener);
  await expect(giveUp()).rejects.toThrow();
  expect(listener).not.toHaveBeenCalled();
});
