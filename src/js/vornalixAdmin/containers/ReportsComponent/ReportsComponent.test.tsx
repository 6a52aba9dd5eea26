/*
 * Drives the report pages in a browser, with a store behind them and the server's answers given
 * for each request. openPart mounts a component and hands back the means to read the store, to
 * dispatch and to see what was requested. The tests act by clicks or by dispatching an answer
 * directly, then check the page, the store or the requests. The helpers build on each other:
 * organisations can be ticked only after a group is confirmed, so choose starts with chooseGroup.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { StoreProps } from "../../../common/immutable-store";
import type { ReportCcg, ReportScope } from "../../../common/records/administration/ScheduledReportConfig";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { AdminPageState } from "../../store";
import { openPart } from "../fixture";
import { ReportsComponent } from ".";
import { ScopePicker } from "./ScopePicker";

const { FetchedCcgs, FetchedReportConfigRecord, UpdateReportConfigFields } = VornalixAdminActions.Actions;

/**
 * Two services share hospital 5, so one tick on "St Mary" must take both. Their ids are numbers
 * here, but texts in the scope that comes out.
 */
const NORTH: ReportCcg = {
  id: 1,
  name: "North ICB",
  hospitalDepartments: [
    { id: 7, name: "Cardiology", hospitalId: 5, hospitalName: "St Mary" },
    { id: 9, name: "Respiratory", hospitalId: 5, hospitalName: "St Mary" },
    { id: 8, name: "Dermatology", hospitalId: 6, hospitalName: "Hill" },
  ],
  practices: [{ id: 70, name: "Elm Surgery" }],
};

/**
 * Without exact, a name also matches as a part and in any case, so "No" would find "Send now" as
 * well.
 */
const press = (name: string) => userEvent.click(page.getByRole("button", { name, exact: true }));
/**
 * A locator looks its element up at each use, so it can be made before any dialog is open and
 * serves both steps.
 */
const confirm = page.getByRole("button", { name: "Confirm" });

/**
 * Mounts the picker on "Choose" and removes it on onClose, so each choice starts with fresh state
 * and the button's return shows that the picker is done.
 */
function Choice(props: StoreProps<AdminPageState>) {
  const [isPicking, setIsPicking] = useState(false);
  return isPicking ? (
    <ScopePicker {...props} onClose={() => setIsPicking(false)} />
  ) : (
    <button type="button" onClick={() => setIsPicking(true)}>
      Choose
    </button>
  );
}

/**
 * Goes through the first step and ends when the second one names the group. Confirm is checked
 * first, as it must be disabled while nothing is picked.
 */
async function chooseGroup(): Promise<void> {
  await press("Choose");
  await expect.element(confirm).toBeDisabled();
  await userEvent.fill(page.getByRole("combobox", { name: "Select Parent ICB" }), "nor");
  await userEvent.click(page.getByTitle("North ICB"));
  // The list of a multiple select stays open after a pick; leaving the field closes it before
  // Confirm is pressed.
  await userEvent.keyboard("{Tab}");
  await press("Confirm");
  await expect.element(page.getByText("Parent ICB: North ICB")).toBeVisible();
}

async function choose(organisation: string): Promise<void> {
  await chooseGroup();
  await expect.element(confirm).toBeDisabled();
  await userEvent.click(page.getByRole("combobox", { name: "Select Organisation" }));
  await userEvent.click(page.getByRole("treeitem", { name: organisation }).getByRole("checkbox"));
  await press("Confirm");
  // The button is back only after the picker has dispatched the scope and closed, so the store can
  // be read once this has passed.
  await expect.element(page.getByRole("button", { name: "Choose" })).toBeVisible();
}

test("a new report goes over what is ticked; chosen anew in the form, the rest of the report stays", async () => {
  const { getState, dispatch } = await openPart(Choice, { "post /api/admin/searchCcgs": { ccgs: [NORTH] } });
  // A function, because the state is immutable: a value read earlier would still show the reports
  // as they were.
  const reports = () => getState().get("vornalixAdmin").get("reports");
  await choose("St Mary");
  // The ticked hospital is not in the scope itself. It is replaced by its services 7 and 9, which
  // carry its name as parentName.
  const services: ReportScope = {
    ccgs: [{ id: 1, name: "North ICB" }],
    selectedCcgIds: [1],
    selectedServiceIds: ["7", "9"],
    selectedPracticeIds: [],
    hospitalDepartments: [
      { id: "7", name: "Cardiology", parentName: "St Mary" },
      { id: "9", name: "Respiratory", parentName: "St Mary" },
    ],
    practices: [],
  };
  // The form was not open before, so the first choice has to open it with the scope as the whole
  // report.
  expect(reports().get("page")).toBe("config");
  expect(reports().get("currentReport")?.toJS()).toEqual(services);
  expect(reports().get("ccgs").size).toBe(0);

  // The form is open now, so the second choice must replace only the fields of the scope. The date
  // type is none of them and has to survive.
  dispatch(UpdateReportConfigFields({ dateType: "Days", selectedServiceIds: ["8"] }));
  await choose("Hill");
  expect(reports().get("currentReport")?.toJS()).toEqual({
    ...services,
    dateType: "Days",
    selectedServiceIds: ["8"],
    hospitalDepartments: [{ id: "8", name: "Dermatology", parentName: "Hill" }],
  });
});

test("a late answer to the search for groups takes nothing from those that were chosen", async () => {
  const { dispatch } = await openPart(Choice, { "post /api/admin/searchCcgs": { ccgs: [NORTH] } });
  await chooseGroup();
  // Empties the found groups in the store while the second step is open. The tree and the name
  // must stay, as the picker keeps its own copy of the choice.
  dispatch(FetchedCcgs({ ccgs: [] }));
  await userEvent.click(page.getByRole("combobox", { name: "Select Organisation" }));
  await expect.element(page.getByRole("treeitem", { name: "St Mary" })).toBeVisible();
  await expect.element(page.getByText("Parent ICB: North ICB")).toBeVisible();
});

test("the history tells how each run went, to whom, and how long it took", async () => {
  const { dispatch } = await openPart(ReportsComponent, {
    "get /api/admin/users/structure": {},
    "post /api/admin/reportConfigs": { items: [], count: 0 },
  });
  // On a narrow screen they would be cards.
  await page.viewport(1280, 800);
  // The three runs cover the three ways to name recipients: a list with a status for each, a text
  // of addresses, and nothing at all.
  const recordEmails = [{ email: "cy@nhs.net", status: "Failure", description: "Mailbox full" } as const];
  dispatch(
    FetchedReportConfigRecord({
      records: [
        {
          id: 3,
          dateCreated: "03/01/2024",
          method: "Email",
          email: "ann@nhs.net,bo@nhs.net",
          manually: null,
          success: null,
          spend: 30_000,
        },
        {
          id: 2,
          dateCreated: "02/01/2024",
          method: "Email",
          recordEmails,
          manually: true,
          success: false,
          description: "Not delivered",
          spend: 61_000,
        },
        { id: 1, dateCreated: "01/01/2024", method: "MESH", manually: false, success: true },
      ],
    }),
  );
  // A row's name is the text of its cells in order, and blank cells add nothing. So the first row
  // goes from the addresses straight to "Pending", as its manually is null, and the last one ends
  // at "Success", as it has no time.
  for (const name of [
    "03/01/2024 Email Failure ann@nhs.net Failure bo@nhs.net Pending < 1",
    "02/01/2024 Email Failure cy@nhs.net Yes Fail 2",
    "01/01/2024 MESH No Success",
  ]) {
    await expect.element(page.getByRole("row", { name, exact: true })).toBeVisible();
  }
  // The last "Failure" belongs to the only recipient with a description. The icons before it are
  // those of the run with a text of addresses.
  await userEvent.hover(page.getByText("Failure").last());
  await expect.element(page.getByText("Mailbox full")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByText("Recent history")).not.toBeInTheDocument();
});

test("a report is sent at once, or deleted, only when that is confirmed", async () => {
  // A single report with both dates, which the question before sending is expected to repeat.
  const item = { id: 4, dateType: "OneTime", fromDate: "01/02/2024", toDate: "29/02/2024" };
  const { requests } = await openPart(ReportsComponent, {
    "get /api/admin/users/structure": {},
    "post /api/admin/reportConfigs": { items: [item], count: 1 },
    "post /api/admin/reportConfigRecords": { records: [] },
    "post /api/admin/sendByReportConfig": { success: true },
    "post /api/admin/removeReportConfig": { success: true },
  });
  // Keeps only the requests that send or remove, so those that load the lists do not count.
  const orders = () => requests.filter(([name]) => /send|remove/.test(name));
  await press("Send now");
  await expect.element(page.getByText("between 01/02/2024 and 29/02/2024")).toBeVisible();
  await press("No");
  await press("Delete");
  await press("No");
  // Both questions were answered with "No", so nothing may have gone out yet.
  expect(orders()).toEqual([]);

  await press("Send now");
  await press("Yes");
  await press("Delete");
  await press("Yes");
  // The requests follow the clicks with a delay, hence the wait. Comparing the whole list also
  // proves their order and that neither went out twice.
  await vi.waitFor(() =>
    expect(orders()).toEqual([
      ["post /api/admin/sendByReportConfig", { id: 4 }],
      ["post /api/admin/removeReportConfig", { id: 4 }],
    ]),
  );
});
