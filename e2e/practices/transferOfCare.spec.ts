/*
 * Browser tests of the settings that send a practice its reports by way of a mailbox. The first
 * goes through their whole course: an unknown mailbox, a known one, its owner's confirmation, a
 * report, and the same report sent again. Its steps depend on each other, and the id that the
 * report step yields is what the audit step searches for. The second lets the settings of one
 * practice fail to load and checks that nothing of the practice shown before stays on the page.
 */
import type { Page } from "@playwright/test";
import { answerAsSpecialist } from "../cases/answerAsSpecialist";
import { confirmFromOutbox } from "../outbox";
import { expect, test } from "../road";
import { signIn } from "../signIn";

const MAILBOX = "N81901HC001";

const organisation = (page: Page, name: string) => page.getByRole("treeitem", { name });
const mailbox = (page: Page) => page.getByRole("textbox", { name: "MESH mailbox ID" });
const save = (page: Page) => page.getByRole("button", { name: "Save", exact: true });

/**
 * Leaves the tree open at the practices of one group. A click fails when its locator finds several
 * elements, so only one "Practices" may match at that point.
 */
async function openPracticesOf(page: Page, group: string): Promise<void> {
  await signIn(page, "everything");
  await page.getByRole("tab", { name: "Integration", exact: true }).click();
  await organisation(page, group).click();
  await organisation(page, "Practices").click();
}

test("a practice gets its reports once it has confirmed its mailbox, and each can be sent there again", async ({
  page,
  browser,
  baseURL,
}) => {
  // Counts the messages to the mailbox: splitting gives one piece more than there are matches, so
  // no match gives 1 - 1 = 0 and two matches give 3 - 1 = 2.
  const waiting = async () => (await (await page.request.get("/meshQueue")).text()).split(`to ${MAILBOX}`).length - 1;
  // The owner and the specialist act in this context, so the first page keeps its own session
  // throughout.
  const elsewhere = await browser.newContext({ baseURL });
  let id = "";

  await test.step("an unknown mailbox is not saved", async () => {
    await openPracticesOf(page, "Northmoor ICB");
    await organisation(page, "Abbey Lane Surgery").click();
    await mailbox(page).fill("NOBODY");
    await page.getByRole("textbox", { name: "Workflow ID" }).fill("TOC_REPORT");
    await page.getByRole("textbox", { name: "Email" }).fill("abbey-lane@nhs.net");
    await save(page).click();
    await page.getByRole("button", { name: "Switch On" }).click();
    await expect(page.getByText("Mailbox not found.")).toBeVisible();
  });

  await test.step("a known one is, and waits for its owner", async () => {
    await mailbox(page).fill(MAILBOX);
    await save(page).click();
    await page.getByRole("button", { name: "Switch On" }).click();
    await expect(page.getByText("Awaiting confirmation")).toBeVisible();
    await confirmFromOutbox(page, elsewhere, MAILBOX);
  });

  await test.step("a specialist's report arrives there", async () => {
    id = await answerAsSpecialist(elsewhere.request, "Sam Rowntree", "An emollient twice a day.");
    // The report may reach the queue after the answer has returned, hence the polling.
    await expect.poll(waiting).toBe(1);
  });

  await test.step("and is sent again from the audit", async () => {
    await page.getByRole("tab", { name: "Message Audit" }).click();
    await page.getByRole("searchbox").fill(id);
    await page.keyboard.press("Enter");
    await expect(page.getByText("Found 1 items")).toBeVisible();
    await page.getByRole("button", { name: "(send again)" }).click();
    await expect(page.getByText("The ITK3 Message has been resent.")).toBeVisible();
    // The first message still counts, so sending again makes it 2.
    await expect.poll(waiting).toBe(2);
  });
});

test("settings that did not load leave nothing that could be saved for the wrong practice", async ({ page }) => {
  const address = "**/getPracticeToCIntegrationConfig/10";
  await openPracticesOf(page, "Saltmarsh ICB");
  await organisation(page, "Quayside Surgery").click();
  // Another practice's mailbox is on the page first; without it there would be nothing that could
  // wrongly stay behind.
  await expect(mailbox(page)).toHaveValue("N81908HC001");

  // Only the request that ends in 10 fails, and only from here on, when the first practice has
  // loaded.
  await page.route(address, (route) => route.fulfill({ status: 500 }));
  await organisation(page, "Lighthouse Lane Surgery").click();
  await expect(page.getByRole("dialog")).toContainText("Fetch practice config data failure!");
  await page.getByRole("button", { name: "OK" }).click();
  await expect(mailbox(page)).toBeHidden();
  await expect(page.getByRole("button", { name: /^(Edit|Save)$/ })).toBeHidden();

  // Without this, "Try again" would meet the same 500. The value then has to be that of the second
  // practice, N81910HC001, not N81908HC001.
  await page.unroute(address);
  await page.getByRole("button", { name: "Try again" }).click();
  await expect(mailbox(page)).toHaveValue("N81910HC001");
});
