/*
 * Checks the management figures in real browsers: counts per service and practice, the case lists
 * behind them, the release of reports and the ordering of datasets. Each test signs its people in,
 * reads a starting count or case from the page, acts through page objects and compares what is
 * shown afterwards. Order matters throughout, as a count noted too late would already contain the
 * change that is to be measured. The last test uses downloadCases for both of its roles.
 */
import { readFile } from "node:fs/promises";
import type { Page } from "@playwright/test";
import { FarEnd } from "../calls/FarEnd";
import { newestMessage } from "../outbox";
import { type Counts, FiguresPage } from "../pages/FiguresPage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { addressOf } from "../pages/SignInPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { pressNextSlip } from "../pressNextSlip";
import { expect, test } from "../road";
import { openBrowser, openSession } from "../signIn";

const MANAGER = "rheumatology.manager@nhs.net";

/**
 * Lists are reached by appending to these addresses: SERVICE with "/cases" gives
 * /services?id=13#/analytics/cases. The part after # therefore has to stay last, without a closing
 * slash.
 */
const SERVICE = "/services?id=13#/analytics";
const PRACTICE = "/practices?id=8#/analytics";

/** What has changed, and nothing else. */
const plus = (noted: Counts, more: Counts): Counts =>
  Object.fromEntries(
    Object.entries(noted).map(([name, counts]) => [
      name,
      counts.map((count, place) => count + (more[name]?.[place] ?? 0)),
    ]),
  );

test("a call and a written case change the figures of service and practice by one each", async ({
  browser,
  baseURL,
}) => {
  // Four people work here one after another, so slow() triples the time limit.
  test.slow();
  const open = (who: string) => openBrowser(browser, baseURL, who);
  const sides = [
    {
      figures: new FiguresPage(await open(MANAGER)),
      address: SERVICE,
      total: "Total assigned/connected cases",
      person: "Helena Voss",
    },
    {
      figures: new FiguresPage(await open("quayside")),
      address: PRACTICE,
      total: "Total cases",
      person: "Niall Corrigan",
    },
  ];
  const gp = new ReferrerPage(await open("quaygp"));
  const helena = new SpecialistPage(await open("joints"));
  // The far end speaks through the GP's session and needs that browser open first. The call is
  // left before the figures are noted, so whatever this changes is already in the starting counts.
  const farEnd = new FarEnd(gp.page.request, "Rheumatology");
  // Somebody else's.
  await farEnd.doWithCall("leave");

  // Promise.all keeps the order of the sides: noted[0] belongs to the service and noted[1] to the
  // practice, and the comparison at the end pairs them by this index.
  const noted = await test.step("the managers note their figures", async () =>
    Promise.all(
      sides.map(async ({ figures, address, total }) => {
        await figures.page.goto(address);
        const summary = await figures.counts(total);
        await figures.openTab("Case status");
        return { summary, status: await figures.counts("Completed") };
      }),
    ));

  const written = await test.step("a GP asks in writing, and is answered", async () => {
    await gp.closeGreeting();
    const wizard = new WizardPage(gp.page);
    await wizard.findPatient("9000003806");
    await wizard.chooseService("Saltmarsh Hospital", "Rheumatology");
    await wizard.button("Gout").click();
    await wizard.chooseOption("dEvedude");
    await gp.page.getByRole("textbox", { name: "Your question" }).fill("Colchicine beside a statin?");
    // The number is needed twice: the specialist finds the case by it now, and the lists are
    // searched for it at the end.
    const id = await wizard.send();
    await helena.start(id).click();
    await helena.sendAdvice("Half the dose, for a week.");
    return id;
  });

  const called = await test.step("the GP calls, and gets a report on the call", async () => {
    await gp.page.goto("/doctor");
    const wizard = new WizardPage(gp.page);
    await wizard.findPatient("9000003806");
    await wizard.chooseService("Saltmarsh Hospital", "Rheumatology");
    await wizard.button("Swollen joints").click();
    await wizard.button("Hot joint").click();
    await wizard.chooseOption("Call Direct");
    await wizard.callDirect();
    await farEnd.doWithCall("take");
    await expect(helena.openCase).toContainText("You are in a live call.");
    // Read while the call's case is still open at the specialist's. The first run of digits
    // counts, so a badge "Case 412" would give "412".
    const id = /\d+/.exec(await helena.badge.innerText())?.[0] ?? "";
    await farEnd.doWithCall("end");
    await helena.sendAdvice("Please send her to the ward.");
    return id;
  });

  for (const [place, { figures, address, total, person }] of sides.entries()) {
    await test.step(`exactly these two are new in ${address}`, async () => {
      const { summary = {}, status = {} } = noted[place] ?? {};
      await figures.openTab("Analytics");
      // The numbers are added by position: a total noted as [7, 4] is expected as [9, 4], since a
      // missing place adds nothing. Counts that aren't named here must stay as they were.
      const both = { [total]: [2], "Direct Call cases": [1], "dEvedude cases": [1] };
      // The whole table is compared, so a case that also turns up under a wrong heading fails the
      // test. Polling gives the page time to catch up.
      await expect.poll(() => figures.counts(total)).toEqual(plus(summary, both));

      await figures.openTab("Case status");
      // The first count stays and the second grows by two, one for each case: [1, 5] becomes [1,
      // 7]. The person must have a row already, because plus takes its names from the noted
      // figures alone.
      await expect.poll(() => figures.counts("Completed")).toEqual(plus(status, { [person]: [0, 2], Total: [0, 2] }));
      await figures.count(`Completed, ${person}`).click();
      for (const id of [written, called]) await expect(figures.row(id)).toBeVisible();

      await figures.openTab("Data");
      await figures.listCases("Direct Call", /^Calls connected/);
      await expect(figures.row(called)).toContainText(person);
      await figures.listCases("dEvedude", /^Cases assigned/);
      await expect(figures.row(written)).toContainText(person);
    });
  }
});

test("a manager gives an unclaimed case to a specialist, who finds it in their worklist", async ({
  browser,
  baseURL,
}) => {
  const figures = new FiguresPage(await openBrowser(browser, baseURL, MANAGER));
  const helena = new SpecialistPage(await openBrowser(browser, baseURL, "joints"));
  // A locator is looked up anew at each use, so this one gives the count before the assignment
  // and, further down, the count after it.
  const unclaimed = figures.count("Specialist report not yet completed, unassigned");
  await figures.page.goto(`${SERVICE}/cases`);
  const count = Number(await unclaimed.innerText());
  await unclaimed.click();
  const id = await figures.firstCase();
  await figures.assign(id, "Helena Voss");

  await expect(figures.row(id)).toBeHidden();
  await expect(unclaimed).toHaveText(String(count - 1));
  // Unlike the unassigned count, this one isn't compared with an earlier value: it holds if the
  // specialist starts without such a case.
  await expect(figures.count("Specialist report not yet completed, Helena Voss")).toHaveText("1");
  // Her page was opened before the assignment and isn't reloaded here.
  await expect(helena.complete(id)).toBeVisible();
});

test("a practice manager releases one report into the GP system, and none that slips into its place", async ({
  page,
}) => {
  const figures = new FiguresPage(page);
  const release = page.getByRole("button", { name: "Release to EMIS" });
  const waiting = figures.count("EMIS, Niall Corrigan");
  const released: string[] = [];
  // Counts the requests themselves, because a second release might not be noticed in what the page
  // shows.
  page.on("request", (sent) => sent.url().includes("/approveEmisReport/") && released.push(sent.url()));
  await openSession(page.request, "quayside");
  await page.goto(`${PRACTICE}/cases`);
  const count = Number(await waiting.innerText());
  await waiting.click();
  const id = await figures.firstCase();

  // The released case leaves the list while the mouse is on the next one already.
  let letGo = (): void => {};
  const isAimed = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // Set after the list was read, so its first load isn't held up. Later requests to this address
  // wait until letGo settles isAimed.
  await page.route("**/emisReportApproval?*", (route) => isAimed.then(() => route.continue()));
  // Measured before the click, while the second button is still in its first place. One at 600,
  // 240 is later aimed at with 605, 245, just inside its corner.
  const { x, y } = (await release.nth(1).boundingBox()) ?? { x: 0, y: 0 };
  await release.first().click();
  await expect(waiting).toHaveText(String(count - 1));
  await page.mouse.move(x + 5, y + 5);
  // Has to come before letGo, as the list may move at once after that.
  await pressNextSlip(page);
  letGo();
  await expect(figures.row(id)).toBeHidden();
  // A press that landed on the next case would add a second address and fail here.
  expect(released).toEqual([expect.stringContaining(id)]);
});

test("a dataset comes by e-mail and opens for its orderer alone; NHS numbers need a right", async ({
  page,
  browser,
  baseURL,
}) => {
  const manager = new FiguresPage(page);
  const analyst = new FiguresPage(await openBrowser(browser, baseURL, "performance"));
  await openSession(page.request, MANAGER);
  for (const { page } of [manager, analyst]) await page.goto(`${SERVICE}/data`);

  await test.step("the manager gets all cases of the list, with their patients' numbers", async () => {
    const id = await manager.firstCase();
    await manager.orderDataset("Including NHS Number");
    await expect(page.getByText("The report is being generated.")).toBeVisible();
    const { link = "" } = await newestMessage(page, MANAGER);
    // With the flag m the number may begin any line, and \b keeps case 12 from matching 123. The
    // dot doesn't cross lines, so the NHS number must stand in the same row.
    expect(await downloadCases(page, link)).toMatch(new RegExp(`^"?${id}\\b.*900-000-\\d{4}`, "m"));
    // The analyst is signed in too, yet the manager's link doesn't exist for him.
    expect((await analyst.page.request.get(link)).status()).toBe(404);
  });

  await test.step("the analyst hears that these numbers are not for him, and gets the cases without", async () => {
    await analyst.orderDataset("Including NHS Number");
    const refusal = analyst.dialog.filter({ hasText: "You may not order datasets with NHS numbers." });
    await refusal.getByRole("button", { name: "OK" }).click();
    await analyst.orderDataset("Including NHS Number");
    await expect(analyst.page.getByText("The report is being generated.")).toBeVisible();
    const { link = "" } = await newestMessage(page, addressOf("performance"));
    const cases = await downloadCases(analyst.page, link);
    // Checked first, since an empty file would hold no NHS numbers either.
    expect(cases).toContain("Case ID");
    expect(cases).not.toContain("900-000-");
  });
});

/** From the page to which the mail leads. */
async function downloadCases(page: Page, link: string): Promise<string> {
  await page.goto(link);
  const cases = page.getByRole("link", { name: "Download the cases" });
  // Waiting starts before the click, or a quick download could be missed.
  const [download] = await Promise.all([page.waitForEvent("download"), cases.click()]);
  // path() itself waits until the download is complete.
  return readFile(await download.path(), "utf8");
}
