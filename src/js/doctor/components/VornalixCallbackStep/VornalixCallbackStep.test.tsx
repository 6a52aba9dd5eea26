/*
 * Checks the call back step inside the wizard: how numbers are shown and judged, which one is
 * called, and what holds the request back. The tests open step 6 with one file in the folder,
 * change the account or the files through the store, and read the outcome from the page and the
 * recorded requests.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { hasUnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { file, openWizard } from "../../newVersion/component/CreateCaseWizard/fixture";

const button = (name: string) => page.getByRole("button", { name });
const arrange = () => button("Arrange a Call Back now");
const dialog = () => page.getByRole("dialog");

type Numbers = { phoneNumber?: string; additionalPhoneNumbers?: string[] };

/**
 * The create request never gets an answer, so a test can see it go out without the wizard moving
 * on.
 */
const openStep = (user: Numbers, service?: Partial<ServiceOffer>) =>
  openWizard({
    newCall: { step: 6, folder: { id: 30, files: [file(1)] } },
    service,
    user,
    answers: { "post /consultation/create": new Promise(() => {}) },
  });

// Each row gives the saved number, how it is shown and whether it can be called. 447700900123
// loses its 44 and gains a 0, which makes 11 digits and is valid; 0161496000012 has 13, one more
// than allowed. A missing number becomes "07", shown as "07--".
test.each([
  ["with the country's code", "447700900123", "07700-900-123", true],
  ["with a plus before it", "+44 7700 900123", "07700-900-123", true],
  ["with blanks and hyphens", "0161 496-0000", "01614-960-000", true],
  ["with too many digits", "0161496000012", "01614-960-00012", false],
  ["with an extension", "01614960000x1", "01614-960-000x1", false],
  ["that is missing", undefined, "07--", false],
])("a main number %s", async (_what, phoneNumber, shown, isValid) => {
  await openStep({ phoneNumber });
  await expect.element(page.getByText(shown, { exact: true })).toBeVisible();
  if (isValid) await expect.element(arrange()).toBeEnabled();
  else await expect.element(arrange()).toBeDisabled();
});

test("the referrer is called on the number that they choose and confirm", async () => {
  const { requests } = await openStep({ additionalPhoneNumbers: ["0161 496 0000", "999"] });
  await button("Select another number").click();
  await page.getByRole("menuitem", { name: "01614-960-000" }).click();
  // Choosing closes the menu, and the focus has to return to the button that opened it.
  await expect.element(button("Select another number")).toHaveFocus();
  await arrange().click();
  await expect.element(dialog()).toHaveTextContent("Are you sure you want Vornalix to call 0161 496 0000?");
  await dialog().getByRole("button", { name: "No" }).click();
  await expect.element(dialog()).not.toBeInTheDocument();
  // Answering No must leave nothing sent.
  expect(requests).toEqual([]);

  await arrange().click();
  await dialog().getByRole("button", { name: "Yes" }).click();
  // The question shows the number with its blanks, but the request carries digits only: 0161 496
  // 0000 goes out as 01614960000.
  const fields = expect.objectContaining({ callback: true, phoneNumber: "01614960000", type: "CALL" });
  await vi.waitFor(() => expect(requests.at(-1)).toEqual(["post /consultation/create", fields]));
});

test("a number that has left the account meanwhile is not called", async () => {
  const numbers = { phoneNumber: "07700 900123", additionalPhoneNumbers: ["0161 496 0000"] };
  const { dispatch } = await openStep(numbers);
  // Stands for the account being fetched again while the step is open.
  const change = (user: Numbers) => dispatch({ type: "UserFetched", args: { user: { id: 7, ...user } } });
  const shown = (number: string) => expect.element(page.getByText(number, { exact: true }).first()).toBeVisible();
  // With nothing chosen the step follows the main number. After a choice, a new main number
  // changes nothing, until the chosen one is gone from the account and the main number takes over
  // again.
  change({ ...numbers, phoneNumber: "07700 900456" });
  await shown("07700-900-456");
  await button("Select another number").click();
  await page.getByRole("menuitem", { name: "01614-960-000" }).click();
  change({ ...numbers, phoneNumber: "07700 900789" });
  await shown("01614-960-000");
  change({ phoneNumber: "07700 900789", additionalPhoneNumbers: [] });
  await shown("07700-900-789");
});

test("what the service wants to see comes before the question", async () => {
  // One file is in the folder and two are wanted, so the notice comes up in place of the question
  // about calling.
  await openStep({ phoneNumber: "07700900123" }, { minimumAttachments: 2 });
  await arrange().click();
  await expect.element(dialog()).toHaveTextContent("Please upload at least 2 attachments before submitting.");
});

test("files that come along are shown, and nobody leaves the page without them", async () => {
  const { tell } = await openStep({ phoneNumber: "07700900123" });
  await expect.element(button("Upload new file")).toBeVisible();
  expect(hasUnsavedWork()).toBe(true);
  // Removing the last file ends the hold on leaving the page, but the upload area stays open.
  tell({ type: "SetUploadedFiles", args: { id: 30, files: [] } });
  await expect.element(page.getByText(String(file(1).name))).not.toBeInTheDocument();
  await expect.element(button("Upload new file")).toBeVisible();
  expect(hasUnsavedWork()).toBe(false);
});
