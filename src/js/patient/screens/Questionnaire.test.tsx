/*
 * Walks through the older page from the date of birth to the thanks, with canned answers in place
 * of the server. On the way it goes back by button and by browser history, types digits of another
 * script, and has the sending refused twice as too large. The steps build on each other, so their
 * order matters.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { failure, startWith } from "../../common/actions/fixture";
import { chooseFiles } from "../../common/utils/files/chooseFiles";

// The browser's own file dialog cannot be worked from the test. Vitest moves this call above the
// imports, so the page gets the mock too.
vi.mock("../../common/utils/files/chooseFiles", () => ({ chooseFiles: vi.fn() }));

const LINK = { id: 1, code: "abc", type: "photo", status: "Interacted", patient: { id: 2 } };
/**
 * The last field is no question: its text must be missing from the check before sending and appear
 * only after it.
 */
const FIELDS = [
  { id: 1, name: "Where is it?", componentType: "Text" },
  { id: 2, name: "Since when?", componentType: "Text", required: true },
  { id: 3, name: "How many days?", componentType: "Number" },
  { id: 4, name: "<b>We will call you</b>", componentType: "ThankPageText", fieldKey: "ThankPageText" },
];
const FURTHER_FIELDS = [{ id: 5, name: "And these?", componentType: "Text", required: true }];
const SEND = "upload /patients/interactions/abc/photos";

/**
 * The name has to match exactly, so that a button which merely contains the word is not pressed.
 */
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const field = (name: string) => page.getByRole("textbox", { name });
const heading = (name: string) => expect.element(page.getByRole("heading", { name })).toBeVisible();

test("on the older page Back loses no answer, and what goes with a file that is too large is asked for again", async () => {
  document.body.innerHTML = '<div id="root"></div>';
  // Sets the query without loading a page, before main is imported below.
  window.history.replaceState(null, "", "?code=abc&older=true");
  // Taken from the front, one for each sending: two refusals with 413, then a success.
  const sendings = [failure(413), failure(413), {}];
  const { requests } = startWith({
    "get /patients/interactions/abc": { success: true, code: "abc", type: "photo" },
    "post /patients/interactions/abc": {
      ...LINK,
      questionnaire: { id: 1, name: "Your skin", fields: FIELDS },
      secondaryQuestionnaire: { id: 2, name: "The others", fields: FURTHER_FIELDS },
      secondaryQuestionnaireMode: "Once",
    },
    [SEND]: () => sendings.shift(),
  });
  // Each file holds a single byte: the refusals come from the list above, not from a real size.
  const films = ["rash.mp4", "knee.mp4", "hand.mp4"].map((name) => new File(["x"], name, { type: "video/mp4" }));
  vi.mocked(chooseFiles).mockResolvedValue(films);
  await import("../main");
  window.PatientApplication?.();

  await page.getByLabelText("Day").fill("۱");
  await page.getByLabelText("Month").fill("۲");
  await page.getByLabelText("Year").fill("۱۹۵۰");
  await press("Continue");
  // The date typed in Persian digits must reach the server in plain ones, with day and month
  // padded.
  await expect.poll(() => requests.at(-1)?.[1]).toMatchObject({ dateOfBirth: "01/02/1950" });
  await press("Take or choose pictures");
  await expect.element(page.getByRole("button", { name: "Remove rash.mp4" })).toBeVisible();
  await press("Continue");

  await field("Where is it?").fill("Left shin");
  await press("Back");
  await heading("Send your pictures");
  await press("Continue");
  await expect.element(field("Where is it?")).toHaveValue("Left shin");

  await field("Where is it?").fill("Right shin");
  // The browser's way back has to keep the answer just as the Back button did.
  window.history.back();
  await heading("Send your pictures");
  await press("Continue");
  await expect.element(field("Where is it?")).toHaveValue("Right shin");
  await press("Continue");
  await expect.element(field("Since when?")).toBeVisible();

  // Back does not leave at once with "1,5" in a number field: it offers to stay, and the answer is
  // then put right.
  await field("How many days?").fill("1,5");
  await press("Back");
  await press("Stay");
  await field("How many days?").fill("۱۵");

  await field("Since when?").fill("May");
  await press("Continue");
  await field("And these?").fill("Also May");
  await press("Continue");
  await heading("Check before you send");
  // The pattern also checks the order of the answers, and that "۱۵" has become 15.
  await expect.element(page.getByRole("main")).toHaveTextContent(/Right shin.*May.*15.*Also May/);
  await expect.element(page.getByRole("main")).not.toHaveTextContent("We will call you");

  // The button stands below all that is sent.
  await page.viewport(360, 440);
  await press("Send");
  await expect.element(page.getByText("are too large to be sent")).toBeInViewport();
  // Removing the second file asks the further question again, although it had been answered with
  // "Also May".
  await press("Remove knee.mp4");
  await field("And these?").fill("June");
  await press("Continue");
  await press("Send");
  // After the second refusal the first file goes, and this time the question from the first
  // questionnaire returns.
  await press("Remove rash.mp4");
  await field("Since when?").fill("July");
  await press("Continue");
  await press("Send");
  await expect.element(page.getByText("We will call you")).toBeVisible();
  // Of three files only hand.mp4 is left. It was chosen third but is sent as file0, and "July" has
  // replaced "May".
  expect(requests.at(-1)).toEqual([SEND, expect.objectContaining({ "0.fields_2": "July", file0: films[2] })]);
});
