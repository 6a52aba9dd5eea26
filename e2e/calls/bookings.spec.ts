/*
 * Takes a booking through its cancellation in the referrer's pages, and checks that finished
 * bookings stay out of the list until a checkbox asks for them. The cancellation runs in one
 * dialog: a wrong name keeps its button disabled, a request made to fail leaves the typed name in
 * place, and a repeat goes through. The two tests sign in as different users and share nothing.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a booking is cancelled by typing one's name", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const { dialog } = referrerPage;
  await signIn(page, "locum");
  await referrerPage.area("My Bookings 1").click();
  await page.getByRole("article").getByRole("button", { name: "Cancel" }).click();
  await expect(dialog).toContainText("confirm you wish to cancel the booking with Samuel Osei");

  await test.step("another name does not do", async () => {
    await page.keyboard.type("Samuel Osei");
    await expect(dialog.getByRole("button", { name: "Done" })).toBeDisabled();
  });

  await test.step("one's own does, and stays where it was typed until the booking is cancelled", async () => {
    // With times set to 1 just the first cancel request is aborted. The first Enter therefore ends
    // in the error message, while the last one finds the route used up and reaches the server.
    await page.route("**/consultation/cancelBooking", (route) => route.abort(), { times: 1 });
    // fill replaces the other name that the step before left in the field.
    await dialog.getByRole("textbox").fill("sofia marin");
    await page.keyboard.press("Enter");
    await expect(page.getByText("Unable to complete your request, please try again")).toBeVisible();
    await page.keyboard.press("Enter");
    await expect(dialog.getByRole("textbox")).toHaveValue("sofia marin");
    await page.keyboard.press("Enter");
    await expect(dialog).toContainText("The booking has been canceled");
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(dialog).toBeHidden();
  });

  await expect(page.getByText("You have no bookings")).toBeVisible();
  await expect(referrerPage.area("My Bookings")).toBeHidden();
});

test("bookings that are over are shown when asked for", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("My Bookings").click();
  // Waits for a booking that must be listed, since the hidden check below would also pass on a
  // list that is still empty.
  await expect(page.getByRole("article").filter({ hasText: "William TUDOR" })).toBeVisible();

  // The s flag lets the dot match line breaks, as the two texts may stand on separate lines of the
  // article.
  const completed = page.getByRole("article").filter({ hasText: /Heart failure.*Margaret ELLISON/s });
  await expect(completed).toBeHidden();
  await page.getByRole("checkbox", { name: "Show completed" }).check();
  await expect(completed).toBeVisible();
});
