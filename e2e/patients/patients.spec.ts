/*
 * One signed-in GP searches for patients, opens a record, starts a case from it and then follows a
 * link for a patient who has died. The steps share the page and its state: the new case gets its
 * patient from the record that the step before left open.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a patient is found and opened with their cases", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("Patients").click();

  await test.step("by a part of the name, or by the number", async () => {
    const search = page.getByRole("searchbox", { name: "Search patients" });
    // Part of a surname in small letters and a number with spaces must both lead to the same
    // patient. Each round ends by emptying the search and waiting for another patient's row, so
    // the next begins with the list restored.
    for (const words of ["okaf", "943 476 5870"]) {
      await search.fill(words);
      await search.press("Enter");
      // An array of one pattern asks for exactly one row, so a search that finds more people
      // fails.
      await expect(referrerPage.rows()).toHaveText([/Thomas OKAFOR/]);
      await search.fill("");
      await search.press("Enter");
      await expect(referrerPage.rows("George WHITLOCK")).toBeVisible();
    }
  });

  await test.step("the record holds the cases", async () => {
    await referrerPage.rows("George WHITLOCK").click();
    await expect(referrerPage.trail).toContainText("George Whitlock: 900-000-0017");
    await expect(page.getByText("2 Church Row, Little Moor NM9 8DL")).toBeVisible();
    await expect(referrerPage.rows("Dermatology").first()).toBeVisible();
  });

  await test.step("a new case begins with the patient who is open", async () => {
    await page.getByTitle("Start a new case").click();
    await expect(page.getByRole("region", { name: "New case" })).toContainText("WHITLOCK, George");
  });

  await test.step("a link for somebody who has died begins none", async () => {
    await page.goto("/doctor#/app/newcase/9000000106");
    await expect(referrerPage.dialog).toContainText("The patient has been recorded as deceased.");
    // The link's number must not be left in the field, from where a case could still be begun.
    await expect(page.getByRole("textbox", { name: "NHS number" })).toHaveValue("");
  });
});
