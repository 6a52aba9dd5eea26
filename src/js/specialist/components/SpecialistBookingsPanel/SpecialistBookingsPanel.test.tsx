/*
 * Runs the whole panel in a browser and uses it as a specialist would, by mouse, key and date
 * list. Frame stands in for the store by keeping the filter in its own state, so a view chosen in
 * the panel comes back to it as a prop. The mocks for dispatch and onOpenBooking are shared by the
 * tests and cleared after each one. The clock starts at 09:20, ten minutes before the default
 * booking, and a test moves it on with at().
 */
import { type ReactElement, useState } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../common/actions/fixture";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { BookingFilter } from "../../../common/reducers/messageList";
import { mapOf } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";

// The action is replaced before the panel is imported, since a module may read its actions while
// it loads. A recorded action reaches dispatch as a pair of its name and its argument, which the
// card test checks.
recordActions(LiveCallActions.Actions, "OpenRequest");
const { SpecialistBookingsPanel } = await import(".");

const dispatch = vi.fn();
const onOpenBooking = vi.fn();

/** On Monday 1 July 2024 from 09:30 to 09:45, unless told otherwise. */
const booking = (slot: Partial<BookingEntry> = {}, consultation: Partial<CaseRecord> = {}): BookingEntry => ({
  id: 7,
  type: "VIDEO",
  date: "2024-07-01",
  bookingFrom: 570,
  bookingTo: 585,
  departmentName: "Cardiology",
  doctor: { id: 4, fullname: "Amelia Hart" },
  consultation: { id: 32, type: "VIDEO", status: "CREATED", ...consultation },
  ...slot,
});

function Frame({ items }: { items: BookingEntry[] }): ReactElement {
  const [filter, setFilter] = useState<BookingFilter>({ mode: "agenda", date: "" });
  return (
    <SpecialistBookingsPanel
      items={items}
      searchFilter={mapOf(filter)}
      onFilterMessageList={setFilter}
      onOpenBooking={onOpenBooking}
      dispatch={dispatch}
    />
  );
}

const at = (time: string): void => void vi.setSystemTime(new Date(`2024-07-01T${time}`));
/**
 * Exact, because "Amelia Hart" would otherwise match "Profile of Amelia Hart" as well.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

beforeEach(() => {
  // Only Date is faked. Real timers go on running, so expect.element can retry while the panel
  // catches up with the new time.
  vi.useFakeTimers({ toFake: ["Date"] });
  at("09:20");
});
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

test("a day's booking opens as it stands when its button is pressed", async () => {
  const chat = booking({ id: 8, type: "TEXT", bookingFrom: 600, bookingTo: 615 }, { id: 33 });
  const closed = booking({ id: 9, bookingFrom: 480, bookingTo: 495 }, { id: 34, status: "COMPLETED" });
  const call = booking({ id: 10, type: "CALL", bookingFrom: 660, bookingTo: 675 });
  await render(<Frame items={[booking(), chat, closed, call]} />);
  await button("Day").click();
  await expect.element(button("Closed")).toBeDisabled();
  // Four bookings give two Open buttons: the completed one says Closed, and the telephone call has
  // none.
  const [video, written, ...others] = button("Open").all();
  expect(others).toEqual([]);

  await video?.click();
  // The same button is pressed at 09:20 and at 09:31. The slot begins at 09:30, so create turns
  // from false to true.
  at("09:31");
  await video?.click();
  await written?.click();
  const room = { id: 32, isVideocall: true, videocallId: undefined };
  expect(onOpenBooking.mock.calls).toEqual([[{ ...room, create: false }], [{ ...room, create: true }], [{ id: 33 }]]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("the agenda follows the clock", async () => {
  await render(<Frame items={[booking()]} />);
  await expect.element(page.getByText("09:30 am")).toBeVisible();
  // Choosing the day matters: an agenda without one keeps all its cards, and the closing notice
  // would not come at 09:46.
  await page.getByLabelText("Date of the bookings").selectOptions("01-07-2024");
  at("09:31");
  await expect.element(page.getByText("Now", { exact: true })).toBeVisible();
  at("09:46");
  await expect.element(page.getByText("You have finished your bookings")).toBeVisible();
});

test("a card leads to its case, by key too, and its picture to the referrer first", async () => {
  await render(<Frame items={[booking()]} />);
  button("Amelia Hart").element().focus();
  await userEvent.keyboard("{Enter}");
  expect(dispatch).toHaveBeenCalledTimes(1);
  expect(dispatch.mock.lastCall?.[0]).toEqual(["OpenRequest", expect.anything()]);

  await button("Profile of Amelia Hart").click();
  await expect.element(page.getByRole("dialog")).toBeVisible();
  // Still one dispatch while the profile is open. The second comes once it is closed.
  expect(dispatch).toHaveBeenCalledTimes(1);
  await button("Close").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(dispatch).toHaveBeenCalledTimes(2);
});

test("a booked day of the month leads to that day", async () => {
  await render(<Frame items={[booking(), booking({ id: 8, date: "2024-07-03", departmentName: "Dermatology" })]} />);
  await button("Month").click();
  button("3 July, booked").element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("Dermatology")).toBeVisible();
  await expect.element(page.getByText("Cardiology")).not.toBeInTheDocument();
  expect(button("Day").element().getAttribute("aria-pressed")).toBe("true");
  await expect.element(page.getByLabelText("Date of the bookings")).toHaveFocus();
});
