/*
 * Opens the report of a case that a colleague holds, at three stages, and checks when the page
 * names that colleague as still working on it. The notice belongs to the first stage alone: a
 * queued or an existing summary ends it.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { INITIAL_USER_STATE } from "../../common/reducers/user";
import { persist } from "../../common/utils/store/persistent";
import { OpenedReport } from "./OpenedReport";

const HELD: CaseRecord = { id: 5, type: "TEXT", status: "COMPLETED", specialist: { id: 7, name: "Ewan Sinclair" } };

test.each<[string, Partial<CaseRecord>, boolean]>([
  ["is being written", {}, true],
  ["waits for its release", { summaryQueued: true }, false],
  ["has been sent", { summary: {} }, false],
])(
  "of a colleague's case whose report %s, the page says that they work on it: %o, %s",
  async (_stage, stage, isSaid) => {
    const report = persist<CaseRecord>({ ...HELD, ...stage });
    await render(<OpenedReport report={report} me={INITIAL_USER_STATE} dispatch={vi.fn()} />);
    const dialog = page.getByRole("dialog");
    await expect.element(dialog).toHaveTextContent("Case 5");
    // A missing text can't be waited for, so the dialog's content is awaited first and then read
    // once.
    expect(dialog.element().textContent?.includes("Ewan Sinclair is working on this case.")).toBe(isSaid);
  },
);
