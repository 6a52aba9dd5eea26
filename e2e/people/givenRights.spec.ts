/*
 * An administrator creates a user, gives her one right at one practice, fails to raise their own
 * rights and finally closes her account. Two pages are open side by side, the administrator's and
 * the newcomer's, so that what one does can be seen in the other. The order matters: her page must
 * still be signed in when the account is closed.
 */
import { AccountSetUp } from "../pages/AccountSetUp";
import { PracticePage } from "../pages/PracticePage";
import { SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a new user sees what an administrator has given, who can't give themselves more", async ({
  page,
  browser,
  baseURL,
}) => {
  // A context of its own has its own cookies, so her sign-in does not replace the administrator's.
  const newcomer = await (await browser.newContext({ baseURL })).newPage();
  const yes = page.getByRole("button", { name: "Yes" });
  const choose = async (field: string, option: string) => {
    await page.getByRole("combobox", { name: field }).click();
    // The options are sought on the whole page and not inside the field. As the same title may
    // stand elsewhere too, the latest in the document is taken.
    await page.getByTitle(option, { exact: true }).last().click();
  };
  const open = async (user: string) => {
    await page.getByRole("searchbox", { name: "Search users" }).fill(user);
    await page.keyboard.press("Enter");
    await page.getByRole("row", { name: user }).getByRole("button", { name: user }).click();
  };

  await test.step("the administrator creates the account and sends the invitation", async () => {
    await signIn(page, "users");
    await page.getByRole("button", { name: "Add User" }).click();
    await page.getByRole("textbox", { name: "First Name" }).fill("Iris");
    await page.getByRole("textbox", { name: "Surname" }).fill("Fenn");
    await page.getByRole("textbox", { name: "Username / E-mail Address" }).fill("iris.fenn@vornalix.test");
    await page.getByRole("button", { name: "Save" }).click();
    await page.getByRole("button", { name: "Not invited" }).click();
    await yes.click();
    // "Invited" without exact would also match "Not invited", and the check could pass before
    // anything was sent.
    await expect(page.getByRole("button", { name: "Invited", exact: true })).toBeVisible();
  });

  await test.step("and lets her see a practice's figures", async () => {
    await page.getByRole("combobox", { name: "Select an organisation" }).fill("Granary Road");
    await page.getByTitle("Granary Road Surgery").click();
    await choose("Roles: of the new organisation", "Access analytics reports");
    await page.getByRole("button", { name: "Add the rights" }).click();
    // The 6 in the row's name comes back as id=6 in the address where the newcomer lands.
    await expect(page.getByRole("row", { name: "6 Granary Road Surgery" })).toContainText("Access analytics reports");
  });

  await test.step("she sets up the account, and finds these alone", async () => {
    await new AccountSetUp(newcomer).complete("iris.fenn@vornalix.test", "07700900321");
    const practice = new PracticePage(newcomer);
    await expect(newcomer).toHaveURL(/\/practices\?id=6#\/analytics$/);
    await expect(practice.section("Analytics")).toBeVisible();
    // One link in the navigation: the right to the figures has brought no other section with it.
    await expect(practice.header.getByRole("navigation").getByRole("link")).toHaveCount(1);
  });

  await test.step("the administrator does not become one of the whole system", async () => {
    await open("Malcolm Pryce");
    await choose("Roles: System", "System Administrator");
    await expect(page.getByRole("dialog", { name: "Alert" })).toContainText("You don't have permission");
    await page.getByRole("button", { name: "OK" }).click();
    // After the refusal the page is loaded afresh, so the tabs follow from the rights as saved.
    // The array of one asks for "Users" and nothing beside it.
    await page.reload();
    await expect(page.getByRole("tab")).toHaveText(["Users"]);
  });

  await test.step("and closes her account, which ends her work at once", async () => {
    // Listening starts before the account is closed. With no listener Playwright dismisses a
    // dialog by itself, and the message could not be read.
    const told = newcomer.waitForEvent("dialog");
    await open("Iris Fenn");
    await page.getByRole("button", { name: "Enabled", exact: true }).click();
    await yes.click();
    const question = await told;
    expect(question.message()).toBe("Your session has timed-out. Please login again.");
    // An open dialog holds up the page, so it must be answered before the sign-in form can be
    // looked for.
    await question.accept();
    await expect(new SignInPage(newcomer).emailAddress).toBeVisible();
  });
});
