/*
 * Runs the outcomes screen in a real browser against canned answers and checks which requests it
 * sends and what stays visible. Each test calls `open`, which mounts the part, dispatches the
 * first fetch and records the query of every request for cases in `asked`. The tests then click
 * through tabs, pages, filters and status buttons, or dispatch actions directly where the order of
 * answers matters. Requests follow clicks with a delay, so expectations on them mostly poll. The
 * clock is set by hand, because the days in the queries derive from it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { OutcomeCaseEntry, PatientFlowStatus } from "../../../common/records/cases/PatientFlow";
import { ADDRESS, CARDIOLOGY } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { openPart } from "../fixture";
import { ServiceOutcomes } from ".";

/**
 * `fields` replaces whole top-level keys: a test that passes its own `summary` also loses the
 * status and the time given here. The status was last updated 75 minutes before the clock's
 * present time, which the duration test reads back as "1hr 15min".
 */
const caseOf = (id: number, outcomeStatus: PatientFlowStatus, fields: Partial<OutcomeCaseEntry> = {}) => ({
  id,
  type: "TEXT",
  patient: { type: "Verified", patientRecord: { fullName: `Patient ${id}`, dateOfBirth: "05/03/1975" } },
  summary: { outcomeStatus, lastStatusUpdated: Date.now() - 75 * 60_000 },
  ...fields,
});

/**
 * The counts appear in the tab names, as "Day unit (25)" and "Ward (1)". With ten patients to a
 * page, 25 gives three pages, so page 3 starts at offset 20.
 */
const OUTCOMES = [
  { id: 1, outcome: "Day unit", count: 25 },
  { id: 2, outcome: "Ward", count: 1 },
];

/** The service's referred patients, with 25 for the day unit. */
async function open(cases: unknown, answers: Record<string, unknown> = {}) {
  // Holds queries in the order in which they were sent. The first one comes from the fetch in
  // `open` itself, which is why several tests skip it with `slice`.
  const asked: Record<string, unknown>[] = [];
  const part = await openPart(ServiceOutcomes, {
    [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, canManagePatientFlow: true, canManageConfiguration: true } },
    [`get ${ADDRESS}/outcomes`]: OUTCOMES,
    // A function is called anew for each request, so a test can change the list or hand out a
    // queue of answers; anything else is the same answer every time.
    [`get ${ADDRESS}/outcomes/cases`]: (query: Record<string, unknown>) => {
      asked.push(query);
      return typeof cases === "function" ? cases() : cases;
    },
    ...answers,
  });
  // Awaited, so that the first list has been asked for before a test touches the screen.
  await part.dispatch(ServiceActions.Actions.FetchOutcomes());
  return { ...part, asked };
}

const button = (name: string) => page.getByRole("button", { name, exact: true });

// The stored outcome is removed because local storage outlives a test, and the next one would
// otherwise start with a leftover choice.
beforeEach(async () => {
  localStorage.removeItem("service.activeOutcomeId");
  // Only `Date` is replaced: real timers must go on running, or polling would hang. Months count
  // from 0, so this is noon on 6 March 2024.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2024, 2, 6, 12) });
  await page.viewport(1280, 800);
  // The first click in the tests' frame would bring somebody back to it.
  window.focus();
});
afterEach(() => void vi.useRealTimers());

test("other patients begin at their first page, and days that nobody has chosen follow the calendar", async () => {
  // The default range runs from seven days ago until today: on 6 March from 28 February, on 7
  // March from 29 February, as 2024 is a leap year.
  const { asked } = await open([caseOf(7, "Expected")]);
  await button("3").click();
  // Unticking a status while on page 3 must bring the offset back from 20 to 0.
  await page.getByRole("checkbox", { name: "Admitted" }).click();
  await button("2").click();
  // One minute past midnight: the next request has to move both days on, though the screen has
  // stayed open.
  vi.setSystemTime(new Date(2024, 2, 7, 0, 1));
  await page.getByRole("tab", { name: "Ward (1)" }).click();
  // Only the first day is chosen here. It stays at 1 March from now on, while the last day still
  // follows the calendar to 8 March.
  await page.getByRole("textbox", { name: "First day" }).fill("01-03-2024");
  await userEvent.keyboard("{Enter}");
  vi.setSystemTime(new Date(2024, 2, 8, 0, 1));
  await page.getByRole("tab", { name: "Day unit (25)" }).click();
  await button("Yesterday").click();

  const all = "Expected,Arrived,Admitted,Discharged,Transferred";
  const some = "Expected,Arrived,Discharged,Transferred";
  // Eight requests for one opening and seven actions: none is sent twice, and none is left out.
  await expect
    .poll(() => asked.map(({ outcome, offset, statuses, from, to }) => [outcome, offset, statuses, from, to]))
    .toEqual([
      ["Day unit", 0, all, "20240228", "20240306"],
      ["Day unit", 20, all, "20240228", "20240306"],
      ["Day unit", 0, some, "20240228", "20240306"],
      ["Day unit", 10, some, "20240228", "20240306"],
      ["Ward", 0, some, "20240229", "20240307"],
      ["Ward", 0, some, "20240301", "20240307"],
      ["Day unit", 0, some, "20240301", "20240308"],
      ["Day unit", 0, some, "20240307", "20240307"],
    ]);
});

test("those who are still expected are listed however long ago they were referred", async () => {
  const { asked } = await open([caseOf(7, "Expected")]);
  // With these four unticked, "Expected" alone remains, and the first day jumps back to the start
  // of 2000.
  for (const name of ["Arrived", "Admitted", "Discharged", "Transferred"]) {
    await page.getByRole("checkbox", { name }).click();
  }
  await expect.element(page.getByRole("textbox", { name: "First day" })).toHaveValue("01-01-2000");
  // Days that somebody chooses win over the far first day, even while only "Expected" is ticked.
  await button("Yesterday").click();
  await page.getByRole("checkbox", { name: "Arrived" }).click();
  // This choice hands the days back to the calendar. Unticking "Arrived" afterwards therefore
  // reaches back to 2000 again, which it would not do if 28 February had been kept as a chosen
  // day.
  await button("Last 7 days").click();
  await page.getByRole("checkbox", { name: "Arrived" }).click();
  // Five requests precede the button "Yesterday": one from opening and four from the checkboxes.
  // `slice(4)` keeps the last of these, the first with "Expected" alone.
  await expect
    .poll(() => asked.slice(4).map(({ statuses, from, to }) => [statuses, from, to]))
    .toEqual([
      ["Expected", "20000101", "20240306"],
      ["Expected", "20240305", "20240305"],
      ["Expected,Arrived", "20240305", "20240305"],
      ["Expected,Arrived", "20240228", "20240306"],
      ["Expected", "20000101", "20240306"],
    ]);
});

test("a patient is marked as arrived once that is confirmed, and a double click takes back one patient only", async () => {
  const address = (id: number) => `post ${ADDRESS}/consultations/${id}/status`;
  // Read through a function below, so that a list fetched after a change shows what the handlers
  // have made of it.
  let listed = [caseOf(7, "Expected"), caseOf(8, "Arrived"), caseOf(9, "Arrived")];
  const { sent } = await open(() => listed, {
    [address(7)]: { success: true },
    [address(8)]() {
      // Drops patients 7 and 8, leaving only 9, whose own "Undo" then moves up to where the
      // pointer is.
      listed = listed.slice(2);
      return { success: true };
    },
    [address(9)]: { success: true },
  });
  await button("Change to Arrived").click();
  await expect.element(page.getByText("Are you sure you want to mark patient Patient 7 as arrived?")).toBeVisible();
  // A refusal must send nothing; the single entry in `sent` after the later "Yes" proves it.
  await button("No").click();
  await button("Change to Arrived").click();
  await button("Yes").click();
  await expect.poll(sent).toEqual([[address(7), { status: "Arrived" }]]);

  // The second click of the pair may land on patient 9's button once the row of patient 8 has
  // gone. Patient 9 has an answer prepared too, so a stray request would be recorded as a second
  // entry.
  await button("Undo").first().dblClick();
  await expect.element(page.getByText("Patient 8")).not.toBeInTheDocument();
  expect(sent().slice(1)).toEqual([[address(8), { status: "Expected" }]]);
});

test("an old list undoes nothing that a colleague has marked, and a change whose answer is lost is no failure", async () => {
  let listed = [caseOf(7, "Expected"), caseOf(8, "Arrived")];
  const change = `post ${ADDRESS}/consultations/8/status`;
  const { sent } = await open(() => listed, {
    [change]() {
      // The change takes effect although its answer is a failure, as when a connection breaks
      // after the server has done its work.
      listed = [caseOf(7, "Discharged"), caseOf(8, "Expected")];
      return failure();
    },
  });
  // Changed after the screen has drawn its rows: these still show patient 7 as expected, while a
  // new fetch says discharged.
  listed = [caseOf(7, "Discharged"), caseOf(8, "Arrived")];
  await button("Change to Arrived").click();
  await button("Yes").click();
  await expect.element(page.getByText("This list has changed meanwhile. Please look again.")).toBeVisible();
  await button("OK").click();
  // The list has been replaced after the message, so the row now shows the colleague's mark.
  await expect.element(page.getByText("Discharged", { exact: true }).last()).toBeVisible();

  await button("Undo").last().click();
  await expect.element(button("Change to Arrived")).toBeVisible();
  // Patient 7 was never posted, because the status no longer matched the one on the button's row.
  // Patient 8 was posted once and not repeated after the failure.
  expect(sent()).toEqual([[change, { status: "Expected" }]]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("when the patients with one outcome can't be listed, those with another can", async () => {
  // Taken from the front, one for each request: the first outcome fails, the second succeeds.
  const answers: unknown[] = [failure(500), [caseOf(7, "Expected")]];
  await open(() => answers.shift());
  await expect.element(page.getByRole("alert")).toHaveTextContent("The patients could not be loaded.");
  await page.getByRole("tab", { name: "Ward (1)" }).click();
  await expect.element(page.getByText("Patient 7")).toBeVisible();
});

test("patients who come late never stand under an outcome that was chosen meanwhile, nor take it off its first page", async () => {
  // Both answers stay open until `give` is called, which lets the test decide the order in which
  // they arrive.
  const [late, counted] = [laterAnswer(), laterAnswer()];
  const counts: unknown[] = [OUTCOMES, OUTCOMES, counted.answer];
  // In order: the opening list, page 3 of the day unit, the ward's failure, and the ward's list on
  // the second try.
  const answers: unknown[] = [[caseOf(7, "Expected")], late.answer, failure(500), [caseOf(9, "Expected")]];
  const { asked, dispatch } = await open(() => answers.shift(), { [`get ${ADDRESS}/outcomes`]: () => counts.shift() });
  const turning = dispatch(ServiceActions.Actions.UpdateOutcomeParams({ offset: 20 }));
  // Page 3 must really be under way before the ward is chosen, or the overlap that this test is
  // about would not occur.
  await expect.poll(() => asked).toHaveLength(2);
  const choosing = dispatch(ServiceActions.Actions.UpdateOutcomeParams({ activeOutcomeId: "Ward" }));
  // Patient 8 belongs to the day unit but arrives when the ward is already chosen. The counts are
  // released only after this answer has been dealt with.
  late.give([caseOf(8, "Expected")]);
  await turning;
  counted.give(OUTCOMES);
  await choosing;
  await expect.element(page.getByRole("alert")).toHaveTextContent("The patients could not be loaded.");
  await button("Try again").click();
  await expect.element(page.getByText("Patient 9")).toBeVisible();
  // Both requests for the ward start at 0, so neither the offset of 20 nor the late answer has
  // carried over.
  expect(asked.slice(1).map(({ outcome, offset }) => [outcome, offset])).toEqual([
    ["Day unit", 20],
    ["Ward", 0],
    ["Ward", 0],
  ]);
});

test("patients who can't be fetched again stay on the screen, also before anybody has chosen an outcome", async () => {
  const answers: unknown[] = [[caseOf(7, "Expected")], failure(500)];
  const { dispatch } = await open(() => answers.shift());
  await dispatch(ServiceActions.Actions.FetchOutcomes());
  // An empty queue shows that the second request was made and failed. Without this check, patient
  // 7 would be visible even if nothing had been fetched again.
  expect(answers).toEqual([]);
  await expect.element(page.getByText("Patient 7")).toBeVisible();
});

test("at least one status stays chosen", async () => {
  const { asked } = await open([caseOf(7, "Arrived")]);
  // "Arrived" comes last, so its click would leave no status at all and has to be without effect.
  for (const name of ["Expected", "Admitted", "Discharged", "Transferred", "Arrived"]) {
    await page.getByRole("checkbox", { name }).click();
  }
  await expect.element(page.getByRole("checkbox", { name: "Arrived" })).toBeChecked();
  expect(asked.at(-1)?.statuses).toBe("Arrived");
  // The clock stands still, so the 75 minutes set in `caseOf` are exact.
  await expect.element(page.getByRole("cell", { name: "1hr 15min" })).toBeVisible();
});

test("a report and the referrer's comment are read as they are now, not as they were when the list came", async () => {
  const listed = caseOf(7, "Expected", { requesterComment: "Needs a wheelchair." });
  // Differs from the listed case in the comment alone, so the comment tells which of the two was
  // opened.
  const call = { ...listed, requesterComment: "Allergic to penicillin." };
  const { getState } = await open([listed], { "get /api/admin/getConsultationByHospitalDepartment/7": { call } });
  const opened = (name: "selectedReport" | "commentCall") => getState().get("service").get(name);
  await button("Report").click();
  await expect.poll(() => opened("selectedReport")?.get("requesterComment")).toBe(call.requesterComment);
  await button("Attachments").click();
  await expect.poll(() => opened("commentCall")?.get("requesterComment")).toBe(call.requesterComment);
});

test("where single cases can't be opened, a report is read from the list that holds its text", async () => {
  const patient = { type: "Verified", formattedNhsNumber: "943-476-5919" };
  // The text in `fieldValues` is what allows the listed row to stand in for the case. Patient 8
  // has a summary without it.
  const summary = {
    outcomeStatus: "Expected",
    fieldValues: [{ value: "Admit today." }],
  } as OutcomeCaseEntry["summary"];
  const refusal = "get /api/admin/getConsultationByHospitalDepartment/";
  // Both cases are refused alike; only the row's content decides whether a report opens.
  const { getState } = await open([caseOf(7, "Expected", { patient, summary }), caseOf(8, "Expected")], {
    [`${refusal}7`]: failure(403),
    [`${refusal}8`]: failure(403),
  });
  const opened = () => getState().get("service").get("selectedReport")?.get("id");
  await expect.element(page.getByText("943-476-5919")).toBeVisible();
  await button("Report").first().click();
  await expect.poll(opened).toBe(7);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await button("Report").last().click();
  await expect.element(page.getByText("You do not have the permission to open this report.")).toBeVisible();
  // The refused report of patient 8 leaves the earlier selection in place.
  expect(opened()).toBe(7);
});

test("whoever comes back to the window finds new patients, and is not disturbed when these can't be fetched", async () => {
  const answers: unknown[] = [[caseOf(7, "Expected")], failure(500), [caseOf(8, "Expected")]];
  const { asked, getState, subscribe } = await open(() => answers.shift());
  const disturbed = vi.fn();
  // Looks at every state on the way, not just the last one, so even a brief busy sign or error
  // window would be caught.
  subscribe(() => {
    const ui = getState().get("ui");
    if (ui.get("busy") || ui.get("showErrorModal")) disturbed();
  });
  window.dispatchEvent(new Event("focus"));
  // Waits for the failing request before the next focus event, so that the two refreshes take
  // their answers in turn.
  await expect.poll(() => asked).toHaveLength(2);
  await expect.element(page.getByText("Patient 7")).toBeVisible();
  window.dispatchEvent(new Event("focus"));
  await expect.element(page.getByText("Patient 8")).toBeVisible();
  expect(disturbed).not.toHaveBeenCalled();
});
