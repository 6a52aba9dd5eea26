/*
 * One press on the practice's name must set promptForOrganisation in the store.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { openWizard } from "./CreateCaseWizard/fixture";

test("whoever may switch to another practice presses this one's name, too", async () => {
  const practices = [3, 4].map((id) => ({ id, name: `Surgery ${id}` }));
  const answers = { "get /user/organisations": {} };
  const store = await openWizard({ newCall: { step: 1 }, user: { practices }, answers });
  // The position counts from the element's top left corner, so the press aims near its start, not
  // its centre.
  await page.getByTitle("Surgery 3").click({ position: { x: 40, y: 8 } });
  await expect.poll(() => store.getState().get("user").get("promptForOrganisation")).toBeTruthy();
});
