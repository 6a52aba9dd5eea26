/*
 * Walks through one visit in a browser, from the date of birth over the questions to the thank-you
 * page, while prepared answers stand in for the server. Checks of the date of birth and sendings
 * each have a queue, from which every request takes the next answer, so the clicks must match the
 * queues in number and order. Each step builds on the state that the one before has left, and the
 * last request shows what was gathered on the way.
 */
import dayjs from "dayjs";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure, startWith } from "../common/actions/fixture";
import { chooseFiles } from "../common/utils/files/chooseFiles";
import { drawPicture } from "../platform/drawPicture";

// Vitest moves this above the imports, so the page gets the replaced function too and the test
// decides which files are chosen.
vi.mock("../common/utils/files/chooseFiles", () => ({ chooseFiles: vi.fn() }));

const PATIENT = { id: 2, firstName: "Ann", surname: "Bell" };
const LINK = { id: 1, code: "abc", type: "questionnaire", status: "Interacted", patient: PATIENT };
const VERIFY = "post /patients/interactions/abc";
const SEND = "upload /patients/interactions/abc/submitQuestionnaire";

const ifSmoker = { dependentFieldId: 1, dependentValue: "Yes" };
/**
 * Fields 2 and 6 count only after "Yes" to field 1, and the closing text never does: 3 questions
 * for "No", 5 for "Yes".
 */
const FIELDS = [
  { id: 1, name: "Do you smoke?", componentType: "Radios", description: "No\nYes", required: true },
  { id: 2, name: "How many a day?", componentType: "Number", required: true, ...ifSmoker },
  { id: 3, name: "Anything else?", componentType: "Text" },
  { id: 4, name: "A picture, please", componentType: "FileUpload", fieldKey: "FileUpload", required: true },
  { id: 6, name: "Since when?", componentType: "Date", required: true, ...ifSmoker },
  { id: 5, name: "<b>We will call you</b>", componentType: "ThankPageText", fieldKey: "ThankPageText" },
];

/** A year back. The first day of the week is also the first to lie beside a narrow screen. */
const MONDAY = dayjs().subtract(1, "year").date(8).day(8);

const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * Focus is part of the check: a heading that is merely visible does not pass.
 */
const heading = (name: string) => expect.element(page.getByRole("heading", { level: 1, name })).toHaveFocus();
const goOn = () => button("Continue").click();
/** Whether the browser asks before it closes the page. */
const isHeld = () => !window.dispatchEvent(new Event("beforeunload", { cancelable: true }));

async function enterBirthday(): Promise<void> {
  await page.getByLabelText("Day").fill("1");
  await page.getByLabelText("Month").fill("2");
  await page.getByLabelText("Year").fill("1950");
  await userEvent.keyboard("{Enter}");
}

test("from the link to the sent answers, with a refused birthday, a change of mind and a lost connection", async () => {
  await page.viewport(360, 740);
  document.body.innerHTML = '<div id="root"></div>';
  window.history.replaceState(null, "", "?code=abc");
  const tooMany = "Too many wrong dates of birth. Please try again in ten minutes.";
  // Used up in this order: refused, not judged, not judged but with the server's own words,
  // accepted.
  const checks = [
    failure(403),
    failure(),
    failure(429, { message: tooMany }),
    { ...LINK, questionnaire: { id: 1, name: "Health", fields: FIELDS } },
  ];
  // The first gets no answer, the second is refused for its size, the third succeeds.
  const sendings = [failure(), failure(413, { message: "This file is too large: walk.mp4" }), {}];
  const { requests } = startWith({
    "get /patients/interactions/abc": { ...LINK, success: true },
    "get /patients/interactions/folder/abc": { status: "Interacted" },
    [VERIFY]: () => checks.shift(),
    [SEND]: () => sendings.shift(),
  });
  const picture = new File([await drawPicture(100, 50, () => {})], "rash.jpg", { type: "image/jpeg" });
  const film = new File(["x"], "walk.mp4", { type: "video/mp4" });
  vi.mocked(chooseFiles).mockResolvedValue([picture, film]);

  const release = vi.fn();
  const keepAwake = vi.spyOn(navigator.wakeLock, "request").mockImplementation(async () => ({ release }) as never);

  // Loaded only now, so that the root element, the code in the address and the prepared answers
  // are there before the page starts.
  await import("./main");
  window.PatientApplication?.();

  await heading("What is your date of birth?");
  await enterBirthday();
  await expect.element(page.getByRole("alert")).toHaveTextContent("not the date of birth that we have");
  // The date is still filled in, so pressing the button again is enough to use up the next check.
  await goOn();
  await expect.element(page.getByRole("alert")).toHaveTextContent("could not check");
  await goOn();
  await expect.element(page.getByRole("alert")).toHaveTextContent(tooMany);
  const name = page.getByText("For Ann BELL");
  // The link's first answer already carries the patient's name, but it may not show until the date
  // of birth is accepted.
  expect(name.query(), "whoever has found the phone").toBeNull();
  await goOn();

  await heading("Question 1 of 3");
  await expect.element(name).toBeVisible();
  expect(isHeld()).toBe(false);
  // Without an answer to a required question the page stays where it is, and it preselects none.
  await goOn();
  await expect.element(page.getByLabelText("No")).not.toBeChecked();
  await page.getByLabelText("Yes").click();
  await expect.element(page.getByRole("heading", { name: "Question 1 of 5" })).toBeVisible();
  await expect.element(page.getByLabelText("Yes")).toHaveFocus();
  await page.getByLabelText("No").click();
  // The second click must not skip a question: after "No" this leads to 2 of 3, not to 3 of 3.
  await button("Continue").dblClick();
  await expect.element(page.getByRole("heading", { name: "Question 2 of 3" })).toBeVisible();
  await page.getByRole("textbox", { name: "Anything else?" }).fill("Asthma");
  await userEvent.keyboard("{Enter}");
  await heading("Question 3 of 3");
  await goOn();
  await expect.element(page.getByRole("alert")).toHaveTextContent("at least 1 file");
  await button("Take or choose pictures").click();
  // Its preview takes time and the film is added before it, so once this button shows, both files
  // are there.
  await expect.element(button("Remove rash.jpg")).toBeVisible();
  await goOn();

  await heading("Check before you send");
  expect(isHeld(), "only this page has the answers").toBe(true);
  const review = window.location.hash;
  window.history.back();
  await heading("Question 3 of 3");
  window.history.forward();
  // Question 3 is on screen before and after, so the address has to be awaited first; otherwise
  // the next check could pass before the browser has moved. Going forward does not bring the
  // review back, only "Continue" does.
  await vi.waitFor(() => expect(window.location.hash).toBe(review));
  await heading("Question 3 of 3");
  await goOn();
  await button("Change answer 1").click();
  await page.getByLabelText("Yes").click();
  await goOn();
  // What the change has brought up is asked, and nothing else again.
  await page.getByRole("textbox", { name: "How many a day?" }).fill("5");
  await goOn();
  await page.getByRole("textbox", { name: "Since when?" }).click();
  await page.getByRole("button", { name: "Last year" }).click();
  // The day lies between the 10th and the 16th, so it is in the month that one step back by a year
  // shows.
  await page.getByTitle(MONDAY.format("YYYY-MM-DD")).click();
  await goOn();
  await heading("Check before you send");

  expect(keepAwake).not.toHaveBeenCalled();
  await button("Send").click();
  await heading("It was not sent");
  await expect.element(page.getByText(/connected to the internet/)).toBeVisible();
  // Nothing has changed since the lost sending, so it goes out again without first asking whether
  // the former one arrived.
  await button("Try again").click();
  await expect.element(page.getByText("“walk.mp4” is too large to be sent.")).toBeVisible();
  await button("Remove walk.mp4").click();
  // With the film gone the submission differs from the one that got no answer, so the folder
  // address is asked first. It says "Interacted", not "Completed", and the third sending goes
  // ahead.
  await button("Try again").click();
  await heading("Thank you, it is sent");
  // The phone stays awake while it sends, and no longer.
  await expect.poll(() => [keepAwake, release].map(({ mock }) => mock.calls.length)).toEqual([3, 3]);
  await expect.element(page.getByText("We will call you")).toBeVisible();
  await expect.element(page.getByText(/not for emergencies: call 999/)).toBeVisible();
  expect(isHeld()).toBe(false);
  // Keys begin with the index of their answer set, here 0. The film was added first and would have
  // been file0; since its removal the picture has moved up from file1.
  expect(requests.at(-1)).toEqual([
    SEND,
    expect.objectContaining({
      dateOfBirth: "01/02/1950",
      "0.fields_1": "Yes",
      "0.fields_2": "5",
      "0.fields_3": "Asthma",
      "0.fields_6": MONDAY.format("YYYY-MM-DD"),
      consented: "false",
      file0: picture,
    }),
  ]);
});
