/*
 * Works the attachment settings as a user would and checks what the edited service holds: labels
 * and values that a pathway inherits, new labels the server hasn't numbered, and a number field
 * under the mouse wheel. `openSettings` supplies the page, and its `edited` and `sent` tell a
 * local edit from a request.
 */
import { expect, test } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { openSettings } from "../fixture";

const labels = () => [...document.querySelectorAll("li")].map(({ textContent }) => textContent);

test("a pathway has the service's labels, locked, until it adds its own", async () => {
  const { edited, sent } = await openSettings("Attachments", {
    imageClassifications: [{ id: 5, name: "Close-up", minimumUploads: 1, requiresTagging: true }],
    pathways: [{ id: 1, name: "Murmurs" }],
  });
  await page.getByText("Murmurs").click();
  const minimum = page.getByRole("combobox", { name: /^Minimum number/ });
  const crop = page.getByRole("switch");
  await expect.element(minimum).toHaveValue("1");
  await expect.element(minimum).toBeDisabled();
  await expect.element(crop).toBeDisabled();

  // The first Enter meets nothing but spaces and adds no label; the second adds "Trace" without
  // the spaces around it.
  await userEvent.type(page.getByPlaceholder("Name of new image label"), "  {Enter} Trace {Enter}");
  await expect.poll(labels).toEqual([expect.stringContaining("Trace")]);
  await crop.click();
  await minimum.selectOptions("3");
  expect(edited().pathways?.[0]?.imageClassifications).toEqual([
    { name: "Trace", minimumUploads: 3, requiresTagging: true },
  ]);
  // Edits stay in the page until Save is pressed.
  expect(sent()).toEqual([]);
});

test("two new labels of one name are still two once the server has numbered them", async () => {
  const { edited, tell, sent } = await openSettings("Attachments", {});
  await userEvent.type(page.getByPlaceholder("Name of new image label"), "Scar{Enter}Scar{Enter}");
  await expect.poll(labels).toHaveLength(2);
  await page.getByRole("button", { name: "Save", exact: true }).click();
  await expect.poll(sent).not.toEqual([]);
  // Plays the server's answer, which gives the labels ids 1 and 2. Until then nothing but their
  // position distinguishes them.
  await tell({
    imageClassifications: edited().imageClassifications?.map((label, index) => ({ ...label, id: index + 1 })),
  });
  expect(edited().imageClassifications?.map(({ id }) => id)).toEqual([1, 2]);
  await expect.poll(labels).toHaveLength(2);
});

test("an emptied field takes over the service's value, once it is left", async () => {
  const { edited } = await openSettings("Attachments", {
    minimumAttachments: 2,
    attachmentPrompt: "Please add a trace",
    pathways: [{ id: 1, name: "Murmurs", minimumAttachments: 4, attachmentPrompt: "Two, please" }],
  });
  await page.getByText("Murmurs").click();
  const count = page.getByRole("spinbutton");
  const prompt = page.getByRole("textbox", { name: "Attachment prompt" });
  await userEvent.clear(count);
  // While it has the focus the field stays empty; the service's 2 appears once the prompt is
  // clicked into.
  await expect.element(count).toHaveValue(null);
  await userEvent.fill(prompt, "  ");
  await expect.element(count).toHaveValue(2);
  // The prompt still has the focus and shows its spaces, though null is already what is stored.
  await expect.element(prompt).toHaveValue("  ");
  expect(edited().pathways?.[0]).toMatchObject({ minimumAttachments: null, attachmentPrompt: null });
});

test("a number stays as it was typed when somebody scrolls on over its field", async () => {
  await openSettings("Attachments", { minimumAttachments: 3 });
  const count = page.getByRole("spinbutton");
  await count.click();
  const { x, y } = count.element().getBoundingClientRect();
  // The tests' frame is scaled to fit the window.
  const scale = (window.frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;
  // A point just inside the field. The mouse event counts in pixels of the outer page, so at a
  // scale of 0.5 an x of 100 becomes (100 + 20) × 0.5 = 60.
  const place = { x: (x + 20) * scale, y: (y + 15) * scale };
  // Sent through the browser's protocol, because an event made by a script wouldn't step the
  // number as a real wheel does. The field must give up the focus and keep its 3.
  await cdp().send("Input.dispatchMouseEvent", { type: "mouseWheel", ...place, deltaX: 0, deltaY: 100 });
  await expect.element(count).not.toHaveFocus();
  await expect.element(count).toHaveValue(3);
});
