/*
 * Runs the panel against a real store and recorded requests, to see which filters each period
 * offers and what they ask of the server. `showPeriod` fills the store as a fetched page would,
 * and `Frame` spreads the message list over the panel's props. A change of filter thus goes the
 * whole way from a click to a request and back to the screen.
 */
import type { ReactElement } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { connectStore, type StoreProps } from "../../../common/immutable-store";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { storeAfter } from "../../reducers/fixture";
import type { DoctorState } from "../../store";
import { DoctorMessagesPanel } from "./DoctorMessagesPanel";

const CASE: CaseListEntry = { id: 1001, type: "TEXT", status: "CREATED", departmentId: 1 };

function Frame({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const list = store.get("messageList");
  // The store names one period, while the panel wants a flag for each: at most one of them is
  // true.
  const isShown = (period: string): boolean => list.get("period") === period;
  return (
    <DoctorMessagesPanel
      messages={list.get("messages")}
      offset={list.get("offset")}
      max={list.get("max")}
      count={list.get("count")}
      caseFilter={list.get("caseFilter")}
      searchFilter={list.get("filter")}
      completed={isShown("completed")}
      outstanding={isShown("outstanding")}
      drafts={isShown("drafts")}
      bookings={isShown("bookings")}
      dispatch={dispatch}
      onFetchAtOffset={vi.fn()}
      onFilterMessageList={vi.fn()}
      makeBookingCall={vi.fn()}
      onCancelBooking={vi.fn()}
      onShowUploadShareFiles={vi.fn()}
      onSwitchElectronicalSign={vi.fn()}
    />
  );
}

async function showPeriod(period: string): Promise<void> {
  const messages = period === "bookings" ? [] : [CASE];
  // A page further down, at offset 20 of 25 cases: starting there, a test can see that a new
  // filter goes back to offset 0. Bookings get an empty list, as the sample is a case and not a
  // booking.
  const page = { messages, period, offset: 20, count: 25 };
  const Root = connectStore(Frame, storeAfter({ type: "FetchedMessages", args: page }));
  await render(<Root />);
}

const caseTypes = () => page.getByRole("combobox", { name: "Case type" });
/**
 * A name given as a string matches a part, too, so this finds the button also while it reads "All
 * cases (including training)".
 */
const trainingFilter = () => page.getByRole("button", { name: "All cases" });

test("a chosen filter fetches the period's first page and stays in force with the next one", async () => {
  const { requests } = startWith({ "get /consultation": { cases: [CASE], count: 25 }, "get /user/stats": {} });
  // Requests are recorded as pairs of name and arguments. Before the first fetch this gives
  // undefined.
  const lastAsked = () => requests.findLast(([name]) => name === "get /consultation")?.[1];
  await showPeriod("outstanding");

  await expect.element(trainingFilter()).toHaveTextContent("All cases (including training)");
  await trainingFilter().click();
  await page.getByText("Exclude training cases").click();
  // Anchored at both ends, because the longer text with "(including training)" contains "All
  // cases" as well.
  await expect.element(trainingFilter()).toHaveTextContent(/^All cases$/);
  expect(lastAsked()).toMatchObject({ outstanding: true, offset: 0, training: false });
  await expect.element(trainingFilter()).toHaveFocus();

  await caseTypes().selectOptions("Video");
  // The select hands over nothing but the type, so `training: false` in this request shows that
  // the earlier choice is still in force.
  await expect.poll(lastAsked).toMatchObject({ outstanding: true, offset: 0, training: false, type: "VIDEO" });
});

test.each([
  { period: "completed", byType: 1, byTraining: 1 },
  { period: "outstanding", byType: 1, byTraining: 1 },
  { period: "drafts", byType: 0, byTraining: 1 },
  { period: "bookings", byType: 0, byTraining: 0 },
])("$period has its own filters", async ({ period, byType, byTraining }) => {
  // The elements are counted because none is a valid result, too: drafts can't be narrowed by
  // type, and bookings have neither filter.
  await showPeriod(period);
  expect(caseTypes().elements()).toHaveLength(byType);
  expect(trainingFilter().elements()).toHaveLength(byTraining);
});
