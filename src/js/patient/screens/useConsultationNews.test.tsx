/*
 * Tests how a waiting tab polls, goes on when the clinician lets the patient in, and holds back
 * for another tab. A small screen prints the hook's result and the store's step, while faked
 * intervals and a faked clock make each poll happen on demand. Tabs are played by separate stores
 * on one page; what they know of each other goes through localStorage, as it does between real
 * tabs.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { type RenderResult, render } from "vitest-browser-react";
import { failure, laterAnswer, startWith } from "../../common/actions/fixture";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { PatientActions } from "../actions/PatientActions";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import type { ScreenProps } from "./ScreenProps";
import { useConsultationNews } from "./useConsultationNews";

const WAITING = { id: 1, code: "x", type: "videoconference", status: "Interacted" } as PatientInteraction;
const ADMITTED = { ...WAITING, status: "Engaged" };

function Screen(props: ScreenProps) {
  const isReached = useConsultationNews(props);
  const patient = props.store.get("patient");
  const code = patient.get("interaction")?.get("code");
  return <p>{`${code} ${isReached ? "online" : "offline"} at step ${patient.get("step")}`}</p>;
}

beforeEach(() => {
  // Only these are faked. Other timers and animation frames stay real, so that waiting for the
  // page still works.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });
  vi.spyOn(console, "error").mockReturnValue();
});

// A note of a talk or a look left in localStorage could keep the next test's hidden tab out.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  localStorage.clear();
});

test("a patient keeps their place while nobody answers, and goes on once they are let in, also out of sight", async () => {
  // Being hidden alone doesn't keep a tab out: with no talk or look noted, it asks like a visible
  // one.
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  let news: unknown = failure();
  const checks = [failure(), ADMITTED];
  const { requests } = startWith({
    "get /patients/interactions/folder/x": () => news,
    "post /patients/interactions/x": () => checks.shift(),
  });
  const store = createImmutableStore<PatientPageState>(reducers);
  store.dispatch(PatientActions.Actions.VerifiedInteraction(WAITING));
  const Root = connectStore(Screen, store);
  await render(<Root />);

  // Five polls. At 9 seconds the silence is still within the 10 that are allowed; at 12 the page
  // says that it is offline.
  for (let second = 0; second < 15; second += 3) await vi.advanceTimersByTimeAsync(3000);
  await expect.element(page.getByText("offline at step 11")).toBeVisible();

  news = ADMITTED;
  await vi.advanceTimersByTimeAsync(3000);
  // The first check is lost on the way.
  await expect.element(page.getByText("online at step 11")).toBeVisible();
  // The failed check has put the followed status back to "Interacted", so this poll's "Engaged"
  // counts as news again. It has also removed the note of the talk, which would otherwise keep
  // this hidden tab out for 10 seconds.
  await vi.advanceTimersByTimeAsync(3000);
  await expect.element(page.getByText("online at step 3")).toBeVisible();
  expect(requests.filter(([request]) => request.startsWith("post"))).toHaveLength(2);
});

test("a tab that was asleep asks before it says that nobody answers", async () => {
  startWith({ "get /patients/interactions/folder/x": () => laterAnswer().answer });
  const store = createImmutableStore<PatientPageState>(reducers);
  store.dispatch(PatientActions.Actions.VerifiedInteraction(WAITING));
  const Root = connectStore(Screen, store);
  const { container } = await render(<Root />);
  // The clock jumps without any interval firing, as after sleep. The next poll sees 63 seconds of
  // silence, but its request is never answered, so it doesn't get as far as judging that.
  vi.setSystemTime(Date.now() + 60_000);
  await vi.advanceTimersByTimeAsync(3000);
  // Gives a wrong "offline" the time to be rendered. An assertion that retries would pass at once
  // on the old text.
  await new Promise(requestAnimationFrame);
  expect(container.textContent).toBe("x online at step 11");
});

// The last column is how long it takes after the event. A visible tab goes on with its next poll,
// after 3 seconds. After an unmount the last note of the talk has to age: at 9 seconds it still
// counts, at 12 it doesn't.
test.each([
  ["somebody looks at it", async () => void vi.spyOn(document, "hidden", "get").mockReturnValue(false), 3],
  ["nothing is heard of the talk", (talk: RenderResult) => talk.unmount(), 12],
])("a tab out of sight isn't let in while a patient talks in another one, until %s", async (_what, act, seconds) => {
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  const admitted = { first: { ...ADMITTED, code: "first" }, next: { ...ADMITTED, code: "next" } };
  const { requests } = startWith({
    // Its line is lost while they talk.
    "get /patients/interactions/folder/first": () => (asked("first").length > 1 ? failure() : admitted.first),
    "post /patients/interactions/first": admitted.first,
    "get /patients/interactions/folder/next": admitted.next,
    "post /patients/interactions/next": admitted.next,
  });
  const asked = (code: string) => requests.filter(([name]) => name === `get /patients/interactions/folder/${code}`);
  async function wait(seconds: number): Promise<void> {
    // One poll for each round.
    for (let second = 0; second < seconds; second += 3) await vi.advanceTimersByTimeAsync(3000);
  }
  async function open(code: string) {
    const store = createImmutableStore<PatientPageState>(reducers);
    store.dispatch(PatientActions.Actions.VerifiedInteraction({ ...WAITING, code }));
    const Root = connectStore(Screen, store);
    return { store, screen: await render(<Root />) };
  }
  const talk = await open("first");
  const waiting = await open("next");
  await wait(3);
  await expect.element(page.getByText("first online at step 3")).toBeVisible();
  // An answer that was on its way when the other one was let in.
  waiting.store.dispatch(PatientActions.Actions.FetchedInteractionFolder(admitted.next));
  // Ten polls, far longer than a note lasts, so it is the renewed notes that hold the tab back.
  // The talking tab writes one before it asks, and thus also while its requests fail. The waiting
  // tab has "Engaged" in its store already, but doesn't take it as followed, so it can still act
  // on it later.
  await wait(30);
  await expect.element(page.getByText("next online at step 11")).toBeVisible();
  // One poll before and ten during the wait; a tab that is kept out sends no request at all.
  expect([asked("first").length, asked("next").length]).toEqual([11, 0]);

  await act(talk.screen);
  await wait(seconds);
  await expect.element(page.getByText("next online at step 3")).toBeVisible();
});

test("of two tabs with the same link the one that is out of sight isn't let in before the other", async () => {
  const { requests } = startWith({
    "get /patients/interactions/folder/x": ADMITTED,
    "post /patients/interactions/x": ADMITTED,
  });
  const store = createImmutableStore<PatientPageState>(reducers);
  store.dispatch(PatientActions.Actions.VerifiedInteraction(WAITING));
  const Root = connectStore(Screen, store);
  const inSight = await render(<Root />);
  // Its look stays noted in localStorage, but it no longer polls, so any request below comes from
  // the hidden tab.
  await inSight.unmount();
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  await render(<Root />);
  // The look is 3 seconds old and counts for less than 6, so this poll is skipped; the next one,
  // at exactly 6, asks.
  await vi.advanceTimersByTimeAsync(3000);
  expect(requests).toEqual([]);
  await vi.advanceTimersByTimeAsync(3000);
  await expect.element(page.getByText("online at step 3")).toBeVisible();
});
