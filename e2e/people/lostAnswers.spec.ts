/*
 * Lets the server carry out a change while the browser sees the request for it fail, then checks
 * that the page still shows the change and leaves no dialog open. Tests arm loseAnswer after the
 * form is filled and before the click that sends the request, because the route catches one
 * matching request and is then gone. Where a test loses two answers, it arms the route a second
 * time. The last test adds a colleague in a browser of their own, so that edits from two sessions
 * meet at one account.
 */
import type { Page } from "@playwright/test";
import { PracticePage } from "../pages/PracticePage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { ServicePage } from "../pages/ServicePage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

const EMAIL = "freya.lindholm@vornalix.test";

/** The server does what the next such request asks for, and nobody hears of it. */
const loseAnswer = (page: Page, address: RegExp) =>
  page.route(
    address,
    async (route) => {
      // This sends the request on and waits for the response, so the change is made before the
      // page hears anything. With the abort alone the server would never get the request, and
      // there would be nothing for the page to find.
      await route.fetch();
      // To the page this is a failed connection, not an answer with an error status, so it can't
      // tell whether the change was made.
      await route.abort();
    },
    { times: 1 },
  );

/** Whom the page has made, and no word of a failure. */
async function expectNewcomer(page: Page): Promise<void> {
  // The row is waited for first, since it shows that the page has found the account in spite of
  // the failure. Only then does a missing dialog say something: neither the form nor a message is
  // left over.
  await expect(page.getByRole("row", { name: "Freya Lindholm" })).toBeVisible();
  await expect(page.getByRole("dialog")).toBeHidden();
}

test("a new account whose answer was lost is there: in a service", async ({ page }) => {
  const manager = new ServicePage(page);
  await signIn(page, "manager");
  await manager.section("Service Administration").click();
  await page.getByRole("button", { name: "Add a new user" }).click();
  await manager.enter("First Name", "Freya");
  await manager.enter("Surname", "Lindholm");
  await manager.enter("Job Title", "Registrar");
  await manager.enter("E-mail Address", EMAIL);
  // The end of the pattern matters. It fits /departments/2/users but not the same address with a
  // query or a longer path, so a request of that kind can't use up the one loss meant for the
  // creation.
  await loseAnswer(page, /\/departments\/\d+\/users$/);
  await manager.dialog.getByRole("button", { name: "Create" }).click();
  await expectNewcomer(page);
});

test("a new account whose answer was lost is there: in a practice", async ({ page }) => {
  const { dialog } = new PracticePage(page);
  await signIn(page, "granary");
  await page.getByRole("button", { name: "Add a user to this group" }).click();
  await page.getByRole("menuitem", { name: "Invite a new user to Vornalix" }).click();
  await dialog.getByRole("textbox", { name: "First name" }).fill("Freya");
  await dialog.getByRole("textbox", { name: "Last name" }).fill("Lindholm");
  await dialog.getByRole("textbox", { name: "Email address" }).fill(EMAIL);
  await dialog.getByRole("combobox", { name: "Job title" }).fill("General Medical");
  await page.keyboard.press("Enter");
  await dialog.getByRole("combobox", { name: "Permission level" }).press("ArrowDown");
  await page.keyboard.press("Enter");
  // Armed as late as possible, when the only step left is the click on Invite.
  await loseAnswer(page, /\/practices\/\d+\/users$/);
  await dialog.getByRole("button", { name: "Invite" }).click();
  await expectNewcomer(page);

  // So is a reminder that was turned on for her.
  const reminder = page.getByRole("checkbox", { name: "Automatically send a reminder every 7 days" });
  // The first route was spent on the invitation, so the reminder needs one of its own.
  await loseAnswer(page, /updateSendOnBoardingReminder$/);
  await reminder.click();
  await expect(reminder).toBeChecked();
  await expect(page.getByRole("dialog")).toBeHidden();
});

test("training mode is on once it was chosen, and off once it was left, also when the answer is lost", async ({
  page,
}) => {
  const { userMenu, dialog } = new ReferrerPage(page);
  const leave = page.getByRole("button", { name: "Leave training mode" });
  await signIn(page, "locum");
  // Switching on and switching off use the same address. Each route lasts for one request, so this
  // one is used up by the switch into training mode and a second is armed for the way out.
  await loseAnswer(page, /toggleTrainingMode$/);
  await userMenu.click();
  await page.getByRole("menuitem", { name: "Training mode" }).click();
  await expect(leave).toBeVisible();
  await loseAnswer(page, /toggleTrainingMode$/);
  // The wait starts before the click, or the failure could go by before anybody listens for it.
  const lost = page.waitForEvent("requestfailed", (request) => request.url().endsWith("toggleTrainingMode"));
  await leave.click();
  // Without this wait the checks below could pass between the click and the failure, and would
  // miss a button or a message that comes back because of it.
  await lost;
  await expect(leave).toBeHidden();
  await expect(dialog).toBeHidden();
});

test("two administrators at one account: what each has changed holds, also when an answer is lost", async ({
  page,
  browser,
  baseURL,
}) => {
  await signIn(page, "users");
  await page.getByRole("button", { name: "Add User" }).click();
  await page.getByRole("textbox", { name: "First Name" }).fill("Freya");
  await page.getByRole("textbox", { name: "Surname" }).fill("Lindholm");
  await page.getByRole("textbox", { name: "Username / E-mail Address" }).fill(EMAIL);
  await page.getByRole("textbox", { name: "Mobile number" }).fill("+447700900321");
  await loseAnswer(page, /\/api\/admin\/users\/$/);
  await page.getByRole("button", { name: "Save" }).click();
  // The Edit button shows that the page has moved on from the form to the saved account, although
  // the answer to Save never came.
  await expect(page.getByRole("button", { name: "Edit" })).toBeVisible();
  await expect(page.getByRole("dialog")).toBeHidden();

  // The colleague opens the account before the edits below, and so starts with the old number and
  // the old surname.
  const colleague = await openBrowser(browser, baseURL, "everything");
  await colleague.getByRole("tab", { name: "Users" }).click();
  await colleague.getByRole("searchbox", { name: "Search users" }).fill("Freya Lindholm");
  await colleague.keyboard.press("Enter");
  await colleague.getByRole("row", { name: "Freya Lindholm" }).getByRole("button").first().click();
  // The number was entered as +447700900321 and is shown in its national form, with 0 in place of
  // +44.
  await expect(colleague.getByRole("textbox", { name: "Mobile number" })).toHaveValue("07700900321");

  await test.step("one changes the number, the other the surname", async () => {
    // The edits are made in turn: page saves the new number first, then the colleague saves a
    // surname from a view that was opened with the old number.
    for (const [each, field, text] of [
      [page, "Mobile number", "07700900654"],
      [colleague, "Surname", "Lindholm-Hart"],
    ] as const) {
      await each.getByRole("button", { name: "Edit" }).click();
      await each.getByRole("textbox", { name: field }).fill(text);
      await each.getByRole("button", { name: "Save" }).click();
      await expect(each.getByRole("button", { name: "Edit" })).toBeVisible();
    }
    // This is where a lost edit would show. If the colleague's save wrote back everything their
    // page had loaded, 07700900654 would have become 07700900321 again.
    await expect(colleague.getByRole("textbox", { name: "Mobile number" })).toHaveValue("07700900654");
  });

  await test.step("both disable the account", async () => {
    // The route belongs to page alone, which comes first in the loop, so only its answer is lost.
    // The colleague's page still offers Enabled and disables an account that is disabled already;
    // that must end in the same state, without a dialog.
    await loseAnswer(page, /\/status$/);
    for (const each of [page, colleague]) {
      await each.getByRole("button", { name: "Enabled", exact: true }).click();
      await each.getByRole("button", { name: "Yes" }).click();
      await expect(each.getByRole("button", { name: "Disabled", exact: true })).toBeVisible();
      await expect(each.getByRole("dialog")).toBeHidden();
    }
  });
});
