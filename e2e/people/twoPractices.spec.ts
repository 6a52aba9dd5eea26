/*
 * Checks that each tab stays with the practice in its own address, although all tabs share one
 * session and the server keeps one current practice for it. expectToWorkFor uses the page and then
 * asks the server which practice it holds. In the first test two tabs compete for the session; in
 * the second a route changes the practice while the page is starting.
 */
import type { Page } from "@playwright/test";
import type { UserRecord } from "../../src/js/common/records/people/UserRecord";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { openSession } from "../signIn";
import { showOneTab, turnTo } from "../turnTo";

const BROOK_STREET = { id: 2, name: "Brook Street" };
const CASTLE_HILL = { id: 3, name: "Castle Hill" };

test.beforeEach(async ({ page, context }) => {
  await openSession(page.request, "partner");
  await showOneTab(context);
});

async function expectToWorkFor(page: Page, { id, name }: typeof BROOK_STREET): Promise<void> {
  const referrerPage = new ReferrerPage(page);
  await expect(referrerPage.header).toContainText(name);
  await referrerPage.area("Patients").click();
  await expect(referrerPage.trail).toContainText("Patients");
  // What the server takes the page's next request to be for; the page asks first whose session it is.
  const currentPractice = async () =>
    ((await (await page.request.get("/user/current")).json()) as UserRecord).currentPracticeId;
  // Polled, because the page may still be setting the session right when the trail has already
  // changed.
  await expect.poll(currentPractice).toBe(id);
}

test("tabs that are restored together keep their practices", async ({ page, context }) => {
  const otherPage = await context.newPage();
  await Promise.all([page.goto("/demo/outbox"), otherPage.goto("/demo/outbox")]);
  await turnTo(page);
  // Both load at once and each wants its own practice, so whichever is served last could leave the
  // session with the wrong one.
  await Promise.all([page.goto(`/doctor?id=${BROOK_STREET.id}`), otherPage.goto(`/doctor?id=${CASTLE_HILL.id}`)]);
  await expectToWorkFor(page, BROOK_STREET);

  await turnTo(otherPage);
  await expectToWorkFor(otherPage, CASTLE_HILL);
  await turnTo(page);
  // After the other tab has had its turn, a reload must bring back practice 2 from the address and
  // not take over practice 3 from the session.
  await page.reload();
  await expectToWorkFor(page, BROOK_STREET);
  await turnTo(otherPage);
  await expectToWorkFor(otherPage, CASTLE_HILL);
});

test("a page that starts while another one has the session is at work for its own practice", async ({ page }) => {
  await page.route(
    "**/user/current?*",
    async (route) => {
      // Just before the page's first question reaches the server, the session is moved to practice
      // 3, as another tab would do. The page was opened for practice 2 and has to set that right
      // before it goes to work.
      await page.request.post("/user/setCurrentPractice", { form: { practiceId: CASTLE_HILL.id } });
      await route.continue();
    },
    { times: 1 },
  );
  await page.goto(`/doctor?id=${BROOK_STREET.id}`);
  await expectToWorkFor(page, BROOK_STREET);
});
