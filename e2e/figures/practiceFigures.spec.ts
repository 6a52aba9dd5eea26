/*
 * Signs in somebody who may see a practice's figures and nothing else, and tries the practice's
 * other views by their addresses. Each must end in a refusal that leads back to the figures. All
 * the while a listener gathers answers with status 403, which must not occur: the page has to
 * refuse before it asks the server.
 */
import { PracticePage } from "../pages/PracticePage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

const CLOSED = ["/admin", "/files", "/inbox", "/draftCases/1"];

test("whoever may see a practice's figures alone reaches neither its people nor its files", async ({ page }) => {
  const practicePage = new PracticePage(page);
  const { dialog } = practicePage;
  const refused: string[] = [];
  page.on("response", (response) => {
    if (response.status() === 403) refused.push(response.url());
  });

  await test.step("the figures are all that is offered", async () => {
    await signIn(page, "figures");
    await expect(page).toHaveURL(/\/practices\?id=6#\/analytics$/);
    await expect(practicePage.section("Analytics")).toBeVisible();
    await expect(practicePage.header.getByRole("navigation").getByRole("link")).toHaveCount(1);
  });

  for (const address of CLOSED) {
    await test.step(`${address} leads back to them, in the open page and in a new one`, async () => {
      // A goto that changes only what follows # stays in the open page, whereas reload starts the
      // page anew at the same address.
      for (const open of [() => page.goto(`/practices?id=6#${address}`), () => page.reload()]) {
        await open();
        await expect(dialog).toContainText("Your practice permissions do not allow you to view this page.");
      }
      await dialog.getByRole("button", { name: "OK" }).click();
      await dialog.getByText("Granary Road Surgery").click();
      await expect(page).toHaveURL(/#\/analytics$/);
    });
  }
  // Behind its refusal a view would have asked for what it shows.
  expect(refused).toEqual([]);
});
