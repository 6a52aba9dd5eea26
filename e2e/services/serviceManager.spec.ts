/*
 * Three tests cover who may do what in a service. The first follows one account from the manager's
 * form through the set-up by mail to its removal, with manager and specialist side by side in
 * separate sessions. The second checks where users with few or no rights arrive. The third puts
 * two services into two tabs of one session and makes sure that a change goes to the service in
 * the tab's address, even when the session has been switched to the other.
 */
import { AccountSetUp } from "../pages/AccountSetUp";
import { ServicePage } from "../pages/ServicePage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser, openSession, signIn } from "../signIn";
import { showOneTab, turnTo } from "../turnTo";

const NEWCOMER = { name: "Freya Lindholm", email: "freya.lindholm@vornalix.test", phone: "07700900321" };

test("a specialist from the new account to the removal", async ({ page, browser, baseURL }) => {
  test.slow();
  const manager = new ServicePage(page);
  // A context of its own shares no cookies with the manager's page, so the newcomer starts out
  // signed in as nobody.
  const specialist = await (await browser.newContext({ baseURL })).newPage();
  const { name, email, phone } = NEWCOMER;

  await test.step("the manager makes an account", async () => {
    await signIn(page, "manager");
    await manager.section("Service Administration").click();
    await page.getByRole("button", { name: "Add a new user" }).click();
    await manager.enter("First Name", "Freya");
    await manager.enter("Surname", "Lindholm");
    await manager.enter("Job Title", "Registrar");
    await manager.enter("E-mail Address", email);
    await manager.dialog.getByRole("button", { name: "Create" }).click();
    // The account counts as "Invited" until the set-up from the mail is complete. The third step
    // then finds it as "On-boarded".
    await expect(manager.person(name)).toContainText("Invited");
  });

  await test.step("the specialist sets it up from the mail, and finds the service's inbox", async () => {
    await new AccountSetUp(specialist).complete(email, phone);
    await expect(new SpecialistPage(specialist).sharedInbox).toBeVisible();
  });

  await test.step("a right reaches the specialist's open page", async () => {
    const analytics = new ServicePage(specialist).section("Service Analytics");
    // The section must be missing before the right is granted. Nothing reloads the specialist's
    // page afterwards, so its appearance shows that the change was brought to the open page.
    await expect(analytics).toBeHidden();
    await manager.section("Service Administration").click();
    await expect(manager.person(name)).toContainText("On-boarded");
    await manager.choose(name);
    await page.getByRole("button", { name: "Click to grant the use of the reporting dashboard to this user" }).click();
    await expect(analytics).toBeVisible();
  });

  await test.step("whoever removes somebody enters their own name", async () => {
    // The name asked for is that of the manager, not of the person removed. "Nadia" alone is
    // refused, while "  nadia RAHMAN " passes: the full name is needed, but capitals and outer
    // spaces don't matter.
    for (const [typed, isRight] of [
      ["Nadia", false],
      ["  nadia RAHMAN ", true],
    ] as const) {
      await page.getByRole("button", { name: "Remove" }).click();
      await manager.dialog.getByRole("textbox").fill(typed);
      await manager.dialog.getByRole("button", { name: "Done" }).click();
      // The right name brings no error to close, and the check after the loop sees that the person
      // is gone.
      if (isRight) continue;
      await expect(manager.dialog).toContainText("The name you have entered did not match our record.");
      await manager.dialog.getByRole("button", { name: "OK" }).click();
      await expect(manager.person(name)).toBeVisible();
    }
    await expect(manager.person(name)).toBeHidden();
  });
});

test("the page opens with what its user may see", async ({ page, browser, baseURL }) => {
  await signIn(page, "analyst");
  // An analyst is led straight to the analytics, and is not shown the administration.
  await expect(page).toHaveURL(/\/services\?id=1#\/analytics$/);
  await expect(new ServicePage(page).section("Service Administration")).toBeHidden();

  const withoutRights = await openBrowser(browser, baseURL, "secretary");
  await withoutRights.goto("/services?id=1");
  const { dialog } = new ServicePage(withoutRights);
  await expect(dialog).toContainText("You do not have any service permission.");
  await dialog.getByRole("button", { name: "OK" }).click();
  await expect(dialog).toContainText("Select role and organisation");
});

test("two tabs with two services: every change reaches the one in its tab's address", async ({ page, context }) => {
  await showOneTab(context);
  await openSession(page.request, "directorate");
  // Both tabs belong to one context and so share its cookies and its session. Only their addresses
  // tell the two services apart.
  const [cardiology, endocrinology] = [page, await context.newPage()];
  await Promise.all([cardiology.goto("/demo/outbox"), endocrinology.goto("/demo/outbox")]);
  await turnTo(cardiology);
  await Promise.all([
    cardiology.goto("/services?id=2#/admin/users"),
    endocrinology.goto("/services?id=7#/admin/users"),
  ]);

  const roles = [
    [cardiology, "Cardiology", "Echo on call"],
    [endocrinology, "Endocrinology", "Thyroid on call"],
  ] as const;
  // Each round ends by setting the session to service 2, after the new role has shown up.
  // Endocrinology, with id=7 in its address, therefore adds its role while the session names
  // Cardiology.
  for (const [tab, service, role] of roles) {
    await turnTo(tab);
    await expect(tab.getByRole("heading", { name: service })).toBeVisible();
    await tab.getByRole("button", { name: "Configure user roles" }).click();
    await tab.getByPlaceholder("Name of new role").fill(role);
    await tab.keyboard.press("Enter");
    await expect(tab.getByRole("dialog").getByText(role)).toBeVisible();
    // The person's record is pushed to both pages, whichever has the session.
    await context.request.post("/user/setCurrentManagingService", { form: { departmentId: "2" } });
  }
  // The second loop starts after both roles are stored, and the reload makes each tab fetch its
  // list afresh.
  for (const [tab, service, role] of roles) {
    await turnTo(tab);
    await tab.reload();
    await expect(tab.getByRole("heading", { name: service })).toBeVisible();
    await tab.getByRole("button", { name: "Configure user roles" }).click();
    const dialog = tab.getByRole("dialog");
    await expect(dialog.getByText(role)).toBeVisible();
    // The search gives the role of the other tab: for "Echo on call" it is "Thyroid on call". Its
    // absence is checked after the tab's own role is visible, when the list is sure to be filled.
    await expect(dialog.getByText(roles.find(([, , other]) => other !== role)?.[2] ?? "")).toBeHidden();
  }
});
