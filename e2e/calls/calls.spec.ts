/*
 * Plays both ends of a telephone consultation: the page acts as the referrer, while FarEnd sends
 * requests for whatever happens on the other side. The tests cover a call placed in the browser,
 * one dialled by telephone that nobody takes, and a call-back that runs out. They all use one
 * service, so the setup first ends a call there and then signs the referrer in. Steps within a
 * test build on each other, because the same call goes on through them.
 */
import { noticesOf } from "../noticesOf";
import { ReferrerPage } from "../pages/ReferrerPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openSession, signIn } from "../signIn";
import { FarEnd } from "./FarEnd";

/** It answers day and night. */
const SERVICE = "Gastroenterology";

test.beforeEach(async ({ page, request }) => {
  // Its only specialist on call is talking with somebody else.
  await new FarEnd(request, SERVICE).doWithCall("end");
  await signIn(page, "registrar");
});

test("a call is placed from the browser, answered, ended and rated", async ({ page, request, baseURL }) => {
  const farEnd = new FarEnd(request, SERVICE);
  const dialer = page.getByRole("dialog", { name: "VoIP Dialer" });
  // The session is opened on the request object that noticesOf receives next, so this has to come
  // first.
  await openSession(request, "oncall");
  const notices = await noticesOf(request, baseURL ?? "", "/topic/unclaimed/6");

  await test.step("the PIN makes the service ring", async () => {
    const wizard = await new WizardPage(page).choose(SERVICE, "Call Direct");
    await expect(page.getByText("VoIP ready")).toBeVisible();
    await wizard.button("Call Direct").click();
    await expect(dialer).toContainText(/Enter \d{3} \d{3} when prompted/);
    // Takes the digits out of the sentence, so "Enter 123 456 when prompted" gives "123 456",
    // typed below as 123456. Without a match the empty array and the default leave an empty string
    // instead of throwing.
    const [pin = ""] = /\d{3} \d{3}/.exec(await dialer.innerText()) ?? [];
    // The array goes on growing while the test runs. Its length is kept before the PIN is typed,
    // so that a larger one afterwards can be put down to the call.
    const told = notices.length;
    await page.keyboard.type(pin.replace(" ", ""));
    await expect(page.getByText("We are trying to connect you with an available specialist.")).toBeVisible();
    expect(notices.length).toBeGreaterThan(told);
  });

  await test.step("the referrer sees who answers", async () => {
    await farEnd.doWithCall("take");
    await expect(page.getByRole("region", { name: "Specialist" })).toContainText("Dev Anand");
    await expect(dialer).toBeHidden();
    await page.getByRole("button", { name: "View Full Profile" }).click();
    await page.getByRole("dialog", { name: "Profile of Dev Anand" }).getByRole("button", { name: "Close" }).click();
  });

  await test.step("it is hung up and rated", async () => {
    await page.getByRole("button", { name: "Hang Up" }).click();
    await page.getByRole("dialog").getByRole("button", { name: "Yes" }).click();
    await expect(page.getByText("Your consultation with Dev Anand has ended.")).toBeVisible();
    await page.getByRole("radio", { name: "4 stars" }).click();
    await expect(new ReferrerPage(page).rows("Margaret ELLISON").first()).toContainText("With specialist");
  });
});

test("without calls from the browser the telephone still works, and a call that nobody takes can be repeated", async ({
  page,
  request,
}) => {
  const farEnd = new FarEnd(request, SERVICE);
  // Calls from the browser are switched off before the wizard is opened, so the page has to show a
  // PIN for the telephone instead.
  await farEnd.do("voice", { state: "off" });
  await new WizardPage(page).choose(SERVICE, "Call Direct");
  // The anchors accept an element whose whole text is the PIN. The locator is looked up anew at
  // each use, so it also serves for the PIN shown after "Try again" and after the draft is
  // reopened.
  const pin = page.getByText(/^\d{3} \d{3}$/);
  await expect(pin).toBeVisible();
  await expect(page.getByText("VoIP ready")).toBeHidden();

  // The far end dials the PIN read from the page, which takes the telephone's part.
  await farEnd.do("dial", { pin: (await pin.innerText()).replace(" ", "") });
  await expect(page.getByText("We are trying to connect you")).toBeVisible();
  await farEnd.doWithCall("leave");
  await expect(page.getByText("Unfortunately no specialists at present are available")).toBeVisible();
  await page.getByRole("button", { name: "Try again" }).click();
  await expect(pin).toBeVisible();

  const referrerPage = new ReferrerPage(page);
  await page.getByRole("button", { name: "Show the sidebar" }).click();
  await referrerPage.area("Drafts").click();
  await expect(referrerPage.rows("Margaret ELLISON")).toContainText("Call not connected");
  await referrerPage.rows("Margaret ELLISON").click();
  await referrerPage.dialog.getByRole("button", { name: "Yes" }).click();
  await expect(pin).toBeVisible();
});

test("a call-back runs out and is asked for again", async ({ page, request }) => {
  const farEnd = new FarEnd(request, SERVICE);
  const referrerPage = new ReferrerPage(page);
  const wizard = await new WizardPage(page).choose(SERVICE, "Call Back");
  await wizard.button("Arrange a Call Back now").click();
  await referrerPage.dialog.getByRole("button", { name: "Yes" }).click();
  await expect(page.getByText("Call Back has you been arranged.")).toBeVisible();
  // If there is no call, id becomes 0 rather than the destructuring throwing, and the comparison
  // at the end of the test then fails.
  const [{ id } = { id: 0 }] = await farEnd.calls();

  // Makes the call 20 minutes older, so the test needn't wait for the request to run out.
  await farEnd.do("age", { id, minutes: 20 });
  await expect(referrerPage.dialog).toContainText("A specialist did not respond to your Call Back request");
  await referrerPage.dialog.getByText("Try Call Back again").click();
  // Accepts 19:00 to 19:59 as well as 20:00, because the new countdown may already have lost some
  // seconds.
  await expect(page.getByText(/^(19:\d\d|20:00) minutes remaining$/)).toBeVisible();
  // The list must hold exactly one entry with the earlier id: asking again revives the same call
  // and adds no second one.
  expect(await farEnd.calls()).toEqual([expect.objectContaining({ id, status: "CALLED" })]);
});
