/*
 * Drives the whole welcome page in a browser against canned server answers. One test covers a
 * reset for numbers that can't take a PIN, the other goes through the five steps of a new account,
 * with wrong input on the way and a refused save at the end. Both start with open, after startWith
 * has set up the answers.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../common/actions/fixture";
import { Theme } from "../../common/components/frame/Theme";
import { connectStore } from "../../common/immutable-store";
import { openPage } from "../../common/utils/pages/openPage";
import { WelcomeActions } from "../actions/WelcomeActions";
import { store } from "../store";
import { WelcomeContainer } from "./WelcomeContainer";

// The real function would leave the page and the test with it. As a mock it also records where the
// user would have gone.
vi.mock("../../common/utils/pages/openPage", () => ({ openPage: vi.fn(), reloadPage: vi.fn() }));

const PIN = "/welcome/verifyPhoneNumber/abc";

const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * The name runs across the small counter and the title, as both stand in the same heading.
 */
const step = (name: string) => expect.element(page.getByRole("heading", { name })).toBeVisible();

const Page = connectStore(WelcomeContainer, store);

async function open(): Promise<void> {
  await render(
    <Theme>
      <Page />
    </Theme>,
  );
  // Waits for the fetch, so the invitation is in the store before a test looks for the first step.
  await store.dispatch(WelcomeActions.Actions.FetchInvitation("abc"));
}

// One account has no number at all, the other has one that does not begin with 07.
test.each(["", "01632960123"])(
  "whoever has forgotten the password and has the number '%s' is sent to support",
  async (phoneNumber) => {
    startWith({ "get /welcome/invitations/abc": { code: "abc", phoneNumber, passwordReset: true } });
    await open();
    await expect.element(page.getByRole("link", { name: "support@vornalix.test" })).toBeVisible();
    await expect.element(button("Send PIN")).not.toBeInTheDocument();
  },
);

test("five steps lead to the account, and a refusal at the end keeps what was typed", async () => {
  // pop empties the list at the first save, so the second one gets undefined and falls through to
  // the success.
  const refusals = [{ success: false, error: "The service is being updated." }];
  const { requests } = startWith({
    "get /welcome/invitations/abc": { code: "abc", phoneNumber: "0123", fullname: "Ann Lee" },
    [`get ${PIN}`]: { challenge: "c1" },
    [`post ${PIN}`]: { success: true },
    "post /welcome/invitations/abc": () => refusals.pop() ?? { success: true, username: "ann@vornalix.test" },
    "post /login/authenticate": { success: true, targetUrl: "/doctor?id=1" },
  });
  await open();
  await expect.element(page.getByText("Ann Lee")).toBeVisible();

  // The number is still "0123", which is turned down without a request.
  await button("Send PIN").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("begins with 07");
  await page.getByLabelText("Mobile number").fill("07700900123");
  await button("Send PIN").click();

  await step("Step 2 of 5 Your PIN");
  // Typed without a click first, as the PIN field takes the focus. Five digits do not fit the
  // pattern, so Enter sends nothing.
  await userEvent.keyboard("12345{Enter}");
  // The invitation and the PIN request: neither the bad number nor the short PIN has added a
  // third.
  expect(requests).toHaveLength(2);
  await userEvent.keyboard("6{Enter}");

  await step("Step 3 of 5 Your password");
  await page.getByLabelText("New password").fill("Secret words 1");
  await page.getByLabelText("Repeat the password").fill("Secret words 2");
  await button("Next").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("not the same");
  await page.getByLabelText("Repeat the password").fill("Secret words 1");
  await button("Next").click();

  await step("Step 4 of 5 Your security questions");
  // The second question is left as it was suggested; only its answer is needed.
  await page.getByLabelText("First question").fill("When did it snow?");
  await page.getByLabelText("First answer").fill("1999");
  await page.getByLabelText("Second answer").fill("Rex");
  await button("Next").click();

  await step("Step 5 of 5 Terms and conditions");
  const accept = button("I accept the terms and conditions");
  await accept.click();
  await expect.element(page.getByText("The service is being updated.")).toBeVisible();
  // AcceptTAndC waits for this click; only when it ends is the accept button enabled again.
  await button("OK").click();
  await accept.click();
  // Polled, because the second save and the login have to finish before the page opens.
  await expect.poll(() => vi.mocked(openPage).mock.calls).toEqual([["/doctor?id=1"]]);
  // The last request is the login, so the second save is the one before it. The PIN has lost the
  // hyphen of its mask, and the password typed earlier has survived the refusal.
  expect(requests.at(-2)?.[1]).toMatchObject({
    verificationCode: "123456",
    password: "Secret words 1",
    question1: "When did it snow?",
    answer2: "Rex",
  });
});
