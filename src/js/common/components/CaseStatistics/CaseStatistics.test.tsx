/*
 * Renders the statistics panel with fixed rows and records what it reports to its owner. No store
 * answers here: a test plays the owner itself, passing new `load`, `cases` or `offset` values
 * after a click and checking the next calls. Between them the tests cover the counts, paging and
 * retry, scrolling, and which buttons a case gets.
 */
import { List } from "immutable";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseListEntry } from "../../records/cases/CaseRecord";
import type { CaseStatisticsRow, StatusCasePage } from "../../records/figures/CaseStatistics";
import { persist } from "../../utils/store/persistent";
import { Theme } from "../frame/Theme";
import { CaseStatistics } from ".";

type Props = Parameters<typeof CaseStatistics>[0];

/**
 * Sarah Dean has no completed count on purpose: her cell must stay empty and add nothing to the
 * total.
 */
const STATISTICS: CaseStatisticsRow[] = [
  { id: 4, doctor: "Samuel Osei", outstanding: 2, completed: 5, emisReportApproval: 1 },
  { id: 5, doctor: "Sarah Dean", outstanding: 4 },
];

const button = (name: string) => page.getByRole("button", { name, exact: true });

/**
 * One outstanding case of doctor 4, unless told otherwise. `count` is independent of `items`, so a
 * count of 11 gives two pages of 10 without listing eleven cases.
 */
function pageOf(fields: Partial<CaseListEntry>, more: Partial<StatusCasePage> = {}): Props["cases"] {
  const items: CaseListEntry[] = [{ id: 70, type: "TEXT", status: "CALLED", ...fields }];
  return persist<StatusCasePage>({
    items,
    count: 1,
    offset: 0,
    max: 10,
    filter: "outstanding",
    doctorId: 4,
    ...more,
  });
}

/**
 * All callbacks end in one mock as a name and an argument, so a test can check their order across
 * different handlers.
 */
async function show(props: Partial<Props>) {
  const heard = vi.fn<(what: string, about: unknown) => void>();
  const hear = (what: string) => (about: unknown) => heard(what, about);
  // Changes are laid over the props given to `show`, not over earlier changes. What a later change
  // does not repeat falls back, so `load` is "loaded" again unless it is named.
  const draw = (changes: Partial<Props>) => (
    <Theme>
      <CaseStatistics
        title="Cases"
        statistics={List(STATISTICS.map((row) => persist(row)))}
        cases={null}
        load="loaded"
        offset={0}
        max={10}
        canWrite
        onFetchCases={hear("fetch")}
        onUpdateCasesParams={hear("page")}
        onOpenReport={hear("report")}
        onOpenRequest={hear("request")}
        onOpenCall={hear("call")}
        onAssignCase={hear("assign")}
        onReassignCase={hear("reassign")}
        onReleaseToEmis={hear("EMIS")}
        onReleaseToSystemOne={hear("SystmOne")}
        {...props}
        {...changes}
      />
    </Theme>
  );
  const { rerender } = await render(draw({}));
  return { heard, change: (changes: Partial<Props>) => rerender(draw(changes)) };
}

test("unclaimed cases count as outstanding alone, and a missing count as none", async () => {
  // The 9 completed cases of the unclaimed row must not show up anywhere: its other cells hold
  // dashes, and the completed total stays 5.
  await show({
    extraStatistics: persist<CaseStatisticsRow>({ id: null, doctor: "", outstanding: 3, completed: 9 }),
    requiresEmisApproval: true,
  });
  // Cells are joined without a gap: "Total951" is 2 + 4 + 3 = 9 outstanding, 5 completed and 1 for
  // EMIS.
  const rows = [...document.querySelectorAll("tr")].map((row) => row.textContent);
  expect(rows).toEqual([
    "UserSpecialist report not yet completedCompletedEMIS",
    "<Unassigned>3--",
    "Samuel Osei251",
    "Sarah Dean4",
    "Total951",
  ]);
});

test("a count leads to its cases, page by page, and again after a failure", async () => {
  const { heard, change } = await show({});
  const count = button("2 Specialist report not yet completed, Samuel Osei");
  await userEvent.click(count);
  const first = { filter: "outstanding", doctorId: 4, offset: 0 };
  expect(heard.mock.lastCall).toEqual(["fetch", first]);

  // A failed load still brings a page without items. Its filter and doctor are what "Try again"
  // repeats.
  await change({ load: "failed", cases: pageOf({}, { items: [], count: 0 }) });
  await expect.element(count).toHaveFocus();
  await userEvent.click(button("Try again"));
  expect(heard.mock.lastCall).toEqual(["fetch", first]);

  heard.mockClear();
  await change({ cases: pageOf({}, { count: 11 }) });
  await expect.element(count).toHaveAttribute("aria-pressed", "true");
  await userEvent.click(button("2"));
  // The owner hears of the new offset before the cases for it are asked for.
  expect(heard.mock.calls).toEqual([
    ["page", { offset: 10 }],
    ["fetch", { ...first, offset: 10 }],
  ]);
});

test("below hundreds of people the cases come into sight, and turned pages move nobody", async () => {
  // Two hundred rows push the list far below the window, and 11 cases each make a second page.
  const people = Array.from({ length: 200 }, (_, id) => ({ id, doctor: `Specialist ${id}`, outstanding: 11 }));
  const { heard, change } = await show({ statistics: List(people.map((row) => persist<CaseStatisticsRow>(row))) });
  // By the second click somebody else's count may have moved there.
  await userEvent.dblClick(button("11 Specialist report not yet completed, Specialist 1"));
  expect(heard).toHaveBeenCalledOnce();
  await change({ load: "waiting" });
  await change({ cases: pageOf({}, { count: 11, doctorId: 1 }) });
  await expect.element(page.getByText("70", { exact: true })).toBeInViewport();
  // Back at the top, any scrolling caused by the turned page would show in `scrollY`.
  window.scrollTo(0, 0);
  await change({ load: "waiting", offset: 10 });
  await change({ cases: pageOf({}, { count: 11, doctorId: 1, offset: 10 }), offset: 10 });
  await expect.element(button("2")).toHaveAttribute("aria-current");
  expect(window.scrollY).toBe(0);
});

// An unclarified summary wins over the recording. A clarified one falls back to the type, here the
// default "TEXT". A masked recording leaves nothing to open.
test.each<[Partial<CaseListEntry>, name: string, heard: string | undefined]>([
  [{ summary: {}, type: "CALL", hasRecording: true }, "Report", "report"],
  [{ summary: {}, clarified: true }, "Request", "request"],
  [{ type: "CALL", hasRecording: true }, "Recording", "call"],
  [{ type: "VIDEO", hasRecording: true, hasMaskedRecording: true }, "No recording to play", undefined],
])("of the case %j the %s can be opened", async (fields, name, what) => {
  const { heard } = await show({ cases: pageOf(fields) });
  // Forced, because the button without a recording has no handler and may not count as clickable.
  await userEvent.click(button(name), { force: true });
  expect(heard.mock.lastCall?.[0]).toBe(what);
});

test("reports are released once they are written, where that is asked for, by whom may", async () => {
  // Both systems began the case, but approval is required for EMIS alone, so no SystmOne button
  // may appear.
  const fields = { emisInitiatedCase: true, systemOneInitiatedCase: true };
  const { heard, change } = await show({ cases: pageOf(fields), requiresEmisApproval: true });
  expect(button("Release to EMIS").elements()).toHaveLength(0);
  await change({ cases: pageOf({ ...fields, summary: {} }) });
  // By the second click the next report may have moved there.
  await userEvent.dblClick(button("Release to EMIS"));
  expect(heard.mock.calls.map(([what]) => what)).toEqual(["EMIS"]);
  expect(button("Release to SystmOne").elements()).toHaveLength(0);
  await change({ canWrite: false });
  expect(button("Release to EMIS").elements()).toHaveLength(0);
});
