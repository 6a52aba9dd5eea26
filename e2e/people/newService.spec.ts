/*
 * Gives somebody a new place while their page is open, and checks that the page takes it up
 * without a reload. The change is made through the request fixture, which holds an administrator's
 * or a practice manager's session, while the page stays with the person concerned. One test
 * watches a half-written advice and the inbox, the other the way from belonging nowhere to a
 * practice.
 */
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openSession, signIn } from "../signIn";

const CARDIOLOGY = "/api/admin/hospitals/1/departments/2";

test("a specialist who joins another service while writing types on, and finds its call-backs in the inbox", async ({
  page,
  request,
}) => {
  const samuel = new SpecialistPage(page);
  const advice = samuel.openCase.getByRole("textbox", { name: "Advice" });
  await signIn(page, "specialist");
  await page
    .getByRole("button", { name: /^Start case/ })
    .last()
    .click();
  await samuel.chooseOutcome("Advice given");
  await advice.fill("Reassure, or");
  // Two steps to the left select the last two characters, "or". What is typed later replaces them,
  // so "Reassure, or" becomes "Reassure, and observe", provided that neither the focus nor the
  // selection is lost in between.
  await page.keyboard.press("Shift+ArrowLeft");
  await page.keyboard.press("Shift+ArrowLeft");

  const { user } = await (await page.request.get("/user/current")).json();
  // The wait is set up before the change, as the page may ask at once. %5B%5D is [] in an encoded
  // address, so this is an inbox request that names service 2.
  const fetched = page.waitForResponse(/dashboardShareInbox\?.*filterServiceIds%5B%5D=2/);
  await openSession(request, "admin");
  const form = { "roles[]": "2" };
  await expect(await request.post(`${CARDIOLOGY}/specialists/${user.id}`, { form })).toBeOK();
  // Typing goes on only when the inbox was fetched for the new service, which is the moment that
  // could disturb the text.
  await fetched;
  await page.keyboard.type("and observe");
  await expect(advice).toHaveValue("Reassure, and observe");

  await page.getByRole("link", { name: "Home" }).click();
  const callBack = page.getByRole("article").filter({ hasText: "Submitted to Cardiology" });
  await expect(callBack).toContainText("Maeve DOYLE");
  // The first number in the label is taken as the id of the case. It is needed to claim the case
  // from another account, after which the start button has to go from this inbox.
  const [id = ""] = /\d+/.exec((await callBack.getAttribute("aria-label")) ?? "") ?? [];
  await openSession(request, "smartcard");
  await expect(await request.post("/consultation/claim", { form: { id } })).toBeOK();
  await expect(samuel.start(id)).toBeHidden();
});

test("whoever belongs nowhere yet goes on to their own page once a practice has added them", async ({
  page,
  request,
}) => {
  await signIn(page, "unassigned");
  await expect(page.getByRole("heading", { name: "do not belong to any organisation" })).toBeVisible();
  const { user } = await (await page.request.get("/user/current")).json();
  await openSession(request, "practice");
  const data = { "practice-id": 1, selected: user.id, ifAddUser: true, doctorRole: true };
  await expect(await request.post("/api/admin/doctors/associate", { data })).toBeOK();
  // The page was left at the notice, so it has to find its way to the new practice alone.
  await expect(page).toHaveURL(/\/doctor\?id=1/);
});
