/*
 * Mounts the panel in a browser with cases 5 and 6, where 6 is also the open case, and turns from
 * the first to the second. The report is replaced by a line that tells its id and whether
 * conversations are hidden, so what is tested is the choice of case, not the report.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseListEntry, CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { RelatedCasesPanel } from "./RelatedCasesPanel";

// Vitest lifts this above the imports, so the panel already gets the replacement when it loads.
vi.mock("../SpecialistReportPreview", () => ({
  SpecialistReportPreview: ({ call, hideConversations }: { call: CaseRecord; hideConversations: boolean }) => (
    <p>
      Report {call.id} {hideConversations ? "alone" : "with its conversation"}
    </p>
  ),
}));

const entry = (id: number): CaseListEntry => ({
  id,
  type: "TEXT",
  status: "COMPLETED",
  dateCreated: "05/03/2025 2:05 PM",
  department: "Cardiology",
});

test("related cases are turned over one by one, the open case without its conversation", async () => {
  const call = { id: 6, previousConsultations: { cases: [5, 6].map(entry), offset: 0, max: 10, count: 2 } };
  await render(<RelatedCasesPanel call={call} dispatch={(() => {}) as unknown as Dispatch} />);
  const [previous, next] = ["Previous case", "Next case"].map((name) => page.getByRole("button", { name }));
  await expect.element(page.getByText("Case 5 (05/03/2025 2:05 PM) - Cardiology")).toBeVisible();
  await expect.element(page.getByText("Report 5 with its conversation")).toBeVisible();
  await expect.element(previous).toBeDisabled();
  await userEvent.click(next);
  await expect.element(page.getByText("Report 6 alone")).toBeVisible();
  // One report at a time: the former one leaves the page.
  await expect.element(page.getByText("Report 5")).not.toBeInTheDocument();
  await expect.element(next).toBeDisabled();
});
