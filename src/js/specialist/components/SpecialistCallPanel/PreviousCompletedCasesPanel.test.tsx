/*
 * Checks in a browser how the panel of earlier cases asks for pages, filters by service and opens
 * a report. The action creators are replaced by recordings, so what reaches the dispatch mock is a
 * plain array of the action's name and its arguments. The tests read those arrays instead of
 * running a store, and hand in the answers themselves through props. The mock is shared by all
 * tests and is cleared before each one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../common/actions/fixture";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { RelatedCompletedCases } from "../../reducers/livecall/LiveCallState";
import { PreviousCompletedCasesPanel } from "./PreviousCompletedCasesPanel";

/**
 * The panel imports this module only when a report is opened. Loading it here first lets its
 * action be replaced before any click.
 */
const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
recordActions(LiveCallActions.Actions, "FetchPatientRelCompletedCalls");
recordActions(MessageListActions.Actions, "FetchAndReadReport");

/**
 * Twelve cases at five a page make three pages, hence the buttons 2 and 3 below. The second case
 * has neither a date nor a hub, so both are covered as optional.
 */
const ANSWER: RelatedCompletedCases = {
  completedCases: [
    {
      id: 71,
      dateLastRespondedTimestamp: new Date(2025, 2, 5, 14, 5).getTime(),
      lastResponse: { service: "Cardiology", pathway: "Murmurs", triageHub: "East", outcome: "Advice given" },
    },
    { id: 72, lastResponse: { service: "Podiatry", pathway: "Feet", outcome: "Seen" } },
  ],
  completedCasesCount: 12,
  specialistServices: [
    { serviceId: 31, serviceName: "Cardiology" },
    { serviceId: 32, serviceName: "Podiatry" },
  ],
};
/**
 * Keeps the services, as an answer to a filter that matches nothing still has to offer the filter.
 */
const NONE = { ...ANSWER, completedCases: [], completedCasesCount: 0 };

const dispatch = vi.fn();
const panel = (answer?: RelatedCompletedCases) => (
  <PreviousCompletedCasesPanel
    caseId={5}
    relCompletedCases={answer && persist(answer)}
    dispatch={dispatch as unknown as Dispatch}
  />
);
const button = (name: string | RegExp) => page.getByRole("button", { name });

/** Which pages were asked for since the last time. */
function fetched(): unknown[] {
  // Each call holds one action, a name followed by its payload. Without id and max the payload
  // leaves offset and serviceIds, in that order, so page 3 without a filter reads [10, ""].
  const pages = dispatch.mock.calls.map(([[, { id, max, ...rest }]]) => Object.values(rest));
  dispatch.mockClear();
  return pages;
}

beforeEach(() => dispatch.mockClear());

test("pages and services are asked for together, and a filter begins on the first page", async () => {
  const { rerender } = await render(panel(ANSWER));
  await userEvent.click(button(/^3$/));
  expect(fetched()).toEqual([[10, ""]]);
  await userEvent.click(button("Filter By Service"));
  await userEvent.click(page.getByRole("checkbox", { name: "Podiatry" }));
  await userEvent.click(button(/^2$/));
  await userEvent.click(button("Filter By Service"));
  await userEvent.click(page.getByRole("checkbox", { name: "Podiatry" }));
  await userEvent.click(page.getByRole("checkbox", { name: "Podiatry" }));
  await userEvent.click(page.getByRole("checkbox", { name: "Cardiology" }));
  // All services start out ticked. Unticking Podiatry leaves 31 at offset 0, page 2 is offset 5,
  // ticking Podiatry again starts over at 0 with both, and unticking the two one after the other
  // ends in -1 for none.
  expect(fetched()).toEqual([
    [0, "31"],
    [5, "31"],
    [0, "31,32"],
    [0, "31"],
    [0, "-1"],
  ]);

  // The rerender keeps the component's state, so a filter has been chosen and the panel must stay
  // although the list is now empty.
  await rerender(panel(NONE));
  await expect.element(button("Filter By Service")).toBeVisible();
});

test("an earlier case tells its last response and leads to the report", async () => {
  await render(panel(ANSWER));
  const heading = page.getByRole("tab").first();
  await expect.element(heading).toHaveTextContent("05/03/2025 02:05 PMCardiologyMurmurs(East)");
  await userEvent.click(heading);
  await userEvent.click(button("Advice given"));
  // Polled because the click first awaits an import, and the dispatch comes only after it.
  await expect.poll(() => dispatch.mock.calls).toEqual([[["FetchAndReadReport", 71]]]);
});

// Freshly mounted, with no filter and at offset 0: here an empty list hides the panel, unlike in
// the rerender above.
test.each([undefined, NONE])("without earlier cases there is no panel", async (answer) => {
  const { container } = await render(panel(answer));
  expect(container.textContent).toBe("");
});
