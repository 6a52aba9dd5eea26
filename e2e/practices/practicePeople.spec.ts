/*
 * Browser tests of how a practice's people get their permissions. The first follows one GP from
 * invitation through account, second permission level and closed service to the log; its steps
 * build on each other and have to run in this order, with manager and GP signed in side by side in
 * separate contexts. The second puts two practices into two tabs of one context, which share a
 * session, and makes a different change in each. It then reloads both to see that neither change
 * went to the other practice.
 */
import { AccountSetUp } from "../pages/AccountSetUp";
import { PracticePage } from "../pages/PracticePage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openSession, signIn } from "../signIn";
import { showOneTab, turnTo } from "../turnTo";

const HOSPITAL = "Northmoor General Hospital";
const PATIENT = "9434765919";

test("a GP from the invitation to the services that the practice leaves open", async ({ page, browser, baseURL }) => {
  test.slow();
  // A context of her own has its own cookies, so she and the manager stay signed in at the same
  // time.
  const gp = await (await browser.newContext({ baseURL })).newPage();
  const wizard = new WizardPage(gp);
  const manager = new PracticePage(page);
  const { dialog } = manager;
  // A locator is looked up anew at each use, so it can be named here before she has been invited.
  const person = manager.person("Freya Lindholm");

  await test.step("the manager invites her", async () => {
    await signIn(page, "granary");
    await page.getByRole("button", { name: "Add a user to this group" }).click();
    await page.getByRole("menuitem", { name: "Invite a new user to Vornalix" }).click();
    await dialog.getByRole("textbox", { name: "First name" }).fill("Freya");
    await dialog.getByRole("textbox", { name: "Last name" }).fill("Lindholm");
    await dialog.getByRole("textbox", { name: "Email address" }).fill("freya.lindholm@vornalix.test");
    await dialog.getByRole("combobox", { name: "Job title" }).fill("General Medical");
    await page.keyboard.press("Enter");
    await dialog.getByRole("combobox", { name: "Permission level" }).press("ArrowDown");
    await page.keyboard.press("Enter");
    await dialog.getByRole("button", { name: "Invite" }).click();
    await expect(person).toContainText("Pending");
  });

  await test.step("she sets up the account, and may send cases to cardiologists", async () => {
    await new AccountSetUp(gp).complete("freya.lindholm@vornalix.test", "07700900321");
    await wizard.findPatient(PATIENT);
    await wizard.button(HOSPITAL).click();
    // The starting point for the later step: Cardiology has to be on offer now, or its absence
    // then would say nothing about the change.
    await expect(wizard.button("Cardiology")).toBeVisible();
  });

  await test.step("she also becomes an administrator, whose page she finds in her header", async () => {
    const administration = new PracticePage(gp).section("Practice administration");
    await expect(administration).toBeHidden();
    await manager.tab("Permissions").click();
    await person.getByRole("button", { name: "Clinician" }).click();
    await page.getByRole("menuitem", { name: "Admin" }).click();
    await expect(person).toContainText("Clinician, Admin");
    // Her page is not reloaded in between, so the new permission has to reach it while it is open.
    await expect(administration).toBeVisible();
  });

  await test.step("the practice closes a service to her", async () => {
    await manager.tab("Available services").click();
    await page.getByRole("button", { name: "Freya Lindholm" }).click();
    // One click takes the tick away, which the summary then counts as one exception.
    await page.getByRole("checkbox", { name: "Cardiology" }).click();
    await page.getByRole("button", { name: "Save changes" }).click();
    await expect(page.getByRole("button", { name: "Freya Lindholm" })).toContainText("All services except 1 service");

    // After a reload the wizard starts anew, so the patient and the hospital have to be chosen
    // again.
    await gp.reload();
    await wizard.findPatient(PATIENT);
    await wizard.button(HOSPITAL).click();
    // A list that has not come yet would also lack Cardiology. Another service is awaited first,
    // so that the next line looks at a loaded list.
    await expect(wizard.button("Gastroenterology")).toBeVisible();
    await expect(wizard.button("Cardiology")).toBeHidden();
  });

  await test.step("every step is in the log", async () => {
    await manager.tab("Audit trail").click();
    await manager.tab("Configuration").click();
    for (const change of [
      "Freya Lindholm belongs to the practice",
      "Freya Lindholm is invited to set up the account",
      "Freya Lindholm has the permission level Admin",
      "Freya Lindholm may send cases to all services except Cardiology",
    ]) {
      // Filtering by row ties the name to the change: the same name elsewhere in the table would
      // not do.
      await expect(page.getByRole("row").filter({ hasText: change })).toContainText("Mara Whitlock");
    }
  });
});

test("two tabs with two practices: every change reaches the one in its tab's address", async ({ page, context }) => {
  await showOneTab(context);
  // Requests of the page share the cookies of its context, so this one session serves both tabs.
  await openSession(page.request, "group");
  const [granaryRoad, heronWay] = [page, await context.newPage()];
  await Promise.all([granaryRoad.goto("/demo/outbox"), heronWay.goto("/demo/outbox")]);
  await turnTo(granaryRoad);
  // The addresses differ in the practice's id, 6 and 7, while the cookies are the same: only the
  // address tells which practice a tab stands for.
  await Promise.all([granaryRoad.goto("/practices?id=6#/admin"), heronWay.goto("/practices?id=7#/admin")]);

  // Each tab ticks a different box, so a change that lands in the wrong practice shows up as a
  // missing tick in one and a surplus tick in the other.
  const grids = [
    { tab: granaryRoad, practice: "Granary Road Surgery", ticked: "Notify when a new user is added" },
    { tab: heronWay, practice: "Heron Way Practice", ticked: "Notify when a user is locked out" },
  ];
  // Waits for the practice's own heading before it opens the tab, and returns the person's row.
  // Both rounds below use it, as a reload leads back to the start of the page.
  const openGrid = async ({ tab, practice }: (typeof grids)[number]) => {
    await turnTo(tab);
    await expect(tab.getByRole("heading", { name: practice })).toBeVisible();
    const practicePage = new PracticePage(tab);
    await practicePage.tab("Permissions").click();
    return practicePage.person("Desmond Achebe");
  };
  for (const grid of grids) {
    const row = await openGrid(grid);
    // The person's record is pushed to both pages, whichever has the session.
    await context.request.post("/user/setCurrentManagingPractice", { form: { practiceId: "6" } });
    // The session has just been set to practice 6. For the second tab, which shows 7, a change
    // that followed the session instead of the address would go to the wrong practice.
    await row.getByRole("checkbox", { name: grid.ticked }).click();
    await expect(row.getByRole("checkbox", { name: grid.ticked })).toBeChecked();
  }
  // A second round, begun only after both changes: the reload shows what was stored, not what the
  // page remembers.
  for (const grid of grids) {
    await turnTo(grid.tab);
    await grid.tab.reload();
    const row = await openGrid(grid);
    await expect(row.getByRole("checkbox", { name: grid.ticked })).toBeChecked();
    // Exactly one tick: a second one would be the change made in the other tab.
    await expect(row.getByRole("checkbox", { checked: true })).toHaveCount(1);
  }
});
