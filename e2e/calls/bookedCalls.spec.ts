/*
 * Follows a booked call and a Live Chat from the GP's browser to the specialist's. In the first
 * test the saved booking's id links the steps: `FarEnd` moves that call on, and both browsers must
 * show the result. In the second, the id is read from the text shown to the GP and looked for
 * among the specialist's bookings.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";
import { FarEnd } from "./FarEnd";

test("a GP books a call with a specialist, holds it in its time and ends it", async ({ browser, baseURL }) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const farEnd = new FarEnd(gp.page.request, "Dermatology");
  // Only a starting value: the server's answer replaces it in the first step, and the later steps
  // post it as their form.
  let booked = { id: 0 };

  await test.step("a quarter of an hour tomorrow", async () => {
    const wizard = await new WizardPage(gp.page).choose("Rashes and eczema", "Book a specialist to call");
    const days = gp.page.getByRole("group", { name: "Days of Samuel Osei" });
    // Counts from zero, so this is the second day that can still be chosen.
    await days.locator("button:not([aria-disabled=true])").nth(1).click();
    await gp.dialog.getByRole("button", { name: "09:15 Available" }).click();
    await gp.dialog.getByRole("button", { name: "Book", exact: true }).click();
    // Set up before "Yes" is clicked, because the answer could otherwise arrive before anybody
    // listens.
    const saved = gp.page.waitForResponse("**/saveSpecialistBookingTimesInParticularDate");
    // The question can stand beside the booking dialog, so `last()` takes the later of the two.
    await gp.dialog.last().getByRole("button", { name: "Yes" }).click();
    booked = (await (await saved).json()).consultationBooking.consultation;
    await expect(gp.page.getByText("You have now booked a call for 15 minutes")).toBeVisible();
    await wizard.button("Go back").click();
    // Going back doesn't undo the booking. The dialog says so, and its own "Go back" then leads on
    // to the choice of where the report goes.
    await expect(gp.dialog).toContainText("Your booking stands");
    await gp.dialog.getByRole("button", { name: "Go back" }).click();
    await expect(wizard.heading("Select where the completed specialist report should be sent")).toBeVisible();
  });

  await test.step("its time has come", async () => {
    // Makes the booked time arrive, so the test needn't wait until tomorrow.
    await farEnd.do("due", booked);
    await gp.page.getByRole("button", { name: "Show the sidebar" }).click();
    await gp.area("My Bookings").click();
    await gp.page.getByRole("button", { name: "Make Call" }).click();
    await gp.page.getByRole("region", { name: "New case" }).getByRole("button", { name: "Call Direct" }).click();
    const dialer = gp.page.getByRole("dialog", { name: "VoIP Dialer" });
    await expect(dialer).toContainText(/Enter \d{3} \d{3} when prompted/);
    // `innerText` is read just once, which is enough because the line above has waited for the
    // digits. A prompt with "482 913" gives that as `pin`, typed below as "482913".
    const [pin = ""] = /\d{3} \d{3}/.exec(await dialer.innerText()) ?? [];
    await gp.page.keyboard.type(pin.replace(" ", ""));
    await expect(gp.page.getByText("We are trying to connect you")).toBeVisible();
    await farEnd.do("take", booked);
    await expect(samuel.openCase).toContainText("You are in a live call.");
    // The number shows that the specialist is in this very booking and not in some other call.
    await expect(samuel.badge).toHaveText(`Case ${booked.id}`);
  });

  await test.step("and is over", async () => {
    await farEnd.do("end", booked);
    // One end of the call must show on both sides: as a notice to the specialist and as a rating
    // for the GP.
    await expect(samuel.openCase).toContainText("The call has ended.");
    await expect(gp.page.getByRole("radio", { name: "4 stars" })).toBeVisible();
  });
});

test("a Live Chat is written after its time was booked, and is the chosen specialist's", async ({
  browser,
  baseURL,
}) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const wizard = await new WizardPage(gp.page).choose("Rashes and eczema", "Chat to a specialist on line now");
  await gp.page.getByRole("listitem").filter({ hasText: "Samuel Osei" }).getByRole("button").first().click();
  await gp.page.getByRole("textbox", { name: "Your question" }).fill("A rash since Monday");
  await wizard.button("Send").click();
  // The lookbehind leaves the label out: "ID: 1043" gives "1043".
  const [id = ""] = /(?<=ID: )\d+/.exec(await gp.page.getByText(/has been sent/).innerText()) ?? [];

  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  // Listens before the navigation that causes the request.
  const bookings = samuel.page.waitForResponse(/bookings=true/);
  await samuel.page.goto("/specialist#/consultations/bookings");
  await expect(samuel.page.getByText("Margaret ELLISON").first()).toBeVisible();
  // Looks in the raw answer, where the id stands as a bare number: `"id":1043`. The name seen on
  // the page wouldn't tell which of a patient's cases it is.
  expect(await (await bookings).text()).toContain(`"id":${id}`);
});
