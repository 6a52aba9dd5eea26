/*
 * Sends `pastFailure` through `attempt` inside a real store action, so each case covers both what
 * the caller gets back and what the user reads. The outcome depends on how `send` fails and on
 * what `look` then finds, throws or fails with.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createImmutableStore } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { ui } from "../reducers/ui";
import { buildActions, type HandlerContext } from "../utils/store/buildActions";
import { attempt } from "./attempt";
import { Finding } from "./Finding";
import { failure } from "./fixture";
import { pastFailure } from "./pastFailure";

type Work = () => Promise<unknown>;

const { Change } = buildActions({
  Change: (context: HandlerContext, [send, look]: [Work, Work]): Promise<unknown> =>
    attempt(context, () => pastFailure(send, look), "Not saved"),
}).Actions;

const fail = (status?: number) => () => Promise.reject(failure(status));
/**
 * This resolves: it becomes a failure only when `mustSucceed` inside `pastFailure` reads the
 * answer.
 */
const refuse = async () => ({ success: false });
const found = async () => "found";
const nothing = async () => undefined;
const taken = () => Promise.reject(new Finding("Ann has it now"));

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
});

// Each row has a name, `send`, `look`, the result, and how the message begins, or null for no
// message. When `look` itself fails, the first failure decides: after a refusal the usual "Not
// saved" is told, after a lost answer that the end is unclear.
test.each<[string, Work, Work, unknown, string | null]>([
  ["that is done asks nothing more", async () => "done", () => expect.fail(), "done", null],
  ["whose answer was lost, and is found", fail(), found, "found", null],
  ["that the server broke off, and is found", fail(502), found, "found", null],
  ["that somebody else has made before", refuse, found, "found", null],
  ["that is still to be made", fail(), nothing, undefined, "Not saved"],
  ["that can't be made any more", refuse, taken, undefined, "Ann has it now"],
  ["that is refused, while nobody can look", refuse, fail(), undefined, "Not saved"],
  ["that nobody can look after", fail(), fail(), undefined, "No answer came"],
  ["without the right to it", fail(403), () => expect.fail(), undefined, null],
])("a change %s", async (_what, send, look, result, told) => {
  const { dispatch, getState } = createImmutableStore<Pick<CommonState, "ui">>({ ui });
  expect(await dispatch(Change([send, look]))).toBe(result);
  const message = getState().getIn(["ui", "showErrorMessage"]) as string | null;
  // Cuts the message to the length of the expected beginning, 9 characters for "Not saved". With
  // null nothing is cut, so a message of any wording fails the row.
  expect(message?.slice(0, told?.length) ?? null).toBe(told);
});
