/*
 * Puts a referrer's page before a stubbed server, so that a test can dispatch actions and then
 * read the state and the requests. The stubs stand before the store receives its start actions. An
 * action that asks something stays pending until the second helper has answered it, so a test
 * keeps the action's promise and awaits it only afterwards.
 */
import { expect, vi } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import type { UserRecord } from "../../common/records/people/UserRecord";
import { registerAbilities } from "../../common/utils/pages/abilities";
import { storeAfter } from "../reducers/fixture";

export { laterAnswer } from "../../common/actions/fixture";

const REFERRER: UserRecord = {
  user: { id: 7, username: "referrer@nhs.test", isDoctor: true, practices: [{ id: 3, name: "Elm Surgery" }] },
  currentPracticeId: 3,
};

/** The referrer's page at this address, before a server whose answers are given by "method address". */
export function startReferrer(answers: Record<string, unknown>, hash = "") {
  const { location } = stubPage("/doctor", hash);
  const { requests } = startWith(answers);
  const store = storeAfter();
  registerAbilities(["ownCases"]);
  store.dispatch({ type: "Bootstrap", args: "doctor" });
  store.dispatch({ type: "UserFetched", args: REFERRER });
  return { ...store, requests, location };
}

/** Waits for the question and answers it. */
export async function answerConfirmation(
  { dispatch, getState }: Pick<ReturnType<typeof startReferrer>, "dispatch" | "getState">,
  answer: boolean,
): Promise<void> {
  // The question may come only after a request has been answered, so the state is polled instead
  // of being read once.
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
  await dispatch(UIActions.Actions.HideConfirmation(answer));
}
