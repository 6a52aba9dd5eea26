/*
 * Takes a practice or a right away from somebody who is at work, and checks what their open page
 * does about it. The change comes from a second session, either another browser or the request
 * fixture, and the page under test is not reloaded to learn of it. Work that was not finished must
 * not vanish: text can be copied, a call may run to its end, and a tab for another practice is
 * left alone. The id of the person concerned is read through page.request, which shares its
 * cookies with the page.
 */
import type { APIRequestContext } from "@playwright/test";
import { FarEnd } from "../calls/FarEnd";
import { PracticePage } from "../pages/PracticePage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser, openSession, signIn } from "../signIn";
import { showOneTab, turnTo } from "../turnTo";

const LETTER = "The tablets suit you.";

/**
 * The answer depends on whose session the given context holds. For the person under test pass
 * page.request; the request fixture would name whoever was signed in there.
 */
async function idOfSignedIn(request: APIRequestContext): Promise<number> {
  return (await (await request.get("/user/current")).json()).user.id;
}

test("a GP who is removed from the practice sees nothing of it, can copy the letter, and finds all again on return", async ({
  page,
  browser,
  baseURL,
}) => {
  const gp = new ReferrerPage(page);
  const chooser = page.getByRole("dialog", { name: "Select role and organisation" });
  const letter = page.getByRole("textbox", { name: "Text of the letter" });
  // The manager needs a browser of their own, since a second page in the same context would share
  // the GP's session.
  const manager = new PracticePage(await openBrowser(browser, baseURL, "practice"));

  await signIn(page, "referrer");
  await gp.closeGreeting();
  await gp.area("Patients").click();
  await gp.rows("George WHITLOCK").getByRole("button", { name: "Letter" }).click();
  await gp.dialog.getByRole("button", { name: "Confirm" }).click();
  await letter.fill(LETTER);

  await manager.person("Amelia Hart").click();
  await manager.page.getByRole("button", { name: "Remove user" }).click();
  await manager.page.getByRole("button", { name: "Remove from practice" }).click();

  // Nothing was clicked in the GP's page since the letter was written, so the chooser has to come
  // up by itself.
  await expect(chooser).toContainText("You no longer work for Abbey Lane Surgery.");
  await expect(chooser).toContainText("You are not assigned to any organisations.");
  // A plain string would have to equal the whole value. The pattern lets other text stand around
  // the letter in the field that is offered for copying.
  await expect(chooser.getByRole("textbox")).toHaveValue(new RegExp(LETTER));
  // Only what can be seen is counted. The patient's name may stay in the page behind the chooser,
  // and the letter does come back from there further down.
  await expect(page.getByText("George WHITLOCK").filter({ visible: true })).toHaveCount(0);

  const data = {
    "practice-id": 1,
    selected: await idOfSignedIn(page.request),
    ifAddUser: true,
    doctorRole: true,
  };
  // The manager's session puts the GP back into practice 1. The chooser must then go away without
  // a reload, and the letter must be there as it was written.
  await expect(await manager.page.request.post("/api/admin/doctors/associate", { data })).toBeOK();
  await expect(chooser).toBeHidden();
  await expect(letter).toHaveValue(LETTER);
  // The value alone would also match a field that is still hidden, so both are checked.
  await expect(letter).toBeVisible();
});

test("the tab of the practice that was lost leads to the other one, whose own tab goes on", async ({
  page,
  context,
  request,
}) => {
  await showOneTab(context);
  await openSession(page.request, "partner");
  const otherPage = await context.newPage();
  await Promise.all([page.goto("/demo/outbox"), otherPage.goto("/demo/outbox")]);
  await turnTo(page);
  // The two tabs share one session but name different practices in their addresses: 2 in page, 3
  // in otherPage.
  await Promise.all([page.goto("/doctor?id=2#/patients"), otherPage.goto("/doctor?id=3#/patients")]);
  await expect(new ReferrerPage(page).rows().first()).toBeVisible();
  await turnTo(otherPage);
  await expect(new ReferrerPage(otherPage).header).toContainText("Castle Hill");

  await openSession(request, "admin");
  // The admin is signed in at request, while page.request still belongs to the partner, so this is
  // the id of the one to be removed.
  const userId = await idOfSignedIn(page.request);
  await expect(await request.post(`/api/admin/practices/2/users/${userId}/removeFromPractice`)).toBeOK();
  // The tab of practice 3 is used before anyone turns back to the tab of practice 2. Its practice
  // was not touched, so it must go on working with no dialog in the way.
  await new ReferrerPage(otherPage).area("Inbox").click();
  await expect(new ReferrerPage(otherPage).trail).toContainText("Inbox");
  await expect(otherPage.getByRole("dialog")).toBeHidden();

  await turnTo(page);
  const chooser = page.getByRole("dialog", { name: "Select role and organisation" });
  await expect(chooser).toContainText("You no longer work for Brook Street Practice.");
  await chooser.getByRole("button", { name: "Castle Hill Medical Centre" }).click();
  // This tab was opened with id=2. The choice moves it to id=3, the practice that the other tab
  // works for as well.
  await expect(page).toHaveURL(/\/doctor\?id=3/);
  await expect(new ReferrerPage(page).header).toContainText("Castle Hill");
});

test("a call goes on to its end, and then the page closes", async ({ page, request }) => {
  const farEnd = new FarEnd(request, "Gastroenterology");
  await farEnd.doWithCall("end");
  await signIn(page, "registrar");
  const wizard = await new WizardPage(page).choose("Gastroenterology", "Call Direct");
  await expect(page.getByText("VoIP ready")).toBeVisible();
  await wizard.button("Call Direct").click();
  const dialer = page.getByRole("dialog", { name: "VoIP Dialer" });
  await expect(dialer).toContainText(/Enter \d{3} \d{3} when prompted/);
  // The check above has to come first, because innerText reads the dialog once and does not wait
  // for the PIN. A PIN shown as "123 456" is typed as 123456.
  const [pin = ""] = /\d{3} \d{3}/.exec(await dialer.innerText()) ?? [];
  await page.keyboard.type(pin.replace(" ", ""));
  await expect(page.getByText("We are trying to connect you with an available specialist.")).toBeVisible();
  // The far end takes the call only after the waiting message was seen, so that message can't be
  // missed.
  await farEnd.doWithCall("take");
  await expect(page.getByRole("region", { name: "Specialist" })).toContainText("Dev Anand");

  await openSession(request, "practice");
  const userId = await idOfSignedIn(page.request);
  await expect(await request.post(`/api/admin/practices/1/users/${userId}/removeFromPractice`)).toBeOK();
  // The removal has been accepted by the server, but the page only gives notice of it and leaves
  // the conversation alone. The chooser is expected after the call was hung up and not before.
  await expect(page.getByText("This page closes at the end of your conversation.")).toBeVisible();
  await page.getByRole("button", { name: "Hang Up" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Yes" }).click();
  await expect(page.getByRole("dialog", { name: "Select role and organisation" })).toBeVisible();
});

test("a manager who may not design forms any more leaves the designer, and can copy what was changed", async ({
  page,
  request,
}) => {
  await openSession(page.request, "group");
  await page.goto("/practices?id=6#/admin/forms");
  await page.getByRole("button", { name: "New form" }).click();
  await page.getByRole("dialog").getByRole("textbox").fill("Foot care");
  await page.keyboard.press("Enter");
  // No button is pressed to save this name, so it is the change that would be lost and that the
  // notice has to offer.
  await page.getByRole("textbox", { name: "Name", exact: true }).fill("Foot care at home");

  await openSession(request, "granary");
  const userId = await idOfSignedIn(page.request);
  const right = `/api/admin/practices/6/users/${userId}/configureReferralForms`;
  // The right is withdrawn by a form post, where values travel as text, hence "false" in quotes.
  await expect(await request.post(right, { form: { canConfigureReferralForms: "false" } })).toBeOK();
  const notice = page.getByRole("dialog", { name: "Alert" });
  await expect(notice).toContainText("Your rights at this practice have changed");
  await expect(notice.getByRole("textbox")).toHaveValue(/Foot care at home/);
  await notice.getByRole("button", { name: "OK" }).click();
  // Being at the administration comes first. In the designer the section would be hidden too, and
  // the last check would say nothing about the right.
  await expect(page).toHaveURL(/#\/admin$/);
  await expect(new PracticePage(page).section("Referral Form Configuration")).toBeHidden();
});
