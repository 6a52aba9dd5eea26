/*
 * Runs the dialogs for changing and for adding a mobile number against a store with prepared
 * server answers. Both are mounted together, and the action a test dispatches decides which one
 * appears. From there the tests type and click as a user would, and read the result from the page
 * or from the list of requests.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../actions/fixture";
import { UserActions } from "../../actions/UserActions";
import { connectStore } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { Theme } from "../frame/Theme";
import { AddMobilePhoneModal } from "./AddMobilePhoneModal";
import { ChangeMobilePhoneModal } from "./ChangeMobilePhoneModal";

const { AddingMobileNumber, ChangingMobileNumber } = UserActions.Actions;

/**
 * Serves as the key of the prepared answer and as the name under which the request is recorded.
 */
const REQUEST = "get /user/requestPhoneVerificationCode";
const button = (name: string) => page.getByRole("button", { name });
const number = page.getByRole("textbox", { name: /phone number/i });
const code = page.getByLabelText("Verification Code");

/**
 * Takes the answers by method and path, and returns the store, whose dispatch opens a dialog and
 * whose requests can be compared.
 */
async function openPage(answers = {}) {
  const run = startWith(answers);
  const Dialogs = connectStore<CommonState>(
    (props) => (
      <Theme>
        <ChangeMobilePhoneModal {...props} />
        <AddMobilePhoneModal {...props} />
      </Theme>
    ),
    run,
  );
  await render(<Dialogs />);
  return run;
}

test("who has no number yet proves one before going on", async () => {
  const { dispatch, requests } = await openPage({
    [REQUEST]: { challenge: "c1" },
    "post /user/updateMobilePhoneNumber": { success: true },
    "get /user/current": { user: { id: 7, username: "a@nhs.test", phoneNumber: "07700900123" } },
  });
  // With true the dialog is forced: it has no Cancel, and Escape must not close it.
  dispatch(ChangingMobileNumber(true));
  await expect.element(page.getByText("Verify Your Mobile Phone Number")).toBeVisible();
  await expect.element(number).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  await expect.element(button("Cancel")).not.toBeInTheDocument();
  await expect.element(button("Done")).toBeDisabled();

  // Typed without a click, so it also proves that the field still has the focus after Escape.
  await userEvent.keyboard("07700900123{Enter}");
  await expect.element(code).toHaveFocus();
  // The clock is running here, so only the form of the countdown is checked and not its number.
  await expect.element(page.getByRole("timer")).toHaveTextContent(/^\(\d+\)$/);
  await userEvent.keyboard("123456{Enter}");

  await expect.element(number).not.toBeInTheDocument();
  // The challenge from the first answer has to come back as the verification of the second
  // request. Requests after these two are not compared.
  expect(requests.slice(0, 2)).toEqual([
    [REQUEST, { phoneNumber: "07700900123" }],
    [
      "post /user/updateMobilePhoneNumber",
      { phoneNumber: "07700900123", verificationCode: "123456", verification: "c1" },
    ],
  ]);
});

test("another code can be had when the time is over, and another number needs one", async () => {
  const { dispatch } = await openPage({ [REQUEST]: { challenge: "c1" } });
  dispatch(ChangingMobileNumber(false));
  await number.fill("07700900123");
  await button("Send Verification PIN by SMS").click();
  await code.fill("123456");

  // Jumps two minutes ahead instead of waiting for the countdown to run out. As the time then
  // stands still, the new countdown can be compared with exactly 120.
  const later = Date.now() + 120_000;
  const clock = vi.spyOn(Date, "now").mockReturnValue(later);
  await button("Send another PIN").click();
  await expect.element(page.getByRole("timer")).toHaveTextContent("(120)");
  clock.mockRestore();
  // A new PIN request keeps the code typed before, which the field shows in groups of three.
  await expect.element(code).toHaveValue("123 456");
  await expect.element(button("Save")).toBeEnabled();

  // A code proves only the number it was sent to, so another number takes away the code field and
  // disables Save.
  await number.fill("07700900124");
  await expect.element(code).not.toBeInTheDocument();
  await expect.element(button("Save")).toBeDisabled();
  await button("Cancel").click();
  await expect.element(number).not.toBeInTheDocument();
});

// Three states of one button: without a number it names both ways and is disabled, a number
// starting with 01 can only be called, and one starting with 07 gets an SMS.
test("a further number is reached as its beginning allows", async () => {
  const { dispatch } = await openPage();
  dispatch(AddingMobileNumber());
  await expect.element(button("Get verification PIN by SMS or call")).toBeDisabled();
  await number.fill("01234567890");
  await expect.element(button("Get verification PIN by call")).toBeEnabled();
  await number.fill("07700900123");
  await expect.element(button("Get verification PIN by SMS")).toBeEnabled();
});
