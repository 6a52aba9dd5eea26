import { expect, onTestFinished, vi } from "vitest";
import { startWith } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import type { UserRecord } from "../../common/records/UserRecord";
import { storeAfter } from "../reducers/fixture";

const REFERRER: UserRecord = {
  user: { id: 7, username: "referrer@nhs.test", isDoctor: true, practices: [{ id: 3, name: "Elm Surgery" }] },
  currentPracticeId: 3,
};

/** The referrer's page at this address, before a server whose answers are given by "method address". */
export function startReferrer(answers: Record<string, unknown>, hash = "") {
  const location = { hash, pathname: "/doctor", href: "http://localhost/doctor" };
  const goTo = (_state: unknown, _title: string, address?: string): void => {
    if (address !== undefined) location.hash = address;
  };
  vi.stubGlobal("window", {
    location,
    history: { pushState: goTo, replaceState: goTo },
    scrollTo: vi.fn(),
    addEventListener: vi.fn(),
  });
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(console, "log").mockReturnValue();
  onTestFinished(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  const { requests } = startWith(answers);
  const store = storeAfter();
  store.dispatch({ type: "Bootstrap", args: "doctor" });
  store.dispatch({ type: "UserFetched", args: REFERRER });
  return { ...store, requests, location };
}

/** An answer that comes when the test says so. */
export function laterAnswer<Answer>() {
  let give: (answer: Answer) => void = () => {};
  const answer = new Promise<Answer>((resolve) => {
    give = resolve;
  });
  return { answer, give };
}

/** Waits for the question and answers it. */
export async function answerConfirmation(
  { dispatch, getState }: Pick<ReturnType<typeof startReferrer>, "dispatch" | "getState">,
  answer: boolean,
): Promise<void> {
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
  await dispatch(UIActions.Actions.HideConfirmation(answer));
}
