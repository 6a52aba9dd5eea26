/*
 * Makes requests fail by routing them and checks what the user is told and how the page recovers.
 * An ended session and a missing right each have a test of their own. The others share one course:
 * `badGateway` answers for the server, the page shows an alert, the route is taken away, and
 * `tryAgain` presses until nothing is missing.
 */
import type { Page, Route } from "@playwright/test";
import { expect, test } from "./road";
import { openSession, signIn } from "./signIn";

const ALL_REQUESTS = /\/(user|consultation)\//;

test("an ended session asks once for every request that fails, and stays on the page when refused", async ({
  page,
}) => {
  await signIn(page, "referrer");
  // A question of the page that is being left would get in the way.
  await page.goto("about:blank");

  const questions: string[] = [];
  page.on("dialog", (dialog) => {
    questions.push(dialog.message());
    dialog.dismiss();
  });
  let failures = 0;
  await page.route(ALL_REQUESTS, (route) => {
    // Only what the page's scripts fetch is to fail. Documents and other resources under these
    // addresses go through, or the page might not open.
    if (route.request().resourceType() !== "fetch") return route.continue();
    failures += 1;
    return route.fulfill({ status: 401, body: "" });
  });
  await page.goto("/doctor");

  // With a single failure the test couldn't tell one question for each request from one question
  // in all.
  await expect.poll(() => failures).toBeGreaterThan(1);
  // Polled because a question may come a little after its failure.
  await expect.poll(() => failures - questions.length, "failures not asked about").toBe(0);
  // As a set, repeated questions count as one, so this says that all had the same wording.
  expect(new Set(questions)).toEqual(new Set(["Your session has timed-out. Please login again."]));
  await expect(page).toHaveURL(/\/doctor/);
});

test("a missing right is told in the application's own alert", async ({ page }) => {
  await signIn(page, "referrer");
  await expect(page.getByText("Amelia Hart")).toBeVisible();

  // Routed after the page has come up once, so that the reload is the first to meet the refusal.
  await page.route("**/user/current*", (route) => route.fulfill({ status: 403, body: "" }));
  await page.reload();
  const alert = page.getByRole("dialog", { name: "Alert" });
  await expect(alert).toContainText("You don't have permission to complete this operation");

  await page.keyboard.press("Enter");
  await expect(alert).toBeHidden();
});

const badGateway = (route: Route): Promise<void> => route.fulfill({ status: 502, body: "" });

/** Opens it for a referrer, whose greeting may come before anything or never. */
async function openList(page: Page, address: string): Promise<void> {
  const greeting = page.getByRole("dialog", { name: "Welcome back to Vornalix" });
  // Playwright runs this when the greeting is in the way of an action, so no test has to wait for
  // a dialog that may not come.
  await page.addLocatorHandler(greeting, () => greeting.getByRole("button", { name: "Close" }).last().click());
  await openSession(page.request, "referrer");
  await page.goto(`/doctor#/${address}`);
}

/** Until nothing is missing any more; news from the server may bring some of it first. */
async function tryAgain(page: Page): Promise<void> {
  const retry = page.getByRole("button", { name: "Try again" });
  // The button may vanish between the count and the click. The short timeouts end such a pass
  // quickly, and `toPass` begins another, which finds nothing to press and succeeds.
  await expect(async () => {
    if (await retry.count()) await retry.first().click({ timeout: 1000 });
    await expect(retry).toHaveCount(0, { timeout: 1000 });
  }).toPass();
}

/**
 * `what` is used both in the test's title and in the expected alert, so it has to be the page's
 * own word. `row` is a text that stands for a loaded list.
 */
const LISTS: [what: string, address: string, requests: string, row: string][] = [
  ["cases", "consultations/completed", "**/consultation?*", "Priya RAMAN"],
  ["bookings", "consultations/bookings", "**/consultation?*", "Show completed"],
  ["patients", "patients", "**/patients?*", "Date of birth"],
  ["files", "documents", "**/api/images?*", "Today"],
  ["correspondence", "correspondence", "**/consultation/correspondence", "Recipients"],
  ["virtual consultations", "virtualconsultations", "**/patients/virtualConsultations", "Duration"],
];

for (const [what, address, requests, row] of LISTS) {
  test(`a referrer's ${what} that could not be loaded come after another try`, async ({ page }) => {
    // In place before the page opens, so that the very first request fails.
    await page.route(requests, badGateway);
    await openList(page, address);
    await expect(page.getByRole("alert")).toContainText(`The ${what} could not be loaded.`);

    await page.unroute(requests);
    await tryAgain(page);
    await expect(page.getByRole("main").getByText(row).first()).toBeVisible();
    await expect(page.getByRole("alert")).toBeHidden();
  });
}

test("another page that fails does not leave the former one's cases under its number", async ({ page }) => {
  await openList(page, "consultations/completed");
  const cases = page.getByRole("main").getByRole("row");
  // Row 0 is passed over; the text of the next one is kept to tell the two pages apart.
  const first = (await cases.nth(1).textContent()) ?? "";

  await page.route("**/consultation?*", badGateway);
  await page.getByRole("main").getByRole("button", { name: "Next" }).click();
  await expect(page.getByRole("alert")).toContainText("The cases could not be loaded.");
  await expect(cases).toHaveCount(0);

  await page.unroute("**/consultation?*");
  await tryAgain(page);
  // The number is "1" on the second page, so the counting starts at 0.
  await expect(page.getByRole("combobox", { name: "Page" })).toHaveValue("1");
  await expect(cases.nth(1)).not.toHaveText(first);
});

test("each part of a specialist's home that could not be loaded says so, and comes after another try", async ({
  page,
}) => {
  const requests = "**/api/specialist/dashboard*";
  const inbox = page.getByRole("heading", { name: /^Shared inbox/ });
  await page.route(requests, badGateway);
  await openSession(page.request, "specialist");
  await page.goto("/specialist");
  // No number may be shown while the count is unknown; 0 would be a false statement.
  await expect(inbox).toHaveText("Shared inbox");
  // One request owes the headline, the bookings and the latest reports; the inbox and the worklist have their own.
  await expect(page.getByRole("button", { name: "Try again" })).toHaveCount(5);

  await page.unroute(requests);
  await tryAgain(page);
  await expect(inbox).toHaveText("Shared inbox (23)");
  await expect(page.getByRole("heading", { name: /^My worklist \(\d+\)$/ })).toBeVisible();
});
