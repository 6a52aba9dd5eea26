/*
 * Runs the dialog in a browser against a real store and faked server answers, and checks which
 * destinations reach onSelect. The first test starts from a patient whose practice has a mailbox,
 * the second from patients whose practice cannot receive the report. A helper opens the dialog and
 * returns the onSelect mock, on which the tests check each press of Next.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { Alert } from "../../../common/components/Alert";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore } from "../../../common/immutable-store";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { persist } from "../../../common/utils/store/persistent";
import { storeAfter } from "../../reducers/fixture";
import type { DoctorState } from "../../store";
import { SummaryMailboxModal } from ".";

/**
 * The alert is rendered beside the dialog because the dialog's warning goes through the store:
 * without it, the message about a missing destination would never appear on the page.
 */
async function open(patient: PdsPatient) {
  await page.viewport(1280, 900);
  startWith({ "get /api/reference/organisation/GPPractice": [{ id: 9, name: "Ash House", mailbox: "ash@nhs.net" }] });
  const store = storeAfter();
  // This user's email is the address expected wherever the registered email is ticked.
  store.dispatch({ type: "UserFetched", args: { user: { id: 7, username: "gp", email: "gp@nhs.net" } } });
  const onSelect = vi.fn();
  const Root = connectStore<DoctorState>(
    (props) => (
      <Theme>
        <SummaryMailboxModal
          patient={persist(patient)}
          user={props.store.get("user")}
          dispatch={props.dispatch}
          onSelect={onSelect}
          onCancel={vi.fn()}
        />
        <Alert {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Root />);
  return onSelect;
}

/**
 * Locators look up their element when they are used, so they can be defined once here, before
 * anything is rendered.
 */
const next = page.getByRole("button", { name: "Next" });
const otherPractice = page.getByRole("checkbox", { name: /another GP practice/i });

async function chooseAsh(): Promise<void> {
  await page.getByRole("combobox", { name: "Another GP practice" }).fill("Ash");
  await page.getByText("ash@nhs.net").click();
  // Waits until the choice has reached the dialog, so that a following click on Next already
  // includes it.
  await expect.element(page.getByText("Practice mailbox: ash@nhs.net")).toBeVisible();
}

test("the report goes to the patient's practice, and copies where the referrer wants them", async () => {
  const onSelect = await open({ registeredPractice: "Elm Surgery", registeredPracticeMailbox: "elm@nhs.net" });
  const main = { mailbox: "elm@nhs.net", decision: "PatientPractice" };
  await otherPractice.click();
  await next.click();
  // The other practice is ticked but none has been chosen yet. That adds no copy and does not
  // block Next, since the patient's own practice is already the main destination.
  expect(onSelect).toHaveBeenLastCalledWith({ ...main, optionalSummaryDecisions: [] });

  await chooseAsh();
  await page.getByRole("checkbox", { name: /my registered email/ }).click();
  await next.click();
  const email = { decision: "ReferrerMailbox", email: "gp@nhs.net" };
  const ash = { decision: "SelectedPractice", email: "ash@nhs.net" };
  expect(onSelect).toHaveBeenLastCalledWith({ ...main, optionalSummaryDecisions: [ash, email] });

  // Unticking keeps the chosen practice, whose mailbox is still shown, but leaves it out of what
  // is sent.
  await otherPractice.click();
  await expect.element(page.getByText("Practice mailbox: ash@nhs.net")).toBeVisible();
  await next.click();
  expect(onSelect).toHaveBeenLastCalledWith({ ...main, optionalSummaryDecisions: [email] });
});

// A practice with a name but no mailbox and a practice that is not recorded at all have different
// explanations, but lead to the same behaviour.
test.each<[what: string, PdsPatient, reason: RegExp]>([
  ["off the system", { registeredPractice: "Elm Surgery" }, /not yet registered with Vornalix/],
  ["unknown", {}, /not recorded on the NHS Spine/],
])("where the patient's practice is %s, another one has to be chosen", async (_what, patient, reason) => {
  const onSelect = await open(patient);
  await expect.element(page.getByText(reason)).toBeVisible();
  // The tick cannot be changed here, because another practice is the one way left to send the
  // report. The row is already ticked, which is why chooseAsh works below without clicking it.
  await expect.element(otherPractice).toBeDisabled();
  // A copy to the referrer alone is not enough: without a practice among the destinations, Next
  // shows the alert instead.
  await page.getByRole("checkbox", { name: /my registered email/ }).click();
  await next.click();
  await expect.element(page.getByText(/Please select a report destination/)).toBeVisible();
  expect(onSelect).not.toHaveBeenCalled();

  await page.getByRole("button", { name: "OK" }).click();
  await chooseAsh();
  await next.click();
  // The email ticked before the alert is still included. Being called exactly once also shows that
  // the refused attempt never reached onSelect.
  expect(onSelect).toHaveBeenCalledExactlyOnceWith({
    mailbox: "ash@nhs.net",
    decision: "SelectedPractice",
    optionalSummaryDecisions: [{ decision: "ReferrerMailbox", email: "gp@nhs.net" }],
  });
});
