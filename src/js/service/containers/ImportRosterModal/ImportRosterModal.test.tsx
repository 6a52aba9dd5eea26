/*
 * Runs the import dialog in a browser against prepared server answers, from choosing a workbook to
 * the schedules that are posted. The tests open the dialog through the store, as it shows nothing
 * until an import has begun. They cover refusals by the server, the labels of the preview's
 * headings and a sheet that arrives after its dialog was cancelled.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { RosterSheet } from "../../../common/records/services/RosterSheet";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { chooseFiles } from "../../../common/utils/files/chooseFiles";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { ADDRESS, CARDIOLOGY, noRoster } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { openPart } from "../fixture";
import { ImportRosterModal } from ".";

// With spy the module keeps its real code; open() then replaces the answer of chooseFiles, so that
// no file picker is needed.
vi.mock("../../../common/utils/files/chooseFiles", { spy: true });

const { CancelImportingRoster, ImportingRoster, ImportRosterFromExcel, SelectRosterExcelColumn } =
  ServiceActions.Actions;

const WORKBOOK = new File(["sheet"], "roster.xlsx");
/**
 * FirstOnCall makes the names in the preview buttons, which the first test needs to choose Ben
 * Cole.
 */
const SERVICE: ServiceRecord = {
  ...CARDIOLOGY,
  canManageConfiguration: true,
  callStrategy: "FirstOnCall",
  specialists: [
    { id: 7, surname: "Bell", fullname: "Ann Bell", username: "ann" },
    { id: 8, surname: "Cole", fullname: "Ben Cole", username: "ben" },
  ],
};
/**
 * Rows in the past are refused, so the sheet has to carry the date of the run.
 */
const TODAY = ukTime().format(SHOWN_DATE);
const SHIFT = "08:00-13:00";
/**
 * Both roster columns have the same heading, so choosing it once takes both. Today's row gives two
 * duties, for Bell and for Cole. "tomorrow" is no date that can be read, so its row adds none:
 * hence "Import (2 records)".
 */
const SHEET: RosterSheet = {
  excel: [
    ["Cardiology", "", ""],
    ["DATE ", SHIFT, SHIFT],
    [TODAY, "Bell", "Cole"],
    ["tomorrow", "Bell", ""],
  ],
  availabilityRules: {},
};

const dialog = page.getByRole("dialog").first();
const button = (name: string) => dialog.getByRole("button", { name });

async function open(answers: Record<string, unknown>) {
  // A test's own answers come last and replace the usual ones.
  const opened = await openPart(ImportRosterModal, {
    ...noRoster(),
    [`get ${ADDRESS}`]: { department: SERVICE },
    ...answers,
  });
  vi.mocked(chooseFiles).mockResolvedValue([WORKBOOK]);
  opened.dispatch(ImportingRoster());
  return opened;
}

test("what the server refuses stays in the dialog, with the reason", async () => {
  const refusals = ["This is no time to be on call.", "Ann Bell is on call at that time."] as const;
  // Answers are handed out in this order: a failed request, a reply that reports no success, then
  // success. Both kinds of refusal must show their reason and leave the dialog as it was.
  const answers = [failure(400, { message: refusals[0] }), { success: false, message: refusals[1] }, { success: true }];
  // The first sheet is refused for its header, which must leave the upload button there for the
  // second.
  const sheets = [{ ...SHEET, excel: [["DATE"], ["1"]] }, SHEET];
  const { sent } = await open({
    [`upload ${ADDRESS}/rosters/excel`]: () => sheets.shift(),
    "postJson /specialist/createBulkSchedule": () => answers.shift(),
  });
  await button("Upload file").click();
  await expect.element(dialog.getByText("There are insufficient header information")).toBeVisible();
  await button("Upload file").click();
  await dialog.getByRole("combobox", { name: "Roster columns" }).fill(SHIFT);
  await userEvent.keyboard("{Enter}");
  await button("Ben Cole").click();
  for (const refusal of refusals) {
    await button("Import (2 records)").click();
    await expect.element(page.getByText(refusal)).toBeVisible();
    await page.getByRole("button", { name: "OK" }).click();
  }
  await dialog.getByRole("checkbox", { name: "Overwrite existing roster" }).click();
  await button("Import (2 records)").click();
  await expect.element(dialog).not.toBeInTheDocument();
  const schedules = [
    expect.objectContaining({ specialistId: 7, firstOnCall: false }),
    expect.objectContaining({ specialistId: 8, firstOnCall: true }),
  ];
  // The two uploads come first and are skipped. Of the three attempts that follow, only the last
  // was made after ticking the checkbox, so only it overwrites.
  expect(sent().slice(2)).toEqual(
    [false, false, true].map((ifOverwrite) => [
      "postJson /specialist/createBulkSchedule",
      { schedules, ifOverwrite, departmentId: CARDIOLOGY.id },
    ]),
  );
});

test("only an accepted heading without hours is said to have the usual ones", async () => {
  // From heading to expected label. The last one seems to name hours but can't be read, so it is
  // refused and must not promise the usual ones.
  const headings = {
    "On call": "On call (usual hours)",
    [SHIFT]: "08:00 am - 13:00 pm",
    "On call 17-22": "On call 17-22",
  };
  const excel = [
    ["Date", ...Object.keys(headings)],
    [TODAY, "Bell"],
  ];
  const { dispatch } = await open({ [`upload ${ADDRESS}/rosters/excel`]: { ...SHEET, excel } });
  await dispatch(ImportRosterFromExcel({ file: WORKBOOK }));
  for (const [heading, label] of Object.entries(headings)) {
    dispatch(SelectRosterExcelColumn({ rosterColumns: [heading] }));
    // Without exact, "On call 17-22" would also match a label that goes on with "(usual hours)".
    await expect.element(dialog.getByRole("columnheader", { name: label, exact: true })).toBeVisible();
  }
});

test("a sheet that arrives late belongs to the dialog in which it was chosen", async () => {
  const late = laterAnswer<RosterSheet>();
  const { dispatch } = await open({ [`upload ${ADDRESS}/rosters/excel`]: () => late.answer });
  const upload = dispatch(ImportRosterFromExcel({ file: WORKBOOK }));
  // The upload is still waiting here, so its sheet arrives when a second dialog has taken the
  // place of the first.
  dispatch(CancelImportingRoster());
  dispatch(ImportingRoster());
  late.give(SHEET);
  await upload;
  // Had the late sheet been taken over, the upload button would have given way to the preview.
  await expect.element(button("Upload file")).toBeEnabled();
});
