import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../common/actions/fixture";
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
  return <p>{`${isReached ? "online" : "offline"} at step ${props.store.get("patient").get("step")}`}</p>;
}

test("a patient keeps their place while nobody answers, and goes on once they are let in", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });
  vi.spyOn(console, "error").mockReturnValue();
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

  for (let second = 0; second < 15; second += 3) await vi.advanceTimersByTimeAsync(3000);
  await expect.element(page.getByText("offline at step 11")).toBeVisible();

  news = ADMITTED;
  await vi.advanceTimersByTimeAsync(3000);
  // The first check is lost on the way.
  await expect.element(page.getByText("online at step 11")).toBeVisible();
  await vi.advanceTimersByTimeAsync(3000);
  await expect.element(page.getByText("online at step 3")).toBeVisible();
  expect(requests.filter(([request]) => request.startsWith("post"))).toHaveLength(2);
  vi.useRealTimers();
});
