/*
 * Opens the wizard at step 8 with a booked call and checks that the service's picture labels reach
 * both the prompt on the page and the picture being edited.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import type { BookedSlot } from "../../common/records/calls/SpecialistBooking";
import { openWizard } from "../newVersion/component/CreateCaseWizard/fixture";

// A minimum of 1 adds the count and the label to the service's own words; with 0 those words stand
// alone.
test.each([
  [1, "Please add pictures (1 x Close-up)"],
  [0, "Please add pictures"],
])("beside a booked call its service asks for pictures with labels, at least %i", async (minimumUploads, words) => {
  const imageClassifications = [{ id: 5, name: "Close-up", minimumUploads, requiresTagging: true }];
  const booked = {
    date: "2027-07-01",
    from: 600,
    to: 615,
    type: "CALL",
    specialist: { id: 8, fullname: "Ines Moreau" },
  };
  const { getState } = await openWizard({
    newCall: { step: 8, folder: { id: 30, files: [] }, bookingDetails: booked as BookedSlot },
    service: { attachmentPrompt: "Please add pictures", imageClassifications },
  });
  await expect.element(page.getByText(words, { exact: true })).toBeVisible();

  // The picture comes in by a paste on the body, and its labels show up in the store some time
  // later, hence the poll below.
  const clipboardData = new DataTransfer();
  clipboardData.items.add(new File(["rash"], "rash.png", { type: "image/png" }));
  document.body.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true }));
  const labels = () => getState().get("images").get("editingImages")?.get("imageClassifications");
  await expect.poll(labels).toEqual(imageClassifications);
});
