/*
 * Checks what happens when a new case is begun from a patient's answers, depending on the practice
 * that the answers belong to. Every test goes through openAnswers, which fills a store, opens the
 * report, renders it and presses the button once. What follows is judged by the recorded requests
 * and by spies on the two ways out: beginning the case here, or opening the page of another
 * practice.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../common/actions/fixture";
import { UserActions } from "../../common/actions/UserActions";
import { Dialogs } from "../../common/components/dialogs/Dialogs";
import { connectStore } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { openPage } from "../../common/utils/pages/openPage";
import { persist } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { storeAfter } from "../reducers/fixture";
import type { DoctorState } from "../store";
import { Overlays } from "./Overlays";

// With spy the real function stays in place until a test gives it another result, so a test that
// may reach it has to mock it first.
vi.mock("../../common/utils/pages/openPage", { spy: true });

const ANSWERED: CaseRecord = {
  id: 70,
  type: "TEXT",
  status: "TERMINATED",
  subType: "PatientQuestionnaire",
  questionnaire: { id: 9, status: "Completed" },
};

const PRACTICES = [
  { id: 1, name: "Elm" },
  { id: 2, name: "Oak" },
];

const button = (name: string) => page.getByRole("button", { name });

/** What a patient of this practice has answered, before a GP who works at Elm now, and at Oak as well. */
async function openAnswers(practiceId: Id) {
  const { requests } = startWith({ "post /user/setCurrentPractice": { success: true } });
  // The component looks this creator up on the Actions object at the moment of the click, so the
  // spy takes effect. It returns a thunk that does nothing. Being shared, the object must be
  // restored when the test ends.
  const begin = vi.spyOn(LiveCallActions.Actions, "EditQuestionConsultation").mockReturnValue(async () => {});
  onTestFinished(() => begin.mockRestore());
  const store = storeAfter();
  const user = { id: 7, practices: PRACTICES };
  // The user comes before the report, so that the practices and the current one, Elm, are known
  // when the button is pressed.
  store.dispatch({ type: UserActions.Keys.UserFetched, args: { user, currentPracticeId: 1 } });
  store.dispatch(MessageListActions.Actions.ReadReport(persist<CaseRecord>({ ...ANSWERED, practiceId })));
  const Root = connectStore<DoctorState>(
    (props) => (
      <>
        <Overlays {...props} />
        <Dialogs {...props} />
      </>
    ),
    store,
  );
  await render(<Root />);
  await button("Create a new case").click();
  return { begin, requests };
}

test("whoever begins a case from a patient's answers is led to the practice that has asked", async () => {
  const open = vi.mocked(openPage).mockReturnValue();
  // The id is a string here, while the practice list holds the number 2. The two must still match,
  // and the request further down carries the number from the list.
  const { begin, requests } = await openAnswers("2");
  await expect.element(page.getByText("This case belongs to Oak. Would you like to switch to it?")).toBeVisible();
  await button("No").click();
  await button("Create a new case").click();
  // A link has led to another patient, who stays on the screen.
  window.dispatchEvent(new HashChangeEvent("hashchange"));
  await button("Yes").click();
  await button("Create a new case").click();
  // Two questions are done with and a third is open. Neither the "No" nor the "Yes" that came
  // after the change of address may have sent anything.
  expect(requests).toEqual([]);
  await button("Yes").click();
  await expect.poll(() => open.mock.calls).toEqual([["/doctor?id=2#/reports/70"]]);
  expect(requests).toEqual([["post /user/setCurrentPractice", { practiceId: 2 }]]);
  expect(begin).not.toHaveBeenCalled();
});

// "1" equals the current practice in spite of its type, and 3 is not among the user's practices.
// Both skip the question, begin case 70 and hide the report, which takes the button away.
test.each(["1", 3])("a case of practice %o, where they are now or never work, is begun at once", async (practiceId) => {
  const { begin } = await openAnswers(practiceId);
  expect(begin.mock.calls).toEqual([[70]]);
  await expect.element(button("Create a new case")).not.toBeInTheDocument();
});
