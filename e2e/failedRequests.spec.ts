import { expect, test } from "./road";
import { signIn } from "./signIn";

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
    if (route.request().resourceType() !== "xhr") return route.continue();
    failures += 1;
    return route.fulfill({ status: 401, body: "" });
  });
  await page.goto("/doctor");

  await expect.poll(() => failures).toBeGreaterThan(1);
  await expect.poll(() => failures - questions.length, "failures not asked about").toBe(0);
  expect(new Set(questions)).toEqual(new Set(["Your session has timed-out. Please login again."]));
  await expect(page).toHaveURL(/\/doctor/);
});

test("a missing right is told in the application's own alert", async ({ page }) => {
  await signIn(page, "referrer");
  await expect(page.getByText("Amelia Hart")).toBeVisible();

  await page.route("**/user/current*", (route) => route.fulfill({ status: 403, body: "" }));
  await page.reload();
  const alert = page.getByRole("dialog", { name: "Alert" });
  await expect(alert).toContainText("You don't have permission to complete this operation");

  await page.keyboard.press("Enter");
  await expect(alert).toBeHidden();
});
