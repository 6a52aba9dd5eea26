/*
 * Mounts the availability dialog in a real browser with canned server answers and works it by its
 * visible labels. A test opens the page through `open`, dispatches `ConfigureSpecialistRoster` so
 * that the rule is fetched, edits hours or holidays, and then compares the body of what was
 * posted. The constants below are shared and are spread into new objects where a test needs a
 * variation. The tests cover a save that fails at first, a colleague's simultaneous change,
 * holidays around today, and answers that arrive in the wrong order.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { AvailabilityRule, RuleServiceEntry } from "../../../common/records/services/AvailabilityRule";
import { ukTime } from "../../../common/utils/times/ukTime";
import { ADDRESS, CARDIOLOGY } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { copiedTo } from "../../utils/workingHours";
import { openPart } from "../fixture";
import { SpecialistAvailabilityModal } from ".";

const { ConfigureSpecialistRoster } = ServiceActions.Actions;

const ANN = { id: 7, fullname: "Ann Bell" };
const BEN = { id: 8, fullname: "Ben Cole" };
/**
 * Times are minutes since midnight: 540 is 9 × 60, so 09:00, and 1020 is 17:00.
 */
const OFFICE = [{ workingHourFromMins: 540, workingHourToMins: 1020 }];
/**
 * From 18:00 to the last minute of the day; 1439 is what the question about two changes shows as
 * 00:00.
 */
const EVENING = [{ workingHourFromMins: 1080, workingHourToMins: 1439 }];

/**
 * Monday is the specialist's own. Tuesday exists just as a default, in two versions, so that
 * ticking it shows which one wins: the evening of `dayWorkingHours`, not the office hours of
 * `workingHours`.
 */
const HEARTS: RuleServiceEntry = {
  id: CARDIOLOGY.id,
  name: "Cardiology",
  rule: { dayWorkingHours: copiedTo("Mon", OFFICE) },
  holidays: [{ startDate: "2090-03-03", endDate: "2090-03-05" }],
  workingHours: copiedTo("Tues", OFFICE),
  dayWorkingHours: copiedTo("Tues", EVENING),
};
/**
 * Without any default hours, a weekday ticked here starts with both times still to be chosen.
 */
const LUNGS: RuleServiceEntry = { id: 32, name: "Lungs", rule: { dayWorkingHours: [] }, holidays: [] };

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const heading = (name: string) => page.getByText(`Availability for ${name}`);

/**
 * The test's answers are spread last, so they could also replace that of the department.
 */
function open(answers: Record<string, unknown>) {
  const department = { ...CARDIOLOGY, canManageConfiguration: true };
  return openPart(SpecialistAvailabilityModal, { [`get ${ADDRESS}`]: { department }, ...answers });
}

test("hours and holidays are saved for each service, once all times are chosen and the server takes them", async () => {
  // The first save is refused and the second accepted; the dialog has to keep the edits in
  // between.
  const saves: unknown[] = [failure(500), { success: true }];
  const { dispatch, sent } = await open({
    "get /specialist/getAvailabilityRule": { ruleServices: [HEARTS, LUNGS] },
    "postJson /specialist/updateAvailabilityRule": () => saves.shift(),
  });
  dispatch(ConfigureSpecialistRoster(ANN));
  await page.getByRole("checkbox", { name: "Tues" }).click();
  await expect.element(page.getByRole("group", { name: "Tuesday" }).getByLabelText("From")).toHaveValue("1080");
  await page.getByLabelText("Service").selectOptions("Lungs");
  // Sunday has no default, so after "To" is set its "From" is still null. Save must then be
  // disabled even while Cardiology is shown, because the check covers the hidden services too.
  await page.getByRole("checkbox", { name: "Sun" }).click();
  await page.getByLabelText("To").selectOptions("8:00 AM");
  await page.getByLabelText("Service").selectOptions("Cardiology");
  await expect.element(page.getByRole("button", { name: "Save" })).toBeDisabled();
  await page.getByLabelText("Service").selectOptions("Lungs");
  // Midnight is stored as 0, which has to count as chosen; a check for falsy values instead of
  // null would keep Save disabled.
  await page.getByLabelText("From").selectOptions("0:00 AM");

  await page.getByRole("tab", { name: "Upcoming holidays" }).click();
  await page.getByLabelText("First day").fill("01/06/2090");
  // A last day before the first, 31 May against 1 June, must add nothing: the list is still empty
  // when 2 June has been filled in, and Enter then adds the corrected pair.
  await page.getByLabelText("Last day").fill("31/05/2090");
  await userEvent.tab();
  await page.getByLabelText("Last day").fill("02/06/2090");
  await expect.element(page.getByText("No upcoming holidays")).toBeVisible();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("01 Jun 2090 - 02 Jun 2090")).toBeVisible();

  await press("Save");
  // Dismisses the message about the failure, after which the same dialog is saved again.
  await press("OK");
  await press("Save");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // Ticking Tuesday adds its default to the Monday that was there; it doesn't replace it.
  const tuesday = { dayWorkingHours: [...copiedTo("Mon", OFFICE), ...copiedTo("Tues", EVENING)] };
  const sunday = { dayWorkingHours: [{ day: "Sun", workingHourFromMins: 0, workingHourToMins: 480 }] };
  const saved = {
    specialistId: ANN.id,
    ruleServices: [
      { ...HEARTS, rule: tuesday },
      { ...LUNGS, rule: sunday, holidays: [{ startDate: "2090-06-01", endDate: "2090-06-02" }] },
    ],
  };
  // The second item of each request is its body. Two equal bodies show that the failure lost
  // nothing, and both services are sent although one was on screen.
  expect(sent().map(([, rule]) => rule)).toEqual([saved, saved]);
});

test("a colleague's holidays and hours stay, and of two changes to one weekday one is chosen", async () => {
  const [away, later] = ["2090-07-01", "2090-08-01"].map((date) => ({ startDate: date, endDate: date }));
  // What the server holds before and after a colleague's change. The first is given to the opening
  // dialog and the second to every later request, so the save meets a Monday evening, a Friday and
  // a holiday that the dialog never showed.
  const rules = [
    { ...HEARTS, holidays: [] },
    {
      ...HEARTS,
      holidays: [away],
      rule: { dayWorkingHours: [...copiedTo("Mon", EVENING), ...copiedTo("Fri", OFFICE)] },
    },
  ];
  const { dispatch, sent } = await open({
    "get /specialist/getAvailabilityRule": () => ({
      ruleServices: [rules.length > 1 ? rules.shift() : rules[0], LUNGS],
    }),
    "postJson /specialist/updateAvailabilityRule": { success: true },
  });
  dispatch(ConfigureSpecialistRoster(ANN));
  await page.getByRole("checkbox", { name: "Tues" }).click();
  // Both sides now differ from the 09:00 to 17:00 that was opened: here Monday becomes 08:00 to
  // 17:00, while the colleague has made it 18:00 to 00:00. Tuesday and Friday were each changed by
  // one side, so they raise no question.
  await page.getByRole("group", { name: "Monday" }).getByLabelText("From").selectOptions("8:00 AM");
  await page.getByRole("tab", { name: "Upcoming holidays" }).click();
  await page.getByLabelText("First day").fill("01/08/2090");
  await page.getByLabelText("Last day").fill("01/08/2090");
  await press("Add holiday");
  await expect.element(page.getByLabelText("First day")).toHaveFocus();
  await press("Save");
  // The availability dialog is still open, so the question is told apart by its text.
  const question = page.getByRole("dialog").filter({ hasText: "Somebody else has changed this, too" }).last();
  await expect.element(question).toHaveTextContent(/Cardiology.*Working hours.*Mon.*18:00 - 00:00.*08:00 - 17:00/);
  // Nothing may be posted before the question is answered.
  expect(sent()).toEqual([]);
  await press("Keep theirs");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // Monday is theirs, as chosen; Tuesday comes from this dialog and Friday from the colleague,
  // merged in the order of the week.
  const hours = [...copiedTo("Mon", EVENING), ...copiedTo("Tues", EVENING), ...copiedTo("Fri", OFFICE)];
  expect(sent().map(([, rule]) => rule)).toEqual([
    {
      specialistId: ANN.id,
      ruleServices: [{ ...HEARTS, holidays: [later, away], rule: { dayWorkingHours: hours } }, LUNGS],
    },
  ]);
});

test("no day that is over begins or ends a holiday, as is said before it is saved; one that has begun can end later", async () => {
  // Days are counted from today in UK time, so the limits tested move along with the calendar.
  const day = (days: number, format = "DD/MM/YYYY") => ukTime().add(days, "day").format(format);
  const [begun, today, later] = [-3, 0, 5].map((days) => day(days, "YYYY-MM-DD")) as [string, string, string];
  const holiday = { startDate: begun, endDate: today };
  const { dispatch, sent } = await open({
    // Entered twice, it is deleted by one press.
    "get /specialist/getAvailabilityRule": { ruleServices: [{ ...LUNGS, holidays: [holiday, { ...holiday }] }] },
    "postJson /specialist/updateAvailabilityRule": { success: true },
  });
  dispatch(ConfigureSpecialistRoster(ANN));
  await page.getByRole("tab", { name: "Upcoming holidays" }).click();
  await press(`Delete ${[-3, 0].map((days) => day(days, "DD MMM YYYY")).join(" - ")}`);
  const [first, last] = [page.getByLabelText("First day"), page.getByLabelText("Last day")];
  // The last day is tried first. In both fields a day four days ago is emptied on leaving, and
  // Save still warns of the unadded holiday. Three days ago is over as well, yet it is taken as
  // the first day, since the stored holiday began then.
  for (const [field, taken] of [
    [last, 5],
    [first, -3],
  ] as const) {
    await field.fill(day(-4));
    await userEvent.tab();
    await expect.element(field).toHaveValue("");
    await press("Save");
    await expect.element(page.getByText("The new holiday has not been added.")).toBeVisible();
    await press("Stay");
    await field.fill(day(taken));
    await userEvent.tab();
  }
  await press("Add holiday");
  await press("Save");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // One holiday is left, from three days ago to five days ahead: both copies of the old one are
  // gone.
  expect(sent().map(([, rule]) => rule)).toMatchObject([
    { ruleServices: [{ holidays: [{ startDate: begun, endDate: later }] }] },
  ]);
});

test("only who was clicked last is edited", async () => {
  // Answers are handed out in the order of the requests, so `first` belongs to Ann and `last` to
  // Ben, and the test decides when each arrives.
  const [first, last] = [laterAnswer<AvailabilityRule>(), laterAnswer<AvailabilityRule>()];
  const answers = [first.answer, last.answer];
  const { dispatch } = await open({ "get /specialist/getAvailabilityRule": () => answers.shift() });
  // Kept so that the end of Ann's request can be awaited below; otherwise the last check could
  // pass before her late answer had been handled.
  const former = dispatch(ConfigureSpecialistRoster(ANN));
  dispatch(ConfigureSpecialistRoster(BEN));
  last.give({ ruleServices: [] });
  await expect.element(heading("Ben Cole")).toBeVisible();
  await expect
    .element(page.getByText("There is no service in which you can change when Ben Cole works."))
    .toBeVisible();
  first.give({ ruleServices: [HEARTS] });
  await former;
  await expect.element(heading("Ben Cole")).toBeVisible();
});
