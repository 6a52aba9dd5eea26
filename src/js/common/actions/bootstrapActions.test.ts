import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { openLiveChannel } from "../utils/server/liveChannel";
import { holdWork } from "../utils/typing/unsavedWork";
import { bootstrapActions } from "./bootstrapActions";
import { failure, laterAnswer, recordActions, startWith, stubPage } from "./fixture";
import { textNamed } from "./TextState";
import { UserActions } from "./UserActions";

// The opening alone is replaced; the functions that build and change topics stay real, so the
// addresses checked further down are the ones a page would use.
vi.mock("../utils/server/liveChannel", async (original) => ({
  ...(await original<object>()),
  openLiveChannel: vi.fn(),
}));

vi.mock("../utils/session/oneTab", async (original) => ({
  ...(await original<object>()),
  isInOtherTab: (name: string) => name === "case 13",
}));

const hold = vi.fn();
/**
 * Drops the context and keeps the flag, so that the recorded calls compare as plain [true] and
 * [false].
 */
const catchUp = vi.fn(async (_isStart: boolean) => {});
const page = bootstrapActions({
  hold,
  messages: ({ dispatch }) => ({ note: (note: object) => dispatch({ type: "Note", args: note }) }),
  topics: (_context, userId) => ({ [`/topic/rota/${userId}`]: () => {} }),
  catchUp: (_context, isStart) => catchUp(isStart),
});
const { Bootstrapped } = page.Actions;

beforeEach(() => catchUp.mockClear());

test("a page waits for no live channel, and asks for what it has missed once it is there", async () => {
  const { dispatch } = startWith({});
  // Without a user id the handler returns right after hold: no channel, no catching up.
  await dispatch(Bootstrapped());
  expect(openLiveChannel, "nobody is known yet").not.toHaveBeenCalled();
  expect(hold, "somebody may write all the same").toHaveBeenCalledOnce();

  dispatch({ type: "UserFetched", args: { user: { id: 7 } } });
  // The channel stays pending until give is called, so the next dispatch can end only if
  // Bootstrapped does not wait for it.
  const channel = laterAnswer<void>();
  vi.mocked(openLiveChannel).mockReturnValue(channel.answer);
  await dispatch(Bootstrapped());
  expect(catchUp).not.toHaveBeenCalled();
  expect(page.isCatchUpDue()).toBe(true);
  channel.give();
  await vi.waitFor(() => expect(catchUp.mock.calls).toEqual([[true]]));
  expect(page.isCatchUpDue()).toBe(false);

  // The channel's answer is already there, so catching up follows at once, now with false: the
  // start was used up by the first call with a known user.
  await dispatch(Bootstrapped());
  await vi.waitFor(() => expect(catchUp.mock.calls, "the lock was opened").toEqual([[true], [false]]));
});

test("whoever was away sees a patient who has come into the waiting room", async () => {
  const room = { id: 12, patient: { id: 5 } };
  const { dispatch, getState } = startWith({
    "get /patients/interactions/videoconference/5/12": { ...room, dateInteracted: "24/12/2026" },
  });
  dispatch({ type: "ArrangePatientVideoCall", args: room });
  await dispatch(page.Actions.CatchUp());
  // CatchUp does not wait for the refetched video call, so the state has to be polled.
  await vi.waitFor(() => expect(getState().getIn(["user", "videoConsultation", "dateInteracted"])).toBe("24/12/2026"));
});

test("after a cut of the live channel the user may have other rights", async () => {
  stubPage("/doctor");
  const { dispatch, getState } = startWith({ "get /user/current": { user: { id: 7, surname: "Bell" } } });
  await dispatch(page.Actions.Reconnected());
  expect(catchUp).toHaveBeenCalledOnce();
  expect(getState().getIn(["user", "surname"])).toBe("Bell");
});

test.each([
  ["saved where the server refuses an older text, unless another tab has gone on with it", true, ["case 12"]],
  ["not saved elsewhere: it might come over a newer one", false, []],
])("what was typed while the live channel was cut is %s", async (_what, isRefused, expected) => {
  stubPage("/doctor");
  const saved: string[] = [];
  // Of these names, "notes 14" lacks the prefix "case " and "case 13" counts as open in another
  // tab, which leaves "case 12" to be saved.
  const unsaved = (["case 12", "case 13", "notes 14"] as const).map((name) => ({
    name: textNamed(name).name,
    // push returns the new length, at least 1, so the save reports success.
    save: async () => saved.push(name) > 0,
  }));
  onTestFinished(holdWork(() => unsaved));
  const { dispatch } = startWith({ "get /user/current": { user: { id: 7 } } });
  // Whether reread exists decides if cases are saved after a cut; what it does plays no part, so
  // an empty one will do.
  const { Reconnected } = bootstrapActions(isRefused ? { reread: async () => {} } : {}).Actions;
  await dispatch(Reconnected());
  expect(saved).toEqual(expected);
});

test("that a right was withdrawn is heard although the first request for it fails", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  stubPage("/doctor");
  vi.spyOn(console, "error").mockReturnValue();
  // Taken one by one: the first request fails with 500, the repeated one gets the new surname.
  const answers = [failure(500), { user: { id: 7, surname: "Frost" } }];
  const { dispatch, getState } = startWith({ "get /user/current": () => answers.shift() });
  dispatch({ type: "UserFetched", args: { user: { id: 7, surname: "Bell" } } });
  // Reconnected ends although the user could not be fetched, so the old name is still there; the
  // repeat comes within the two seconds of fake time.
  await dispatch(page.Actions.Reconnected());
  expect(getState().getIn(["user", "surname"])).toBe("Bell");
  await vi.advanceTimersByTimeAsync(2000);
  expect(getState().getIn(["user", "surname"])).toBe("Frost");
});

test.each([
  [{ type: "settings" }, ["RefreshUser"]],
  [{ type: "smartcard_token_response", token: "card" }, ["ObtainedSmartCardToken", "card"]],
  [
    { type: "note", text: "a" },
    { type: "Note", args: { type: "note", text: "a" } },
  ],
])("every page hears %j, beside its own messages", async (message, action) => {
  recordActions(UserActions.Actions, "RefreshUser", "ObtainedSmartCardToken");
  vi.mocked(openLiveChannel).mockReset().mockResolvedValue();
  const dispatched = vi.fn();
  const { dispatch, getState } = startWith({});
  dispatch({ type: "UserFetched", args: { user: { id: 7 } } });
  // The action is run by hand with a mock as dispatch, so that what the topic handlers dispatch
  // later is recorded and not carried out.
  await Bootstrapped()(dispatched as never, getState as never);

  const topics = vi.mocked(openLiveChannel).mock.lastCall?.[1] ?? {};
  expect(Object.keys(topics)).toEqual(["/topic/users/7", "/topic/rota/7"]);
  // Forgets what the start itself dispatched, so that the check below sees the message's action.
  dispatched.mockClear();
  topics["/topic/users/7"]?.(message as never);
  expect(dispatched).toHaveBeenCalledWith(action);
});
