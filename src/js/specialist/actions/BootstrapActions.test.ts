/*
 * Runs the start-up of the specialist application against a fake server and checks what it carries
 * over from before. The first test follows the service ids that the shared inbox's filter holds as
 * the user record changes; the other two type into an open case, drop the timed save and look at
 * what Bootstrapped posts by itself. An answer has to wait until its case is read again, a first
 * report must not.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import type { Id } from "../../common/records/people/UserRecord";
import { openLiveChannel } from "../../common/utils/server/liveChannel";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import { BootstrapActions } from "./BootstrapActions";
import { dropAutosave } from "./draftSaving";
import { startSpecialist, startWithCase } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { SpecialistDashboardActions } from "./SpecialistDashboardActions";

// The rest of the module stays real. With the channel replaced no connection is opened, and the
// topics handed to it can be read from the mock's calls.
vi.mock("../../common/utils/server/liveChannel", async (original) => ({
  ...(await original<object>()),
  openLiveChannel: vi.fn(async () => {}),
}));

/**
 * The first id given is also the current service: userOf(31, 32) manages both and is signed in for
 * 31.
 */
const userOf = (...services: Id[]) => ({
  user: { id: 9, phoneNumber: "07700900123", managingServices: services.map((id) => ({ id, isSpecialist: true })) },
  currentManagingServiceId: services[0],
});

test("the shared inbox's filter begins anew when the services have changed, also behind the lock, and only then", async () => {
  let record = userOf(31, 32);
  const store = startSpecialist({
    "get /user/current": () => record,
    "get /consultation/currentBooking": {},
    "get /consultation/current": {},
    "get /user/stats": {},
    "get /api/specialist/dashboardData": {},
    "get /api/specialist/dashboardShareInbox": {},
  });
  // The start registers a visibilitychange listener on the document, so a stub with
  // addEventListener has to be there first.
  vi.stubGlobal("document", { addEventListener: vi.fn() });
  const chosen = () => store.getState().get("dashboard").get("sharedFilter").get("filterServiceIds").toArray();
  const unlock = async (): Promise<void> => {
    store.dispatch({ type: "UserFetched", args: record });
    await store.dispatch(BootstrapActions.Actions.Bootstrapped());
  };
  const hearOfSettings = async (): Promise<void> => {
    // The second argument of the latest call holds the topic handlers, so the test can deliver a
    // settings message itself.
    const topics = vi.mocked(openLiveChannel).mock.lastCall?.[1];
    await topics?.["/topic/users/9"]?.({ type: "settings" } as never);
  };
  await unlock();
  expect(chosen()).toEqual([31, 32]);

  // The services go from 31, 32 to 31, 32, 33 by a message, then to 31, 33 by an unlock. The
  // second round begins with the ids that the first one left behind.
  for (const [follow, services] of [
    [hearOfSettings, [31, 32, 33]],
    [unlock, [31, 33]],
  ] as const) {
    // Narrowing to 31 makes a needless reset visible: following the unchanged record must leave
    // [31], and only the changed one brings back the full set.
    store.dispatch(SpecialistDashboardActions.Actions.FetchDashboardFilter([31]));
    await follow();
    expect(chosen()).toEqual([31]);
    record = userOf(...services);
    await follow();
    expect(chosen()).toEqual(services);
  }
});

const WRITTEN = { id: 5, type: "TEXT", status: "COMPLETED", specialistId: 9 } as const;
const QUIET = {
  "get /consultation/currentBooking": {},
  "get /consultation/current": {},
  "get /api/specialist/dashboardShareInbox": {},
};

// The case was open with question 1. If the server still has question 1, the words are posted; if
// it now has question 2, they belong to nothing and no save is sent.
test.each([
  ["is saved once the lock is open", 1, [{ fields_1: "Benign" }]],
  ["is no answer to a question that was asked since", 2, []],
])("what the former session did not take %s", async (_what, question, saved) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const asked = (id: number): OpenCase => ({ ...WRITTEN, clarified: true, request: { question: [{ id }] } });
  const { dispatch, sent } = startWithCase(asked(1), {
    ...QUIET,
    "get /consultation/call": { call: asked(question) },
    "post /consultation/draftanswer": { success: true },
  });
  vi.stubGlobal("document", { addEventListener: vi.fn() });
  void dispatch(LiveCallActions.Actions.AnswerEdited({ id: 5, fields_1: "Benign" }));
  // Without the timed save, a post can only come from what the start does with the words left
  // over.
  dropAutosave();
  await dispatch(BootstrapActions.Actions.Bootstrapped());
  await vi.advanceTimersByTimeAsync(5000);
  expect(sent("post /consultation/draftanswer")).toMatchObject(saved);
});

test("the last words of a first report don't wait for its case, which a server may take long to tell", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // This case isn't clarified, so what is typed is part of the report and goes to the draft
  // address.
  const { dispatch, sent } = startWithCase(
    { ...WRITTEN, id: 6 },
    {
      ...QUIET,
      "get /consultation/call": () => new Promise(() => {}),
      "post /consultation/draft": { success: true },
    },
  );
  vi.stubGlobal("document", { addEventListener: vi.fn() });
  const field = { id: 1, componentType: "Text" } as const;
  void dispatch(LiveCallActions.Actions.FieldValueChanged({ field, value: "Benign" }));
  dropAutosave();
  await dispatch(BootstrapActions.Actions.Bootstrapped());
  // Zero milliseconds run only what is due already. As the reading of the case never ends, a start
  // that waited for it would post nothing here.
  await vi.advanceTimersByTimeAsync(0);
  expect(sent("post /consultation/draft")).toMatchObject([{ fields_1: "Benign" }]);
});
