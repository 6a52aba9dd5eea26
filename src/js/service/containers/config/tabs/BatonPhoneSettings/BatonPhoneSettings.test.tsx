/*
 * Opens the Baton Phones tab through `openSettings` and works it as a user would, by prompts, keys
 * and the search box. The cases compare the names on the page, which stand in call order, with the
 * edited settings, which keep the stored order. They cover editing and adding on the service, then
 * a pathway that goes from inherited phones to its own and back.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { BatonPhone } from "../../../../../common/records/services/ServiceRecord";
import { openSettings } from "../../fixture";

const phone = (id: number, priority?: number): BatonPhone => ({
  id,
  name: `Phone ${id}`,
  phoneNumber: "020 7946 0123",
  enabled: true,
  priority,
});
/**
 * Out of order on purpose: two share priority 5 with the higher id first, one has priority 0 and
 * one has none.
 */
const PHONES = [phone(12, 5), phone(20), phone(3, 5), phone(8, 10), phone(4, 0)];

/**
 * Read from the page in document order, so that a comparison checks the sorting too.
 */
const names = () => [...document.querySelectorAll("li strong")].map(({ textContent }) => textContent);
const item = (name: string) => page.getByRole("listitem").filter({ hasText: name });

test("phones stand in the order in which they are rung; a priority is a whole number", async () => {
  const { edited } = await openSettings("Baton Phones", { batonPhones: PHONES });
  // Priority 10 leads, then the two with 5 by id, 3 before 12. Phone 4 with priority 0 still comes
  // before Phone 20, which has none.
  await expect.poll(names).toEqual(["Phone 8", "Phone 3", "Phone 12", "Phone 4", "Phone 20"]);

  const enter = async (priority: string) => {
    await item("Phone 20")
      .getByRole("button", { name: /call priority/ })
      .click();
    await page.getByRole("dialog").getByRole("spinbutton").fill(priority);
    // Keys answer nothing as long as the dialog may have opened by itself.
    await page.getByRole("dialog").getByRole("button", { name: "Done" }).click();
  };
  // Refused as no whole number, so an alert has to be closed before the next try.
  await enter("7.5");
  await page.getByRole("dialog", { name: "Alert" }).getByRole("button").click();
  await enter("7");
  await expect.poll(names).toEqual(["Phone 8", "Phone 20", "Phone 3", "Phone 12", "Phone 4"]);
  // On the page Phone 20 moves up between 10 and 5, but in the stored list it keeps index 1.
  expect(edited().batonPhones?.[1]).toEqual(phone(20, 7));
});

test("a new phone is typed and added by keys, which save nothing", async () => {
  const { edited, submitted } = await openSettings("Baton Phones", {});
  const [name, number] = [page.getByPlaceholder(/^Descriptive Name/), page.getByPlaceholder(/^Phone number/)];
  // Enter with a name alone adds nothing and marks the number as missing.
  await userEvent.type(name, " Ward 5 {Enter}");
  await expect.element(number).toBeInvalid();
  await userEvent.type(number, "020 7946{Enter}");
  await expect.element(page.getByText("Please make sure you enter a valid phone number")).toBeVisible();
  await page.getByRole("dialog").getByRole("button").click();
  // A refused number stays in its field, so these digits are appended and complete it.
  await userEvent.type(number, " 0123{Enter}");
  await expect.poll(names).toEqual(["Ward 5"]);
  // The name has lost its outer spaces, and the phone has no id yet.
  expect(edited().batonPhones).toEqual([{ name: "Ward 5", phoneNumber: "020 7946 0123", enabled: true }]);
  expect(submitted).not.toHaveBeenCalled();
});

test("a pathway has the service's phones until it chooses its own among them", async () => {
  const { edited } = await openSettings("Baton Phones", {
    batonPhones: PHONES,
    pathways: [{ id: 1, name: "Murmurs" }],
  });
  await page.getByText("Murmurs").click();
  const remove = page.getByRole("button", { name: "Delete this baton phone" });
  await expect.poll(names).toHaveLength(5);
  await expect.element(remove).not.toBeInTheDocument();

  // Of the five labels just "Phone 8" contains an 8, so Enter picks that one.
  await page.getByRole("combobox").fill("8");
  await userEvent.keyboard("{Enter}");
  await expect.poll(names).toEqual(["Phone 8"]);
  expect(edited().pathways?.[0]?.batonPhones).toEqual([PHONES[3]]);

  await remove.click();
  await page.getByRole("button", { name: "Yes" }).click();
  // With its last own phone gone, the pathway shows the service's five again.
  await expect.poll(names).toHaveLength(5);
});
