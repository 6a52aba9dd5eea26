/*
 * Runs the roster settings dialog in a browser against canned answers and checks what it sends
 * when saved. `open` gives the service in up to three states, one after another: as the page first
 * had it, as the dialog finds it, and as colleagues have left it by the time of saving. The tests
 * then work the dialog by its visible labels and compare the saved settings with the fixtures.
 * Together they cover untouched hours, hours of a role and of a weekday, merging with a
 * colleague's changes, the questions about unsaved or unadded input, and focus.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../common/actions/fixture";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { ADDRESS, CARDIOLOGY } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { copiedTo } from "../../utils/workingHours";
import { openPart } from "../fixture";
import { RosterSettingsModal } from ".";

const NURSE = { id: 1, name: "Nurse" };
const REGISTRAR = { id: 2, name: "Registrar" };
/**
 * Times are minutes from midnight: 540 is 9:00 AM and 1020 is 5:00 PM.
 */
const OFFICE = [{ workingHourFromMins: 540, workingHourToMins: 1020 }];
const MORNING = [{ workingHourFromMins: 600, workingHourToMins: 720 }];

/** The usual hours differ from day to day, here and for one role. */
const HOURS = {
  workingDays: ["Mon", "Sat"],
  workingHours: [...copiedTo("Mon", OFFICE), ...copiedTo("Sat", MORNING)],
};
/**
 * Nurse has hours of its own and a notifier, Registrar has neither, so each test can pick the role
 * with the starting point it needs. Ann and Ben hold one role each, which keeps them apart on the
 * notification tabs.
 */
const SERVICE: ServiceRecord = {
  ...CARDIOLOGY,
  ...HOURS,
  canManageConfiguration: true,
  roles: [NURSE, REGISTRAR],
  roleWorkingHours: [{ ...HOURS, role: NURSE }],
  rosterNotificationType: "SelectedUsers",
  rosterRoleNotifiers: [{ user: { id: 7, fullName: "Ann Bell" }, role: NURSE }],
  specialists: [
    { id: 7, fullname: "Ann Bell", username: "ann", isSpecialist: true, roles: [NURSE] },
    { id: 8, fullname: "Ben Cole", username: "ben", isSpecialist: true, roles: [REGISTRAR] },
  ],
  admins: [{ id: 9, fullname: "Nadia Rahman", username: "nadia", canRead: true }],
};

/** The page has it like this until the dialog opens; a colleague has changed it since. */
const FORMER: ServiceRecord = { ...SERVICE, workingDays: [], roleWorkingHours: [], rosterRoleNotifiers: [] };

/** Tests give all titles one id. */
const dialog = (title: string) => page.getByRole("dialog").filter({ hasText: title }).last();
/**
 * A locator is resolved when it is used, so it can be made before the dialog is on the page.
 */
const main = dialog("Roster Notification Settings");
/**
 * The exact match matters: "Nurse" would otherwise also fit longer button names that contain it.
 */
const press = (name: string, within = main) => within.getByRole("button", { name, exact: true }).click();

/** With what colleagues have changed once it is open. */
async function open(answers: unknown[], changedSince: Partial<ServiceRecord> = {}) {
  // The first read takes FORMER and the second SERVICE. Once both are used up, further reads get
  // SERVICE with `changedSince` laid over it.
  const former = [FORMER, SERVICE];
  const opened = await openPart(RosterSettingsModal, {
    [`get ${ADDRESS}`]: () => ({ department: former.shift() ?? { ...SERVICE, ...changedSince } }),
    [`postJson ${ADDRESS}`]: () => answers.shift(),
  });
  // Opening reads the service again, so what the dialog shows comes from SERVICE and not from
  // FORMER.
  opened.dispatch(ServiceActions.Actions.ConfigureRoster());
  await expect.element(main).toBeVisible();
  return { saved: () => opened.sent().map(([, settings]) => settings) };
}

test("whoever looks at hours and changes the notifiers changes no hours, and a refusal takes nothing away", async () => {
  const { saved } = await open([failure(500), { success: true }]);
  await press("Override working hours by role");
  await page.getByRole("menuitem", { name: "Registrar" }).click();
  // OK without an edit must act like Cancel. Otherwise Registrar would turn up in
  // `roleWorkingHours`, which is expected to hold Nurse alone.
  await press("OK", dialog("Registrar - Working hours"));
  await main.getByRole("tab", { name: "Notification settings" }).click();
  await main.getByRole("tab", { name: "Registrar" }).click();
  // Ann is a specialist with the role of Nurse only, so she is not offered for Registrar.
  await expect.element(main.getByText("Ann Bell")).not.toBeInTheDocument();
  await press("Ben Cole");
  await press("Save");
  await page.getByRole("button", { name: "OK" }).click();
  // The first save was answered with a failure. The count in the tab's title shows that the choice
  // of Ben has survived it.
  await expect.element(main.getByRole("tab", { name: "Registrar (1)" })).toBeVisible();
  await press("Save");
  await expect.element(main).not.toBeInTheDocument();
  // Both attempts were sent, and the second must still be complete.
  expect(saved()).toHaveLength(2);
  expect(saved()[1]).toMatchObject({
    ...HOURS,
    roleWorkingHours: SERVICE.roleWorkingHours,
    rosterRoleNotifiers: [
      ...(SERVICE.rosterRoleNotifiers ?? []),
      { user: { id: 8, fullName: "Ben Cole" }, role: REGISTRAR },
    ],
  });
});

test("a role that is given a day off, which is not over, keeps the service's hours on all others", async () => {
  const { saved } = await open([{ success: true }]);
  await press("Override working hours by role");
  await page.getByRole("menuitem", { name: "Registrar" }).click();
  const role = dialog("Registrar - Working hours");
  const field = role.getByLabelText("Non-working days");
  // A day in the past is cleared when the field is left, yet OK still asks about it, so the input
  // is not lost without a word.
  await field.fill("29/03/2021");
  await userEvent.tab();
  await expect.element(field).toHaveValue("");
  await press("OK", role);
  await expect.element(page.getByText("The new non-working day has not been added.")).toBeVisible();
  await page.getByRole("button", { name: "Stay" }).click();
  await field.fill("29/03/2090");
  await press("Add non-working day", role);
  await press("OK", role);
  await press("Save");
  await expect.element(main).not.toBeInTheDocument();
  // Besides the day off, the role is expected to have the service's working days and hours. With
  // the day off alone it would have no working days.
  const ofRegistrars = { ...HOURS, role: REGISTRAR, nonWorkingDays: [{ date: "2090-03-29" }] };
  expect(saved()).toMatchObject([{ roleWorkingHours: [{ role: NURSE }, ofRegistrars] }]);
});

test("a weekday of a role gets hours of its own, beginning with those that hold", async () => {
  const { saved } = await open([{ success: true }]);
  await press("Nurse");
  const role = dialog("Nurse - Working hours");
  await press("Sat Working hours", role);
  const day = dialog("Sat Working hours");
  // Looking at a weekday and closing it leaves no hours behind: the slot found on reopening is
  // still the usual one for Saturday, 600 to 720.
  await press("Close", day);
  await press("Sat Working hours", role);
  await expect.element(day.getByRole("listitem")).toHaveTextContent("10:00 AM--12:00 PM");
  await day.getByLabelText("From").selectOptions("1:00 PM");
  // Only "From" is chosen so far, so the slot is incomplete and OK has to ask before it is
  // dropped.
  await press("OK", day);
  await expect.element(page.getByText("The new working hours have not been added.")).toBeVisible();
  await page.getByRole("button", { name: "Stay" }).click();
  await day.getByLabelText("To").selectOptions("3:30 PM");
  await press("Add working hours", day);
  await press("OK", day);
  await press("OK", role);
  await press("Save");
  await expect.element(main).not.toBeInTheDocument();
  // 1:00 PM is 13 × 60 = 780 and 3:30 PM is 15 × 60 + 30 = 930.
  const added = { workingHourFromMins: 780, workingHourToMins: 930 };
  // The added slot joins the morning one in `dayWorkingHours`, while the role's usual hours stay
  // as they were. No value is expected for the notifiers, which nobody has touched here.
  expect(saved()).toEqual([
    expect.objectContaining({
      ...HOURS,
      rosterRoleNotifiers: undefined,
      roleWorkingHours: [{ ...HOURS, role: NURSE, dayWorkingHours: copiedTo("Sat", [...MORNING, added]) }],
    }),
  ]);
});

test("of two managers with the dialog open, neither undoes what the other has changed", async () => {
  const christmas = { date: "2090-12-25" };
  // The dialog opened with Mon and Sat. Before it is saved, the colleague has removed Mon, added
  // Tues and a day off, and turned notifications off.
  const { saved } = await open([{ success: true }], {
    workingDays: ["Sat", "Tues"],
    nonWorkingDays: [christmas],
    rosterNotificationType: "None",
  });
  await main.getByRole("checkbox", { name: "Sun" }).click();
  await main.getByLabelText("Non-working days").fill("26/12/2090");
  await userEvent.tab();
  await press("Add non-working day");
  await press("Save");
  await expect.element(main).not.toBeInTheDocument();
  // Sun comes from this manager and Tues from the colleague, and Mon stays removed although this
  // dialog still had it ticked. Both days off are kept, and the type is the colleague's because it
  // was not edited here.
  expect(saved()).toEqual([
    expect.objectContaining({
      workingDays: ["Sat", "Sun", "Tues"],
      nonWorkingDays: [{ date: "2090-12-26" }, christmas],
      rosterNotificationType: "None",
    }),
  ]);
});

test("edits are asked about before Escape takes them", async () => {
  await open([]);
  await main.getByRole("checkbox", { name: "Sun" }).click();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByText("Changes you made may not be saved.")).toBeVisible();
  await page.getByRole("button", { name: "Stay" }).click();
  await expect.element(main.getByRole("checkbox", { name: "Sun" })).toBeChecked();
});

test("what is deleted leaves the focus to its list", async () => {
  await open([]);
  await press("Delete 9:00 AM--5:00 PM");
  // The pressed button disappears along with its slot, and focus would go with it. Polling allows
  // for the render in between. The one deletion is enough to bring up the empty text, so
  // Saturday's differing hours are not listed as default ones.
  await expect.poll(() => document.activeElement?.textContent).toBe("No default working hours");
});
