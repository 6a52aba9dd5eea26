/*
 * Runs the clinical record viewer in a browser with `http.post` replaced, and checks what is asked
 * for, with which dates, and what is shown when an answer is refused, fails or comes late. The
 * usual answer repeats the code of the section that was requested, so the text on the page proves
 * which request it belongs to. The spy is shared by the tests and reset before each one, after
 * which a test sets up its own answers.
 */
import dayjs from "dayjs";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CareRecordAnswer } from "../../../../common/records/patients/CareRecordAnswer";
import { http } from "../../../../common/utils/server/http";
import { ISO_DATE } from "../../../../common/utils/times/dates";
import { PatientClinicalRecord } from ".";

const post = vi.spyOn(http, "post");
/**
 * The second argument of the newest request, which holds its fields.
 */
const lastRequest = () => post.mock.lastCall?.[1];

const TODAY = dayjs().format(ISO_DATE);
const THREE_YEARS_AGO = dayjs().subtract(3, "year").format(ISO_DATE);
/**
 * Both days lie in the month two months back: in June 2024 they are 2024-04-05 and 2024-04-10. So
 * they make a range in the right order that lies between the default start and today.
 */
const FIFTH = dayjs().subtract(2, "month").date(5).format(ISO_DATE);
const TENTH = dayjs().subtract(2, "month").date(10).format(ISO_DATE);

const holding = (html: string): CareRecordAnswer => ({ success: true, html });
const refusedWith = (code: string): CareRecordAnswer => ({ success: false, code, error: "No." });

const section = (name: string) => page.getByText(name, { exact: true });
const start = () => page.getByPlaceholder("Start");
const end = () => page.getByPlaceholder("End");

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  // The reset also drops answers that an earlier test set for good or left unused. Code "MED" is
  // answered with "Section MED".
  post.mockReset().mockImplementation(async (_address, fields) => holding(`<p>Section ${fields?.code}</p>`));
});

const show = () => render(<PatientClinicalRecord patientRecordId={7} practiceId={3} checkHospitalDepartmentId={12} />);

test("the sections are closed at first, and each is asked for when it opens", async () => {
  await show();
  await expect.element(section("Administrative Items")).toBeVisible();
  await expect.element(page.getByText("Section")).not.toBeInTheDocument();
  expect(lastRequest()).toMatchObject({ patientRecordId: 7, practiceId: 3, checkHospitalDepartmentId: 12 });

  await section("Summary").click();
  await expect.element(page.getByText("Section SUM")).toBeVisible();
  await expect.element(start()).not.toBeInTheDocument();
  // The summary is not dated: it shows no pickers, and its request carries neither day.
  expect(lastRequest()).toMatchObject({ code: "SUM", display: "Summary", start: undefined, end: undefined });

  await section("Medications").click();
  await expect.element(page.getByText("Section MED")).toBeVisible();
  await expect.element(page.getByText("Section SUM")).not.toBeInTheDocument();
  // The name sent differs from the heading on the page, "Medication" against "Medications". A
  // dated section starts with the last three years.
  expect(lastRequest()).toMatchObject({ display: "Medication", start: THREE_YEARS_AGO, end: TODAY });

  await section("Medications").click();
  await expect.element(page.getByText("Section MED")).not.toBeInTheDocument();
  // One request for the record, one for the summary and one for the medications: closing a section
  // asks for nothing.
  expect(post).toHaveBeenCalledTimes(3);
});

test("what the record says can be marked, for a referral or a report", async () => {
  await show();
  await section("Medications").click();
  // A triple click marks the whole paragraph, which fails if the text can't be selected.
  await page.getByText("Section MED").tripleClick();
  expect(String(getSelection())).toContain("Section MED");
});

test("a picked day goes for every dated section, and the pickers show what was asked for", async () => {
  await show();
  await section("Observations").click();
  await start().fill(FIFTH);
  await section("Encounters").click();
  // The day picked under Observations is remembered but not shown here yet, because the pickers
  // stand at the range that this section was asked for with.
  await expect.element(start()).toHaveValue(THREE_YEARS_AGO);

  await end().fill(TENTH);
  // The start comes from the pick under Observations and the end from the one under Encounters.
  expect(lastRequest()).toMatchObject({ code: "ENC", start: FIFTH, end: TENTH });
  await expect.element(start()).toHaveValue(FIFTH);

  await end().fill("");
  await end().fill(FIFTH);
  // From the fifth to the fifth spans no day, so the newest request is still the one made when the
  // end was cleared.
  expect(lastRequest(), "a range without a day is not asked for").toMatchObject({ start: FIFTH, end: undefined });
});

test("a late answer stands neither under another section nor under another patient", async () => {
  const { rerender } = await show();
  await section("Medications").click();
  await expect.element(page.getByText("Section MED")).toBeVisible();
  // The promise runs its function at once, so `answerLate` is the real resolver before the next
  // statement. The empty function just satisfies the type.
  let answerLate: (answer: CareRecordAnswer) => void = () => {};
  const late = new Promise<CareRecordAnswer>((resolve) => {
    answerLate = resolve;
  });
  // Holds up the next request alone; the summary after it gets the usual answer.
  post.mockReturnValueOnce(late);
  await section("Problems and Issues").click();
  await expect.element(page.getByText("Please wait while we obtain GP Connect data...")).toBeVisible();
  await section("Summary").click();
  await expect.element(page.getByText("Section SUM")).toBeVisible();
  answerLate(holding("<p>Late</p>"));
  // Gives the late answer its chance to be handled. Without this wait the check below could pass
  // before anything had a chance to go wrong.
  await late;
  await expect.element(page.getByText("Section SUM")).toBeVisible();

  post.mockResolvedValue(refusedWith("gpc-unavailable"));
  // The same component now gets another patient, whose record is refused, so the sections of the
  // first must go.
  await rerender(<PatientClinicalRecord patientRecordId={8} />);
  await expect.element(page.getByText(/has opted out of GP Connect/)).toBeVisible();
  await expect.element(section("Summary")).not.toBeInTheDocument();
});

test.each([
  ["gpc-unavailable", /patient or practice has opted out/],
  ["service-unauthorised", /hospital has not been set up/],
])("the sections give way to the refusal %s", async (code, shown) => {
  await show();
  await expect.element(section("Summary")).toBeVisible();
  // Set after the record has loaded, so the refusal meets a section and not the record. These two
  // codes concern the whole record, hence all the sections go.
  post.mockResolvedValue(refusedWith(code));
  await section("Summary").click();
  await expect.element(page.getByText(shown)).toBeVisible();
  await expect.element(section("Summary")).not.toBeInTheDocument();
});

test.each<[what: string, answer: () => Promise<CareRecordAnswer>]>([
  ["is refused", async () => refusedWith("constructor")],
  ["fails", () => Promise.reject(new Error("500"))],
])("a section that %s says so in its place, and the others stay", async (_what, answer) => {
  await show();
  await section("Medications").click();
  await start().fill(FIFTH);
  // Set between the two picks and good for one request, so that "Try again" gets the usual answer.
  post.mockImplementationOnce(answer);
  await end().fill(TENTH);
  await expect.element(page.getByText("The medications could not be loaded.")).toBeVisible();
  await expect.element(page.getByText("Section MED")).not.toBeInTheDocument();

  await page.getByText("Try again").click();
  await expect.element(page.getByText("Section MED")).toBeVisible();
  // The second attempt repeats the section and the picked range instead of going back to the
  // default.
  expect(lastRequest()).toMatchObject({ code: "MED", start: FIFTH, end: TENTH });
  await section("Allergies and Adverse Reactions").click();
  await expect.element(page.getByText("Section ALL")).toBeVisible();
});

test("a record whose practice does not answer can be asked for again; one that is refused is no matter", async () => {
  // Fails the first request, the one for the record itself, before any section is shown.
  post.mockRejectedValueOnce(new Error("500"));
  const { rerender } = await show();
  await expect.element(page.getByText("The GP Connect record could not be loaded.")).toBeVisible();
  await page.getByText("Try again").click();
  await expect.element(section("Summary")).toBeVisible();

  // An unknown refusal of the whole record shows nothing at all, not even the heading, unlike a
  // failed request, which offers another try.
  post.mockResolvedValue(refusedWith("constructor"));
  await rerender(<PatientClinicalRecord patientRecordId={8} />);
  await expect.element(page.getByText("GP Connect record")).not.toBeInTheDocument();
});

test("a long section keeps its column names in sight, and takes no heading along when it closes", async () => {
  // Forty rows make the table long enough to scroll, and the bottom padding below leaves the page
  // room to do so.
  const rows = "<tr><td>12/03/2021</td><td>04/02/2024</td></tr>".repeat(40);
  post.mockResolvedValue(holding(`<table><tr><td><b>Started</b></td><td><b>Ended</b></td></tr>${rows}</table>`));
  await render(
    <div style={{ paddingBottom: 2000 }}>
      <PatientClinicalRecord />
    </div>,
  );
  await section("Summary").click();
  await expect.element(page.getByText("12/03/2021").last()).toBeVisible();
  // While it opens, its rows are not where they will be.
  await expect.poll(() => document.getAnimations()).toEqual([]);
  page.getByText("12/03/2021").last().element().scrollIntoView({ block: "nearest" });
  // With the last row scrolled to, the column names are seen only if they stay in place above the
  // rows.
  await expect.element(page.getByText("Ended")).toBeInViewport();

  await section("Allergies and Adverse Reactions").element().scrollIntoView();
  // Opening this section closes the long one above it, and the page gets shorter by the height of
  // that table. The heading just clicked must not slide out of view.
  await section("Allergies and Adverse Reactions").click();
  await expect.element(page.getByText("Started")).toBeVisible();
  await expect.element(section("Allergies and Adverse Reactions")).toBeInViewport();
});

test("a page that was left open overnight asks for today's entries", async () => {
  await show();
  await expect.element(section("Medications")).toBeVisible();
  const tomorrow = dayjs().add(1, "day");
  // Only `Date` is faked: with the timers faked as well, polling and animations could stand still.
  // The component was rendered before the clock moved, so a day worked out at that time would be
  // yesterday's.
  vi.useFakeTimers({ toFake: ["Date"], now: tomorrow.toDate() });
  onTestFinished(() => void vi.useRealTimers());
  await section("Medications").click();
  await expect.element(end()).toHaveValue(tomorrow.format(ISO_DATE));
  await start().fill(FIFTH);
  // The end that goes along with the picked start is the new day too.
  expect(lastRequest()).toMatchObject({ start: FIFTH, end: tomorrow.format(ISO_DATE) });
});
