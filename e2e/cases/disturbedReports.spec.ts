/*
 * Disturbs a specialist's report while it is written or sent: refusals, a busy server, an incoming
 * call, a case given back elsewhere, newer text from another device and a cut live channel. Routes
 * play the failing server, and direct requests to the server play the other device, so the open
 * page learns of a change just as it would in use. Where the page waits for time to pass, its
 * clock is installed before it loads and moved by hand. The tests work on stored cases and expect
 * them in their initial state.
 */
import { FarEnd } from "../calls/FarEnd";
import { LiveChannels } from "../liveChannels";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser, openSession, signIn } from "../signIn";

/** One that the specialist holds, and another one. */
const CASE = 1067;

test("a refused report stays on the screen, and one that waits for a busy server goes out behind a call", async ({
  browser,
  baseURL,
}) => {
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const { page, openCase, dialog } = samuel;
  const errors: string[] = [];
  // Collects uncaught exceptions of the page for the whole test; the last line expects none, even
  // where the screen looked right.
  page.on("pageerror", ({ message }) => errors.push(message));
  const advice = openCase.getByRole("textbox", { name: "Advice" });
  const send = openCase.getByRole("button", { name: "Send response" });
  const farEnd = new FarEnd(page.request, "Dermatology");
  const callBack = (await farEnd.calls()).find((call) => call.callback)?.id ?? 0;
  await page.goto(`/specialist#/cases/${CASE}`);
  await samuel.chooseOutcome("Advice given");
  await advice.fill("Watch and wait.");

  await test.step("what the server refuses was not sent", async () => {
    // An answer with status 200 whose body says it failed, which the page must not take for
    // success. It is given once, so the route does not stand in the way of the next step.
    await page.route("**/consultation/summary", (route) => route.fulfill({ json: { success: false } }), { times: 1 });
    await send.click();
    await expect(dialog).toContainText("[1000]");
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(page.getByText("Report sent!")).toBeHidden();
    await expect(advice).toHaveValue("Watch and wait.");
  });

  await test.step("the call has the screen, and the report is the first case's", async () => {
    let isBusy = true;
    const bodies: (string | null)[] = [];
    await page.route("**/consultation/summary", (route) => {
      // Notes the case ID of every attempt, refused ones included, to show later whose report was
      // sent.
      bodies.push(new URLSearchParams(route.request().postData() ?? "").get("id"));
      return isBusy ? route.fulfill({ status: 409 }) : route.continue();
    });
    await send.click();
    // At least one attempt must have met the busy server before the call comes, or the report
    // could go out before the screen changes.
    await expect.poll(() => bodies.length).toBeGreaterThan(0);
    await farEnd.do("take", { id: callBack });
    await expect(samuel.badge).toHaveText(`Case ${callBack}`);
    // Send is not pressed again. From here the page's own next attempt gets through, with the
    // call's case on the screen.
    isBusy = false;
    await expect(page.getByText("Report sent!")).toBeVisible();
    await expect(samuel.badge).toHaveText(`Case ${callBack}`);
    // The number of attempts depends on timing, so the set folds repeats together: 1067, 1067,
    // 1067 becomes one entry. An attempt under the call's ID would add a second.
    expect(new Set(bodies)).toEqual(new Set([`${CASE}`]));
    await expect(advice).toBeHidden();
    await samuel.chooseOutcome("Advice given");
    // The form now belongs to the call's case, and the first case's text must not have been
    // carried over into it.
    await expect(advice).toHaveValue("");
  });
  expect(errors).toEqual([]);
});

test("a report is held from the page's first moment, and stays to be copied once its case has gone", async ({
  page,
}) => {
  const samuel = new SpecialistPage(page);
  const { openCase, dialog } = samuel;
  const advice = openCase.getByRole("textbox", { name: "Advice" });
  // Requests made through the page share its cookies, so the page can be opened straight at the
  // case without the sign-in form.
  await openSession(page.request, "specialist");

  await test.step("what is typed before the page knows whose it is", async () => {
    // The first question about who is signed in fails, and just that one. The text is typed while
    // the page has no answer, and after the reload it must be found again under the user who is
    // then known.
    await page.route("**/user/current*", (route) => route.fulfill({ status: 500 }), { times: 1 });
    await page.goto(`/specialist?id=1#/cases/${CASE}`);
    await samuel.chooseOutcome("Advice given");
    await advice.fill("Watch and wait.");
    await page.reload();
    await expect(advice).toHaveValue("Watch and wait.");
  });

  await test.step("given back at another computer, the case is saved no more", async () => {
    await advice.fill("Watch and wait for a month.");
    // Sent past the page's own code, so the page has to find out by itself that the case is no
    // longer held.
    await expect(await page.request.post("/consultation/release", { form: { id: CASE } })).toBeOK();
    await expect(dialog).toContainText(`What you write on case ${CASE} is not saved any more`);
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(advice).toHaveValue("Watch and wait for a month.");
    // Leaving needs a confirmation, as the text is now nowhere but on this screen.
    await openCase.getByRole("button", { name: "Close all" }).click();
    await dialog.getByRole("button", { name: "Leave" }).click();
    await expect(samuel.sharedInbox).toBeVisible();
  });
});

test("a specialist who comes back from another device goes on with what they added there, and an answer stays as it is open", async ({
  page,
}) => {
  const { openCase } = new SpecialistPage(page);
  const advice = openCase.getByRole("textbox", { name: "Advice" });
  // Installed before the page loads, so that the page's timers and dates run on the clock that
  // comeBack moves.
  await page.clock.install();
  await signIn(page, "specialist");
  const post = async (name: string, form: Record<string, string | number>): Promise<void> =>
    await expect(await page.request.post(`/consultation/${name}`, { form })).toBeOK();
  // Stores a draft on the server as another device would, while the open page still shows its
  // older text.
  const writeThere = (name: string, id: number, text: string) => post(name, { id, outcome: 1, fields_5130: text });
  const move = () => page.mouse.move(300, 300, { steps: 2 });
  // Lets 16 seconds of page time pass without input and then arrives, by mouse unless told
  // otherwise. The response is listened for before the arrival so that a quick one is not missed.
  // Where none comes, the wait ends after 2 seconds without an error, and the check that follows
  // decides.
  const comeBack = async (arrive = move): Promise<void> => {
    await page.clock.runFor("00:16");
    const reread = page.waitForResponse("**/consultation/call?*", { timeout: 2000 }).catch(() => {});
    await arrive();
    await reread;
  };

  await test.step("the report has the newer text", async () => {
    await writeThere("draft", CASE, "Watch and wait.");
    await page.goto(`#/cases/${CASE}`);
    await expect(advice).toHaveValue("Watch and wait.");
    await writeThere("draft", CASE, "Watch and wait. Stop the cream.");
    await comeBack();
    await expect(advice).toHaveValue("Watch and wait. Stop the cream.");
  });

  await test.step("and has it before the first key, where they turn to the window", async () => {
    await writeThere("draft", CASE, "Stop the cream.");
    // Just the focus event, with no mouse movement, so the newer text cannot be owed to the other
    // way of arriving.
    await comeBack(() => page.evaluate(() => void window.dispatchEvent(new Event("focus"))));
    await expect(advice).toHaveValue("Stop the cream.");
  });

  await test.step("in the answer to a further question the cursor stays", async () => {
    const { cases } = await (await page.request.get("/consultation?appId=specialist&unclaimed=true&max=50")).json();
    // Picks a case by its property instead of a fixed ID, then claims it, so that it opens as one
    // this specialist may write in.
    const { id } = cases.find(({ clarified }: { clarified?: boolean }) => clarified);
    await post("claim", { id });
    await page.goto(`#/cases/${id}`);
    await expect(openCase).toContainText(`Case ${id}`);
    await advice.focus();
    await comeBack();
    // Putting new content into the answer or building it anew would take the focus out of the
    // field.
    await expect(advice).toBeFocused();
  });
});

test("a case that came while the live channel was cut is there once it is back", async ({ page, request }) => {
  const samuel = new SpecialistPage(page);
  await page.clock.install();
  const channels = await LiveChannels.of(page);
  await signIn(page, "specialist");
  await channels.expectCount(1);
  await expect(samuel.sharedInbox).toHaveText("Shared inbox (23)");
  await channels.cut();
  // This request context has its own cookies, so the registrar's session does not replace the
  // specialist's in the page.
  await openSession(request, "registrar");
  const { cases } = await (await request.get("/consultation?outstanding=true")).json();
  await expect(await request.post("/consultation/retract", { form: { id: cases[0].id } })).toBeOK();
  // Jumps 31 seconds ahead, which sets off timers that have come due, such as one for connecting
  // again. The count must then go from 23 to 22, although the change itself happened while the
  // channel was cut.
  await page.clock.fastForward("00:31");
  await expect(samuel.sharedInbox).toHaveText("Shared inbox (22)");
});
