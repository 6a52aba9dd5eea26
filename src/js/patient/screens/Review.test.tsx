/*
 * Checks that the review screen tells who can read what is sent as long as the store holds no
 * decision on consent, and leaves it out once there is one.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { PatientActions } from "../actions/PatientActions";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import { Review } from "./Review";

const LINK = { id: 1, code: "x", type: "questionnaire", status: "Interacted" } as PatientInteraction;

test("patients read once who gets what they send: beside their files, or else before they send their answers", async () => {
  const store = createImmutableStore<PatientPageState>(reducers);
  store.dispatch(PatientActions.Actions.VerifiedInteraction(LINK));
  const Root = connectStore(Review, store);
  await render(<Root />);
  const readers = page.getByText("shared with those who help with the care");
  await expect.element(readers).toBeVisible();
  // False is the telling case. The screen compares with null, so a patient who has declined counts
  // as having read the notice beside the files; a test for any falsy value would show it twice.
  store.dispatch(PatientActions.Actions.SetConsented({ consented: false }));
  await expect.element(readers).not.toBeInTheDocument();
});
