/*
 * Passes one case between two managers and two specialists, and cuts the line at the moment it is
 * first assigned. The ID found in the first step runs through all the others, so they cannot be
 * run apart. The second manager's list is loaded before the case changes hands and acts as the
 * outdated view, while the specialist's draft shows that the text outlives the moves.
 */
import { InboxPage } from "../pages/InboxPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

test("a case that was assigned counts as assigned, though its answer is lost, and nobody loses it unawares", async ({
  page,
  browser,
  baseURL,
}) => {
  // Triples the time limit: three browsers take part one after the other.
  test.slow();
  const manager = new InboxPage(page);
  const colleague = new InboxPage(await openBrowser(browser, baseURL, "inbox"));
  const ewan = new SpecialistPage(await openBrowser(browser, baseURL, "haematologist"));
  const advice = ewan.openCase.getByRole("textbox", { name: "Advice" });
  let id = "";

  await test.step("the line is cut after the manager has assigned a case", async () => {
    await signIn(page, "inbox");
    await manager.section("Service Shared Inbox").click();
    const waiting = page.getByRole("row").filter({ has: page.getByRole("button", { name: "Assign" }) });
    // The rows are narrowed to those that can be assigned, and the first button in such a row
    // bears the case ID.
    id = await waiting.first().getByRole("button").first().innerText();
    await page.route("**/consultation/assign", async (route) => {
      // The assignment reaches the server, and then the page is told that the request failed. The
      // page has to find out that it succeeded: the row goes and no error is shown.
      await route.fetch();
      await route.abort();
    });
    await manager.move(id, "Assign", "Ewan Sinclair");
    await expect(manager.row(id)).toBeHidden();
    await expect(manager.dialog).toBeHidden();
    await manager.openList("Worklist");
    await manager.find(id);
    await expect(manager.row(id)).toContainText("Ewan Sinclair");
  });

  await test.step("its specialist begins to answer", async () => {
    await ewan.page.goto(`/specialist#/cases/${id}`);
    await ewan.chooseOutcome("Advice given");
    const saved = ewan.page.waitForResponse(
      (response) => response.url().endsWith("/draft") && response.request().postData()?.includes("ferritin") === true,
    );
    await advice.fill("Please repeat the ferritin.");
    await saved;
  });

  await test.step("another manager, whose list is an old one, hears who has the case before they take it", async () => {
    await colleague.section("Service Shared Inbox").click();
    await colleague.openList("Worklist");
    await colleague.find(id);
    // Makes sure that the old state is on this screen before the case is reassigned; otherwise
    // there would be nothing outdated to warn about.
    await expect(colleague.row(id)).toContainText("Ewan Sinclair");
    await manager.move(id, "Reassign", "Rosa Delgado");
    await expect(manager.row(id)).toContainText("Rosa Delgado");

    await colleague.move(id, "Reassign", "Shared inbox");
    // The colleague's list named Ewan Sinclair, and the question names the present holder. The
    // case is moved once they have said Yes.
    await expect(colleague.dialog).toContainText(`Case ${id} is with Rosa Delgado now.`);
    await colleague.press("Yes", colleague.dialog);
    await expect(colleague.row(id)).toBeHidden();
  });

  await test.step("what its first specialist has written is there when it comes back", async () => {
    await manager.openList("Shared inbox");
    await manager.find(id);
    await manager.move(id, "Assign", "Ewan Sinclair");
    await expect(manager.row(id)).toBeHidden();
    await ewan.page.reload();
    // The draft was kept while the case was with Rosa Delgado and in the shared inbox, and the
    // reload rules out that it is just left over on the screen.
    await expect(advice).toHaveValue("Please repeat the ferritin.");
  });
});
