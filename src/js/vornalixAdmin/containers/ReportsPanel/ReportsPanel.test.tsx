/*
 * Runs the report panel in a browser against a store whose list request gets a prepared answer.
 * One test reads what the rows show and clicks their buttons; the other works the filters and
 * pages and inspects the request that results. The helpers at the top open the panel and find
 * buttons and rows by their accessible names.
 */
import type { ReactElement } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { ReportConfigQuery, StoredReport } from "../../reducers/reports";
import type { AdminPageState } from "../../store";
import { openPart } from "../fixture";
import { ReportsPanel } from ".";

const LIST = "post /api/admin/reportConfigs";

/**
 * Hospitals are numbered from 0, so Cardiology belongs to "Hospital 0", which Urology below joins
 * to make a group of two.
 */
const services = ["Cardiology", "Dermatology", "Ear, nose and throat", "Gastroenterology"].map((name, index) => ({
  id: index,
  name,
  parentName: `Hospital ${index}`,
}));

/**
 * The second report leaves out most of its settings, to show what the columns make of missing
 * values.
 */
const REPORTS: StoredReport[] = [
  {
    id: 4,
    ccgs: [
      { id: 1, name: "Northmere" },
      { id: 2, name: "Southmere" },
    ],
    hospitalDepartments: [...services, { id: 9, name: "Urology", parentName: "Hospital 0" }],
    practices: [{ id: 3, name: "Granary Road", parentName: "" }],
    dateType: "Weeks",
    reportDataType: "CallsFailed",
    nextSend: "2024-01-15T03:00",
    includePatient: true,
    communicationMethod: "Email",
    confirmed: true,
  },
  { id: 5, communicationMethod: "SFTP", lastSent: "2024-01-08T03:00", confirmed: false },
];

/**
 * The mocks are shared by the tests in this module, so calls recorded in one can still be there in
 * the next.
 */
const handlers = {
  onCreateNewReport: vi.fn(),
  onEdit: vi.fn(),
  onDelete: vi.fn(),
  onSendReport: vi.fn(),
  onShowEmails: vi.fn(),
  onShowRecord: vi.fn(),
};

/**
 * Connects the panel to the store as its props require, with a single group to filter by.
 */
function Panel({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  return (
    <ReportsPanel
      reportsState={store.get("vornalixAdmin").get("reports")}
      load={loadOf(store, "reportConfigs")}
      allCcgs={[{ value: "1", label: "Northmere" }]}
      {...handlers}
      dispatch={dispatch}
    />
  );
}

async function open(answer = { items: REPORTS, count: 2 }) {
  const { dispatch, requests } = await openPart(Panel, { [LIST]: answer });
  // The panel doesn't fetch on its own when mounted, so the first list is requested here.
  await dispatch(VornalixAdminActions.Actions.FetchReportConfigs());
  // A function rather than a value, so that each call reads the body of the latest request.
  return { query: () => requests.at(-1)?.[1] as ReportConfigQuery };
}

const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * The ID cell is the row's header; an exact name keeps 4 from also matching 14.
 */
const row = (id: number) =>
  page.getByRole("row").filter({ has: page.getByRole("rowheader", { name: String(id), exact: true }) });

beforeEach(() => page.viewport(1280, 900));

test("each row tells when, over whom and how its report goes out", async () => {
  await open();
  await expect.element(row(4)).toHaveTextContent("Northmere, Southmere");
  // The ID is a row header and isn't counted among the cells. Positions 0 to 2 are the expand
  // button, the groups and the organisations, so the slice runs from Frequency to Confirmed. A new
  // column before or among these shifts the numbers.
  const cells = (id: number) =>
    row(id)
      .getByRole("cell")
      .elements()
      .slice(3, 10)
      .map(({ textContent }) => textContent);
  expect(cells(4)).toEqual(["Weekly", "Calls failed", "-", "15/01/2024", "Yes", "Email", "-"]);
  expect(cells(5)).toEqual(["", "", "08/01/2024", "-", "No", "SFTP", "No"]);

  const organisations = row(4).getByRole("cell").nth(2);
  // Measures the inner wrapper, since that is the element that gets the clipping class.
  const height = (): number => organisations.element().firstElementChild?.getBoundingClientRect().height ?? 0;
  const clipped = height();
  await row(4).getByRole("button", { name: "All organisations" }).click();
  expect(height()).toBeGreaterThan(clipped);
  // The practice has an empty `parentName`, so it falls under the substitute heading.
  await expect.element(button("Other CCG (1)")).toBeVisible();
  await button("Hospital 0 (2)").click();
  await expect.element(page.getByRole("dialog", { name: "Detail" })).toHaveTextContent("CardiologyUrology");
  await button("OK").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  await button("Email").click();
  expect(handlers.onShowEmails).toHaveBeenCalledWith(4);
  await row(5).getByRole("button", { name: "Recent history" }).click();
  expect(handlers.onShowRecord).toHaveBeenCalledWith(5);
});

test("filters narrow the list from its first page on", async () => {
  // Two items are sent but 8 are counted, which is enough for a second page starting at offset 7.
  const { query } = await open({ items: REPORTS, count: 8 });
  await button("2").click();
  expect(query().offset).toBe(7);
  await button("Filter by Frequency").click();
  await page.getByRole("checkbox", { name: "Weekly" }).click();
  // The filter was set from the second page, so offset 0 shows that narrowing goes back to the
  // start.
  expect(query()).toMatchObject({ offset: 0, dateType: ["Weeks"], includePatient: null });
  await button("Filter by Including PID").click();
  await page.getByRole("radio", { name: "No" }).click();
  expect(query().includePatient).toBe(false);
  await page.getByRole("radio", { name: "All" }).click();
  expect(query().includePatient).toBeNull();
  await button("Filter by Next Report").click();
  // Only the last day is filled in, so `nextFrom` stays an empty string and the range is open at
  // its start.
  await page.getByRole("textbox", { name: "Last day" }).fill("01022024");
  expect(query()).toMatchObject({ nextFrom: "", nextTo: "01/02/2024", dateType: ["Weeks"] });
});
