/*
 * Cuts a page off from the server in several ways and checks what its user is told and what is
 * kept. Two tests run on Playwright's clock and cut the live channel through `LiveChannels`; both
 * have to be set up before signing in, so that the page starts under their control. The third lets
 * one script fail, first like a bad network and then like a file that is gone after an update.
 */
import type { CaseListEntry } from "../src/js/common/records/cases/CaseRecord";
import { LiveChannels } from "./liveChannels";
import { FormDesignerPage } from "./pages/FormDesignerPage";
import { ReferrerPage } from "./pages/ReferrerPage";
import { expect, test } from "./road";
import { openSession, signIn } from "./signIn";

test("a red dot says that the live channel is cut, until it is back with what was missed", async ({
  page,
  request,
}) => {
  const referrerPage = new ReferrerPage(page);
  const drafts = referrerPage.area("Drafts");
  await page.clock.install();
  const channels = await LiveChannels.of(page);

  await test.step("a connected page shows no dot", async () => {
    await signIn(page, "locum");
    await channels.expectCount(1);
    await drafts.click();
    await expect(referrerPage.rows()).toHaveCount(1);
    await expect(referrerPage.connectionLost).toBeHidden();
  });

  await test.step("the dot stays for half a minute", async () => {
    await channels.cut();
    await expect(referrerPage.connectionLost).toBeVisible();
    // 25 seconds pass here and 5 more in the last step, which makes the 30 after which the channel
    // is opened again.
    await page.clock.fastForward("00:25");
    await expect(referrerPage.connectionLost).toBeVisible();
  });

  await test.step("meanwhile the draft is deleted on another computer", async () => {
    await openSession(request, "locum");
    const { cases } = (await (await request.get("/consultation?drafts=true")).json()) as { cases: CaseListEntry[] };
    // Deleted in a second session while the channel is cut, so the page can't hear of it until it
    // is connected again.
    await expect(await request.post("/consultation/delete", { form: { id: cases[0]?.id ?? 0 } })).toBeOK();
  });

  await test.step("then exactly one channel is back, and the page is up to date", async () => {
    await page.clock.fastForward("00:05");
    await expect(referrerPage.connectionLost).toBeHidden();
    await expect(page.getByText("You have no cases in draft.")).toBeVisible();
    // With no draft left the name has no number either.
    await expect(drafts).toHaveAccessibleName("Drafts");
    await channels.expectToStay(1);
  });
});

test("no press is lost while the page asks for what it has missed", async ({ page }) => {
  await page.clock.install();
  const channels = await LiveChannels.of(page);
  await signIn(page, "manager");
  const designer = new FormDesignerPage(page);
  await designer.open();
  await channels.expectCount(1);
  await expect(designer.fields).not.toHaveCount(0);
  // The later expectations count from here, whatever number of fields the form starts with.
  const count = await designer.fields.count();

  // Keeps the answer back until `answer` is called, so that both presses fall between the page's
  // question and the reply.
  let answer = (): void => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const service = /\/departments\/\d+\?/;
  await page.route(service, (route) => isAnswered.then(() => route.continue()));
  await channels.cut();
  await page.getByRole("button", { name: "Add Field" }).hover();
  // The click is split in two: the button goes down before the page asks and comes up while the
  // answer is due. If asking replaced the button in between, the press would be lost.
  await page.mouse.down();
  const asked = page.waitForRequest(service);
  await page.clock.fastForward("00:30");
  await asked;
  await page.mouse.up();
  await expect(designer.fields).toHaveCount(count + 1);
  // The focus has to be on the button still, so that Enter adds a second field.
  await page.keyboard.press("Enter");
  await expect(designer.fields).toHaveCount(count + 2);

  const answered = page.waitForResponse(service);
  answer();
  await answered;
  // The late answer was asked for before either field was added, and must not wipe them out.
  await expect(designer.fields).toHaveCount(count + 2);
});

test("a page that was left open through an update tells what has been sent, and that it has to be loaded again", async ({
  page,
}) => {
  let isUpdated = false;
  // The flag is read at each request. Before the update the script fails as on a broken network,
  // afterwards with 404.
  await page.route(/\/assets\/toasts-/, (route) => (isUpdated ? route.fulfill({ status: 404 }) : route.abort()));
  const told: string[] = [];
  // Accepting is what lets the page go on; the messages are kept for the expectations below.
  page.on("dialog", async (box) => {
    told.push(box.message());
    await box.accept();
  });
  await signIn(page, "registrar");
  const { dialog } = new ReferrerPage(page);

  await test.step("a script that a bad network keeps away is no reason to load it again", async () => {
    const tried = page.waitForEvent("requestfailed", (request) => /toasts-/.test(request.url()));
    await page.getByRole("button", { name: /Invite patient to send images/ }).click();
    await tried;
    await dialog.getByRole("textbox", { name: /NHS number/i }).fill("9434765919");
    await dialog.getByRole("button", { name: "Confirm" }).click();
    await dialog.getByRole("textbox", { name: "Mobile phone number" }).fill("07700900555");
    await page.keyboard.press("Enter");
    expect(told).toEqual([]);
  });

  await test.step("after the update an invitation goes out, and its sender hears of it", async () => {
    isUpdated = true;
    // The wait has to begin before the click, since the page loads itself again afterwards.
    const loaded = page.waitForEvent("load");
    await dialog.getByRole("button", { name: "Invite" }).click();
    await expect(page.getByText("Invitation sent!")).toBeVisible();
    await loaded;
    // Exactly one message, so the page neither asks twice nor loads again in silence.
    expect(told).toEqual([expect.stringContaining("has to be loaded again")]);
    await expect(page.getByRole("button", { name: /Invite patient to send images/ })).toBeVisible();
  });
});
