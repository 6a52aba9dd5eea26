/*
 * Two browser tests work on a specialist's rota, and both start from openNextWeek, which signs in,
 * opens the rota and moves it one week on. There the regular times stand on seven days, so the
 * tests count buttons by their exact name to see what a change has touched. The first test adds a
 * time that overlaps an existing one, and refuses and then accepts the question this raises. The
 * second adds and deletes a time by keyboard alone and follows the focus.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../road";
import { signIn } from "../signIn";

const WEEK = 7 * 24 * 60 * 60 * 1000;

/** Its week holds no time that is over, at whatever hour this runs. */
const inAWeek = () => new Date(Date.now() + WEEK).toLocaleDateString("en-GB", { timeZone: "Europe/London" });

const slots = (page: Page, name: string) => page.getByRole("button", { name, exact: true });

async function openNextWeek(page: Page): Promise<void> {
  await signIn(page, "specialist");
  await page.getByRole("link", { name: "My rota" }).click();
  await page.getByRole("button", { name: "Next" }).click();
  await expect(slots(page, "09:00 to 12:00").first()).toBeEnabled();
}

test("a time that lies over others takes their place only when the specialist agrees", async ({ page }) => {
  const questions: string[] = [];
  let agrees = false;
  // Once a listener is set, Playwright leaves native dialogs to it, and an unanswered one would
  // block the page. The flag is read when a dialog opens, so setting it later changes the next
  // answer.
  page.on("dialog", (dialog) => {
    questions.push(dialog.message());
    return agrees ? dialog.accept() : dialog.dismiss();
  });
  const form = page.getByRole("dialog", { name: "Add Availability Schedule" });
  await openNextWeek(page);
  await page.getByRole("button", { name: "Add timeslot" }).click();
  await form.getByLabel("Start Time").selectOption("10:00 AM");
  await form.getByLabel("End Time").selectOption("3:30 PM");
  await form.getByLabel("From Date").fill(inAWeek());
  await expect(form).toContainText(`until\u00a03:30 PM on ${inAWeek()}.`);

  await test.step("a refusal leaves the rota and the form as they were", async () => {
    await form.getByRole("button", { name: "Add Schedule" }).click();
    // The listener fills the array on its own, outside the order of the test, hence the polling.
    await expect.poll(() => questions).toEqual([expect.stringContaining("Would you like to overwrite them?")]);
    await expect(form.getByLabel("End Time")).toHaveValue("15:30");
    await expect(slots(page, "09:00 to 12:00")).toHaveCount(7);
  });

  agrees = true;
  await form.getByRole("button", { name: "Add Schedule" }).click();
  await expect(form).toBeHidden();
  await expect(slots(page, "10:00 to 15:30")).toBeVisible();
  // One day's morning gave way to 10:00 to 15:30, so 7 becomes 6.
  await expect(slots(page, "09:00 to 12:00")).toHaveCount(6);
  expect(questions).toHaveLength(2);
});

test("by keyboard a time is added, selected and deleted", async ({ page }) => {
  const { keyboard } = page;
  const form = page.getByRole("dialog", { name: "Add Availability Schedule" });
  const bin = page.getByRole("button", { name: "Delete timeslot" });
  await openNextWeek(page);

  await page.getByRole("button", { name: "Add timeslot" }).press("Enter");
  await expect(form.getByLabel("Start Time")).toBeFocused();
  // End picks the last start time, 11:30 PM, and the end time follows to midnight.
  await keyboard.press("End");
  await expect(form).toContainText("11:30 PM\u00a0until\u00a012:00 AM");
  await form.getByLabel("From Date").press("ControlOrMeta+a");
  await keyboard.type(inAWeek());
  await keyboard.press("Enter");
  await expect(form).toBeHidden();

  const added = slots(page, "23:30 to 00:00");
  await expect(bin).toBeDisabled();
  await added.press("Enter");
  await expect(added).toHaveAttribute("aria-pressed", "true");
  await bin.press("Enter");
  await expect(page.getByRole("dialog")).toContainText("Are you sure you want to delete this schedule?");
  await page.getByRole("dialog").getByRole("button", { name: "Yes" }).press("Enter");
  await expect(added).toBeHidden();
  await expect(page.locator(":focus"), "the focus stays in its day").toHaveRole("group");
  await expect(slots(page, "14:00 to 17:00")).toHaveCount(7);
});
