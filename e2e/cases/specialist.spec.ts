/*
 * Checks how specialists share one inbox and how calls reach their pages: claims and refusals,
 * cases given back, and calls that wait or take the screen. The pages are driven through
 * `SpecialistPage`, while `FarEnd` and direct requests play the other people. Where the order of
 * events matters, a request is held behind a promise until the test releases it. The expected
 * counts start from 23 entries in the shared inbox.
 */
import { FAKE_CAMERA } from "../calls/cameras";
import { FarEnd, type WaitingCall } from "../calls/FarEnd";
import { SpecialistPage } from "../pages/SpecialistPage";
import { pressNextSlip } from "../pressNextSlip";
import { expect, test } from "../road";
import { openBrowser, openSession, signIn } from "../signIn";

// Whoever answers a video call needs a camera and a microphone.
test.use(FAKE_CAMERA);

test("two specialists work from one shared inbox", async ({ browser, baseURL }) => {
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const leila = new SpecialistPage(await openBrowser(browser, baseURL, "colleague"));
  await expect(samuel.sharedInbox).toHaveText("Shared inbox (23)");
  await expect(leila.sharedInbox).toHaveText("Shared inbox (23)");
  // A call-back comes before all that is written.
  const [id = ""] = /\d+/.exec((await samuel.page.getByRole("article").nth(1).getAttribute("aria-label")) ?? "") ?? [];

  await test.step("one claims a case, and whoever is later is refused", async () => {
    // The resolver is kept outside the promise so that the test decides when held requests go on.
    // Until `letGo` runs, Leila's list can't be refreshed, so she still sees the case that Samuel
    // has claimed and can press its button.
    let letGo = (): void => {};
    const isClaimed = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    // The colleague's page has not heard of it yet.
    await leila.page.route("**/dashboardShareInbox?*", (route) => isClaimed.then(() => route.continue()));
    await samuel.start(id).click();
    await expect(samuel.openCase).toContainText(`Case ${id}`);
    await leila.start(id).click();
    await expect(leila.dialog).toBeVisible();
    // Only now may her list be fetched again. It then has to drop to 22, the 23 from before less
    // Samuel's case.
    letGo();
    await leila.dialog.getByRole("button", { name: "OK" }).click();
    await expect(leila.sharedInbox).toHaveText("Shared inbox (22)");
    await expect(leila.start(id)).toBeHidden();
  });

  await test.step("a call-back that is given back waits for everybody again", async () => {
    const calls = await new FarEnd(leila.page.request, "Dermatology").calls();
    // Takes the first call-back in the list; if there were none, the id would be 0.
    const callback = calls.find((call) => call.callback)?.id ?? 0;
    await leila.page.getByRole("button", { name: "Latest case" }).click();
    await leila.start(callback).click();
    await expect(leila.dialog).toContainText("Responding to a Call Back request");
    await leila.dialog.getByRole("button", { name: "Close" }).first().click();
    // Closing brings up a question on top of the first dialog, hence `last()`. Afterwards neither
    // may be left.
    await leila.dialog.last().getByRole("button", { name: "Yes" }).click();
    await expect(leila.dialog).toBeHidden();
    // The call-back is counted again, while the case that Samuel claimed is still missing: 23 less
    // one.
    await expect(leila.sharedInbox).toHaveText("Shared inbox (22)");
    await expect(leila.start(callback)).toBeVisible();
  });

  await test.step("a case that was given back is not claimed by a step back, also after a reload", async () => {
    const { page } = samuel;
    // Adds the rota and then the case to the history. Once the case is returned, the first step
    // back has to reach the rota and the second the home address, with no stop at the case that
    // would claim it again.
    await page.goto("#/dashboard/rota");
    await page.goto(`#/cases/${id}`);
    await expect(samuel.openCase).toContainText(`Case ${id}`);
    await samuel.chooseOutcome("Treatment in the practice");
    await samuel.dialog.getByRole("button", { name: "Yes" }).click();
    // It goes with the case, and keeps nobody there.
    await page.getByRole("textbox", { name: "Begin on" }).fill("5/1");
    // Registered before the click, because Playwright dismisses a browser dialog that nobody
    // listens for. `once` accepts a single question and leaves later ones alone.
    page.once("dialog", (question) => question.accept());
    await page.getByRole("button", { name: "Return case to shared inbox" }).click();
    await expect(samuel.sharedInbox).toHaveText("Shared inbox (23)");
    expect(await page.evaluate(() => window.scrollY), "further down, others' cases are under the pointer").toBe(0);
    await page.reload();
    await expect(samuel.sharedInbox).toHaveText("Shared inbox (23)");
    await page.goBack();
    await expect(page).toHaveURL(/rota$/);
    // Where the case was opened first.
    await page.goBack();
    await expect(page).toHaveURL(/#\/$/);
    await expect(samuel.sharedInbox).toHaveText("Shared inbox (23)");
    await expect(samuel.openCase).toBeHidden();
  });
});

test("a click that was meant for one case does not claim the one that slips into its place", async ({
  page,
  request,
}) => {
  const samuel = new SpecialistPage(page);
  await signIn(page, "specialist");
  const cases = page.getByRole("button", { name: /^Start case/ });
  // `evaluateAll` takes whatever is there at that moment and doesn't wait, so a first button has
  // to be there beforehand.
  await cases.first().waitFor();
  // "Start case " has 11 characters, so "Start case 1091" becomes "1091". The first three entries
  // are the one to be taken away, the one aimed at, and the one that moves up into its place.
  const [first = "", aimed = "", next = ""] = await cases.evaluateAll((all) =>
    all.map(({ ariaLabel }) => ariaLabel?.slice(11) ?? ""),
  );
  await samuel.start(aimed).hover();
  // Has to come before the colleague's claim below, since that claim is what makes the rows move.
  await pressNextSlip(page);
  const claims: string[] = [];
  // Hears only what this page sends. The colleague's claim goes through `request` and is not in
  // the list.
  page.on("request", (sent) => sent.url().endsWith("/claim") && claims.push(sent.postData() ?? ""));

  await openSession(request, "colleague");
  await expect(await request.post("/consultation/claim", { form: { id: first } })).toBeOK();
  await expect(samuel.start(first)).toBeHidden();
  // Whoever comes back from another row has aimed anew.
  await samuel.start(aimed).hover();
  await samuel.start(next).click();
  await expect(samuel.openCase).toContainText(`Case ${next}`);
  // A claim from the click during the slip would show up here as well. Only the deliberate click
  // on the third case may have sent one.
  expect(claims).toEqual([`id=${next}`]);
});

test("a call-back that was taken on waits behind another call, until its referrer gives up", async ({
  browser,
  baseURL,
  request,
}) => {
  await openSession(request, "referrer");
  const form = { type: "CALL", callback: "true", practiceId: "1", nhsNumber: "9434765870", specialityId: "1" };
  // The referrer needs no page here: the call-back is created through the signed-in `request`, and
  // its id comes from the answer.
  const { call } = (await (await request.post("/consultation/create", { form })).json()) as { call: WaitingCall };
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  await expect(samuel.connectionLost).toBeHidden();
  await samuel.start(call.id).click();
  await expect(samuel.dialog).toContainText("Enter one time PIN number");

  const farEnd = new FarEnd(samuel.page.request, "Dermatology");
  // Any call-back other than the one just created will do.
  const other = (await farEnd.calls()).find(({ id, callback }) => callback && id !== call.id)?.id ?? 0;
  // While the other call is on, the dialog for the first has to step aside. Once it ends, the
  // dialog has to come back without another click.
  await farEnd.do("take", { id: other });
  await expect(samuel.badge).toHaveText(`Case ${other}`);
  await expect(samuel.dialog).toBeHidden();
  await farEnd.do("end", { id: other });
  await expect(samuel.dialog).toContainText("Enter one time PIN number");

  // Sent in the referrer's session, the one that created the call-back.
  await expect(await request.post("/consultation/interrupt", { form: { id: call.id } })).toBeOK();
  await expect(samuel.dialog).toHaveText(/The referrer no longer waits for your call\./);
  await samuel.dialog.getByRole("button", { name: "OK" }).click();
  await expect(samuel.badge).toHaveText(`Case ${other}`);
});

test("an invitation to a video call rings, and opens its case once it is accepted", async ({ browser, baseURL }) => {
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  // Nobody is called again for an invitation that a page was not there to hear.
  await expect(samuel.connectionLost).toBeHidden();
  // `page.request` shares the cookies of the page, so the invitation is asked for in the
  // specialist's own session.
  const invited = await samuel.page.request.post("/demo/call", { form: { step: "invite" } });
  const { id } = (await invited.json()) as WaitingCall;
  await samuel.page.getByRole("alert").getByRole("button", { name: "Accept" }).click();
  await expect(samuel.openCase).toContainText(`Case ${id}`);
});

test("a telephone call takes the screen, after the draft of the open case was sent", async ({ browser, baseURL }) => {
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const { page } = samuel;
  const sent: URLSearchParams[] = [];
  // Listens before the case is opened, and keeps the body of each draft request in the order sent,
  // so the last entry is the newest draft.
  page.on("request", (request) => {
    if (request.url().endsWith("/consultation/draft")) sent.push(new URLSearchParams(request.postData() ?? ""));
  });
  await page.goto("/specialist#/cases/1091");
  await samuel.chooseOutcome("Advice given");
  const advice = samuel.openCase.getByRole("textbox", { name: "Advice" });
  await advice.fill("Dermoscopy");
  const farEnd = new FarEnd(page.request, "Dermatology");
  const callback = (await farEnd.calls()).find((call) => call.callback)?.id ?? 0;
  // The page's question about its current call is held until the typing is over. That puts the
  // last letters between the start of the call and the moment when the page learns of it.
  let letCallIn = (): void => {};
  const isTyped = new Promise<void>((resolve) => {
    letCallIn = resolve;
  });
  await page.route("**/consultation/current", async (route) => {
    await isTyped;
    await route.continue();
  });
  await farEnd.do("take", { id: callback });
  // `pressSequentially` types at the caret, so the caret is moved to the end first: "Dermoscopy"
  // becomes "Dermoscopy first".
  await advice.press("End");
  await advice.pressSequentially(" first");
  letCallIn();

  await expect(samuel.badge).toHaveText(`Case ${callback}`);
  expect(sent.at(-1)?.get("id")).toBe("1091");
  // Looks through all values of the last draft, so the check doesn't depend on the name of the
  // field. Had the call taken the screen without saving, the last draft could at best hold
  // "Dermoscopy".
  expect([...(sent.at(-1)?.values() ?? [])]).toContain("Dermoscopy first");
});
