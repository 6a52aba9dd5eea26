/*
 * Specialists take up cases in three ways here: from a shared inbox, by accepting an invitation,
 * and by a telephone call that comes in while another case is open. Each person is signed in
 * through open, in a separate browser context. The tests use the /demo/call address to find
 * waiting cases and to set off what would come from outside, and then watch the page react. Counts
 * and case numbers carry over from step to step, so the order of the steps matters.
 */
import type { Browser } from "@playwright/test";
import { SpecialistPage } from "./pages/SpecialistPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

/**
 * The answers of /demo/call are only cast to this type, so nothing checks their fields at run
 * time.
 */
type Waiting = { id: number; status: string; callback: boolean; service: string };

/** In a browser of their own. */
async function open(browser: Browser, baseURL: string | undefined, who: string): Promise<SpecialistPage> {
  const page = await (await browser.newContext({ baseURL })).newPage();
  await signIn(page, who);
  return new SpecialistPage(page);
}

// Whoever answers a video call needs a camera and a microphone.
test.use({
  // The other launch options are kept, but args replaces any list set elsewhere. The first flag
  // supplies a made-up camera and microphone, the second answers the browser's request for
  // permission.
  launchOptions: async ({ launchOptions }, use) => {
    const args = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"];
    await use({ ...launchOptions, args });
  },
});

test("two specialists work from one shared inbox", async ({ browser, baseURL }) => {
  const samuel = await open(browser, baseURL, "specialist");
  const leila = await open(browser, baseURL, "colleague");
  await expect(samuel.sharedInbox).toHaveText("Shared inbox (23)");
  await expect(leila.sharedInbox).toHaveText("Shared inbox (23)");
  // The case number is the first run of digits in the label of the first case. Both specialists
  // then try to start that same case.
  const [id = ""] = /\d+/.exec((await samuel.page.getByRole("article").first().getAttribute("aria-label")) ?? "") ?? [];

  await test.step("one claims a case, and whoever is later is refused", async () => {
    // The colleague's requests for the inbox are held until letGo is called. Her page goes on
    // offering the case that Samuel has claimed, and so her click can come too late.
    let letGo = (): void => {};
    const isClaimed = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    // The colleague's page has not heard of it yet.
    await leila.page.route("**/dashboardShareInbox?*", (route) => isClaimed.then(() => route.continue()));
    await samuel.start(id).click();
    await expect(samuel.openCase).toContainText(`Case ${id}`);
    await leila.start(id).click();
    // The refusal has to show while her list is still held back. After the release her inbox drops
    // from 23 to 22.
    await expect(leila.dialog).toBeVisible();
    letGo();
    await leila.dialog.getByRole("button", { name: "OK" }).click();
    await expect(leila.sharedInbox).toHaveText("Shared inbox (22)");
    await expect(leila.start(id)).toBeHidden();
  });

  await test.step("a call-back that is given back waits for everybody again", async () => {
    const calls = (await (await leila.page.request.get("/demo/call")).json()) as Waiting[];
    const callback = calls.find((call) => call.service === "Dermatology" && call.callback)?.id ?? 0;
    await leila.page.getByRole("button", { name: "Latest case" }).click();
    await leila.start(callback).click();
    await expect(leila.dialog).toContainText("Responding to a Call Back request");
    await leila.dialog.getByRole("button", { name: "Close" }).first().click();
    // Closing the call-back raises a question over the first dialog, hence the last one is
    // answered.
    await leila.dialog.last().getByRole("button", { name: "Yes" }).click();
    await expect(leila.dialog).toBeHidden();
    // The call-back is back in the inbox, so the count is again the 22 from before it was taken.
    await expect(leila.sharedInbox).toHaveText("Shared inbox (22)");
    await expect(leila.start(callback)).toBeVisible();
  });
});

test("an invitation to a video call rings, and opens its case once it is accepted", async ({ browser, baseURL }) => {
  const samuel = await open(browser, baseURL, "specialist");
  await expect(samuel.sharedInbox).toBeVisible();
  // Requests made through the page carry its cookies, so the server receives the invitation in
  // Samuel's session.
  const invited = await samuel.page.request.post("/demo/call", { form: { step: "invite" } });
  const { id } = (await invited.json()) as Waiting;
  await samuel.page.getByRole("alert").getByRole("button", { name: "Accept" }).click();
  await expect(samuel.openCase).toContainText(`Case ${id}`);
});

test("a telephone call takes the screen, after the draft of the open case was sent", async ({ browser, baseURL }) => {
  const samuel = await open(browser, baseURL, "specialist");
  const { page } = samuel;
  const sent: string[] = [];
  // The listener is set before a case is opened, so that no draft sent from then on is missed.
  page.on("request", (request) => {
    if (request.url().endsWith("/consultation/draft")) sent.push(request.postData() ?? "");
  });
  await page
    .getByRole("link", { name: /^Complete case/ })
    .last()
    .click();
  const badge = samuel.openCase.getByText(/^Case \d+$/);
  // The number has to be read now: the same locator shows the call-back's number once the call has
  // taken the screen.
  const written = (await badge.innerText()).replace("Case ", "");

  const calls = (await (await page.request.get("/demo/call")).json()) as Waiting[];
  const callback = calls.find((call) => call.service === "Dermatology" && call.callback)?.id ?? 0;
  await expect(await page.request.post("/demo/call", { form: { step: "take", id: callback } })).toBeOK();
  await expect(badge).toHaveText(`Case ${callback}`);
  // Exactly one draft went out, and its form body names the case that was open before the call,
  // not the call-back.
  expect(sent.map((body) => new URLSearchParams(body).get("id"))).toEqual([written]);
});
