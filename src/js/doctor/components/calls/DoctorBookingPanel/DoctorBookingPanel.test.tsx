/*
 * Runs the booking panel in a browser with a small frame that plays the application's part: it
 * keeps the date filter and shows the signature dialog. The clock is set to ten minutes before the
 * sample slot, and tests move it to see which buttons are offered before, during and after. Other
 * tests cover cancelling, a booking without a date, and choosing by day and by completion. The
 * cancel callback is one mock shared by the tests, so its calls are cleared after each.
 */
import { type ReactElement, useState } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { SignatureRequest } from "../../../../common/actions/UserActions/questions";
import type { BookingEntry } from "../../../../common/records/calls/BookingEntry";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import type { BookingFilter } from "../../../../common/reducers/messageList";
import { mapOf } from "../../../../common/utils/store/persistent";
import { ElectronicalSign } from "../../frame/ElectronicalSign";
import { DoctorBookingPanel } from ".";

/**
 * Lives outside the frame so that tests can check which id was cancelled.
 */
const onCancelBooking = vi.fn();

/** On Monday 1 July 2024 from 09:30 to 09:45, unless told otherwise. */
const booking = (consultation: Partial<CaseRecord> = {}, slot: Partial<BookingEntry> = {}): BookingEntry => ({
  id: 7,
  type: "CALL",
  date: "2024-07-01",
  bookingFrom: 570,
  bookingTo: 585,
  specialist: { id: 4, fullname: "Ines Moreau", introduction: "Consultant" },
  consultation: { id: 32, type: "CALL", status: "CREATED", pin: "483785", ...consultation },
  ...slot,
});

/** Keeps the filter and asks for the signature as the application does. */
function Frame({ items }: { items: BookingEntry[] }): ReactElement {
  // Starts with no date chosen, so all days are shown until a test selects one.
  const [filter, setFilter] = useState<BookingFilter>({});
  // Holds the pending request. The dialog is open while this is set, and its submission runs the
  // request's callback.
  const [signature, setSignature] = useState<SignatureRequest>();
  return (
    <>
      <DoctorBookingPanel
        items={items}
        searchFilter={mapOf(filter)}
        onFilterMessageList={setFilter}
        onCancelBooking={onCancelBooking}
        onSwitchElectronicalSign={setSignature}
        makeBookingCall={vi.fn()}
        onShowUploadShareFiles={vi.fn()}
      />
      {signature && (
        <ElectronicalSign
          electronicalSign="Amelia Hart"
          onHidden={() => setSignature(undefined)}
          onSubmit={() => signature.callback?.()}
        >
          {signature.component}
        </ElectronicalSign>
      )}
    </>
  );
}

// Only Date is faked. Timers stay real, so that waiting assertions and the panel's own updates go
// on running.
beforeEach(() => vi.useFakeTimers({ toFake: ["Date"], now: new Date("2024-07-01T09:20") }));
// Restores the clock and forgets recorded calls; otherwise the check for exactly one cancellation
// would depend on the tests before it.
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

/**
 * The exact match keeps a short name from finding buttons that merely contain it.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

// Follows a cancellation from the button through the dialog to the callback.
test("a booking is cancelled once the referrer has typed their name", async () => {
  await render(<Frame items={[booking()]} />);
  await button("Cancel").click();
  await expect
    .element(page.getByRole("dialog"))
    .toHaveTextContent(
      "Enter your name below to confirm you wish to cancel the booking with Ines Moreau, Consultant, " +
        "between 09:30 am to 09:45 am on Monday 1st July 2024.",
    );

  // Part of the name isn't enough, even when Enter is pressed: "Amelia" is refused where "Amelia
  // Hart" is asked for.
  const name = page.getByRole("textbox");
  await name.fill("Amelia");
  await userEvent.keyboard("{Enter}");
  expect(onCancelBooking).not.toHaveBeenCalled();
  // The full name is accepted in lower case.
  await name.fill("amelia hart");
  await button("Done").click();
  // 7 is the id of the booking; its consultation has 32.
  expect(onCancelBooking).toHaveBeenCalledExactlyOnceWith({ id: 7 });
});

/**
 * Each of these overrides the type in the sample booking, and the rows below add a status or files
 * to them.
 */
const CALL: Partial<CaseRecord> = { type: "CALL" };
const VIDEO: Partial<CaseRecord> = { type: "VIDEO" };
const CHAT: Partial<CaseRecord> = { type: "TEXT" };

// The slot runs from 09:30 to 09:45, so 09:20 is before it, 09:40 within it and 09:50 after it.
// The buttons are listed in the order they appear.
test.each<[what: string, time: string, consultation: Partial<CaseRecord>, buttons: string[]]>([
  ["a call to come", "09:20", CALL, ["Upload Files", "Cancel"]],
  ["a call to come with files", "09:20", { ...CALL, hasUpload: true }, ["Attach Files", "Cancel"]],
  ["a Live Chat to come", "09:20", CHAT, ["Cancel"]],
  ["a call", "09:40", { ...CALL, status: "COMPLETED" }, ["Make Call"]],
  ["a video call", "09:40", VIDEO, ["Start Video Call"]],
  ["a video call that has ended", "09:40", { ...VIDEO, status: "COMPLETED" }, ["Completed"]],
  ["a Live Chat", "09:40", CHAT, []],
  ["a slot that is over", "09:50", CALL, []],
])("%s at %s offers what can be done then", async (_what, time, consultation, buttons) => {
  // Replaces the 09:20 set before each test, and has to come before rendering so that the first
  // render already sees this time.
  vi.setSystemTime(new Date(`2024-07-01T${time}`));
  await render(<Frame items={[booking(consultation)]} />);
  // Without this the rows with a completed consultation would be filtered out and have no article
  // to look into.
  await page.getByRole("checkbox", { name: "Show completed" }).click();
  // The first button in the article is the specialist's photo, which is there at all times, so it
  // is dropped.
  const offered = page.getByRole("article").getByRole("button").elements().slice(1);
  expect(offered.map((each) => each.textContent)).toEqual(buttons);
  // The pin is shown for a phone call in progress, not for a video call or a Live Chat, although
  // the sample gives each of them a pin.
  const isJoinable = time === "09:40" && consultation.type === "CALL";
  expect(page.getByText("PIN CODE: 483-785").elements()).toHaveLength(isJoinable ? 1 : 0);
});

test("what is booked is told in words, too", async () => {
  // The index serves as the id, because the panel uses ids as keys and three equal ones would
  // clash.
  await render(<Frame items={[CALL, VIDEO, CHAT].map((consultation, id) => booking(consultation, { id }))} />);
  const names = ["Call", "Video call", "Live Chat"];
  for (const [index, name] of names.entries()) {
    await expect.element(page.getByRole("article").nth(index).getByText(name, { exact: true })).toBeInTheDocument();
  }
});

// The clock jumps two seconds across the start without a new render from the test, so the booking
// has to notice the change by itself.
test("a call that begins while the list is open shows where to dial", async () => {
  vi.setSystemTime(new Date("2024-07-01T09:29:59"));
  await render(<Frame items={[booking()]} />);
  // Makes sure that the slot was seen as still to come before the clock moves on.
  await expect.element(button("Cancel")).toBeVisible();
  vi.setSystemTime(new Date("2024-07-01T09:30:01"));
  await expect.element(page.getByText("PIN CODE: 483-785")).toBeVisible();
  await expect.element(button("Make Call")).toBeVisible();
});

// A null date gives no valid start, yet the times of day are still known from the minutes.
test("a booking that has lost its date is seen with the others, and can be cancelled", async () => {
  await render(<Frame items={[booking(), booking({}, { id: 8, date: null })]} />);
  // The label reads "Booking: No date", and the name is matched as a part of it.
  const undated = page.getByRole("article", { name: "No date" });
  await expect.element(undated).toHaveTextContent("09:30 am");
  expect(page.getByRole("article").elements()).toHaveLength(2);
  await undated.getByRole("button", { name: "Cancel" }).click();
  // The full stop right after the time shows that the day was left out.
  await expect.element(page.getByRole("dialog")).toHaveTextContent("between 09:30 am to 09:45 am.");
});

// The first booking is today's and completed, the second is three days later and still to come, so
// each filter can be seen to work alone.
test("the list shows one day, and completed bookings when asked", async () => {
  const items = [
    booking({ status: "COMPLETED" }),
    booking({}, { id: 8, date: "2024-07-04", specialist: { id: 5, fullname: "Samuel Osei" } }),
  ];
  await render(<Frame items={items} />);
  const specialists = () =>
    page
      .getByRole("button", { name: "Profile of" })
      .elements()
      .map((each) => each.getAttribute("aria-label"));
  // No day is chosen yet; the completed booking is missing because the checkbox is off.
  expect(specialists()).toEqual(["Profile of Samuel Osei"]);

  const date = page.getByRole("combobox", { name: "Date of the bookings" });
  await date.selectOptions("- Today -");
  // Today's single booking is completed, so choosing today shows nobody until the checkbox is
  // ticked.
  expect(specialists()).toEqual([]);
  await page.getByRole("checkbox", { name: "Show completed" }).click();
  expect(specialists()).toEqual(["Profile of Ines Moreau"]);
  // Days are offered as DD/MM/YYYY, while the filter keeps "2024-07-04".
  await date.selectOptions("04/07/2024");
  expect(specialists()).toEqual(["Profile of Samuel Osei"]);
  await date.selectOptions("- Tomorrow -");
  await expect.element(page.getByText("You have no bookings")).toBeVisible();
});
