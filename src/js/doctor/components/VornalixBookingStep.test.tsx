/*
 * Drives the booking step in a browser against answers given by the test. The first test books by
 * keyboard, loses the slot to somebody else and then books another; the second lets the connection
 * fail and checks what the doctor is told. Both depend on the order in which the booked times are
 * fetched and the booking is saved.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../common/actions/fixture";
import type { BookableSpecialist } from "../../common/records/calls/SpecialistBooking";
import { openWizard } from "../newVersion/component/CreateCaseWizard/fixture";

/**
 * Counted from today, so the availability below does not run out as the calendar moves on.
 */
const day = (offset: number) => dayjs().add(offset, "day").format("YYYY-MM-DD");
/**
 * Free from yesterday until 20 days ahead, between minutes 540 and 660 of the day, which is 09:00
 * to 11:00.
 */
const specialist = (id: number, fullName: string): BookableSpecialist => ({
  id,
  fullName,
  introduction: "Consultant",
  availability: [{ scheduledId: 1, startDate: day(-1), endDate: day(20), dailyMinutesFrom: 540, dailyMinutesTo: 660 }],
});
/**
 * Names match in part unless exact is set: "Book" alone would also find "09:00 Booked" and "09:30
 * My bookings".
 */
const button = (name: string, exact = false) => page.getByRole("button", { name, exact });
/**
 * Several dialogs can be open at once; the last one in the document is meant.
 */
const dialog = () => page.getByRole("dialog").last();

test("a slot is booked with the keys alone, and another one when somebody was faster", async () => {
  // 570 to 585 is 09:30 to 09:45, so a booking from 09:00 has 30 minutes at most.
  const bookedTimes = [{ bookingFrom: 570, bookingTo: 585, myBooking: true }];
  const consultation = { id: 40, folder: { id: 9 }, patient: { nhsNumber: "9434765919" } };
  // Answers to the two attempts, taken in this order.
  const saved = [{ success: false }, { success: true, consultationBooking: { id: 3, consultation } }];
  const { requests } = await openWizard({
    newCall: {
      step: 7,
      type: "CALL",
      availableSpecialists: [specialist(8, "Ines Moreau"), specialist(9, "Dev Anand")],
    },
    answers: {
      "get /consultation/allSpecialistBookedTimesInParticularDate": () => ({
        success: true,
        bookedTimes: [...bookedTimes],
      }),
      "post /consultation/saveSpecialistBookingTimesInParticularDate": () => {
        // Somebody else takes 09:00 to 09:15 just before the answer, so the next fetch shows it as
        // booked. The fetch hands out a copy of the list, so this push leaves earlier answers as
        // they were.
        bookedTimes.push({ bookingFrom: 540, bookingTo: 555, myBooking: false });
        return saved.shift();
      },
      "get /consultation/fetchPatientFolder": { folder: { id: 9, files: [] } },
      "get /consultation/fetchPreviousConsultationsSharedStatus": { cases: [], count: 0, offset: 0, max: 10 },
    },
  });
  await userEvent.click(page.getByRole("combobox", { name: "Specialist" }));
  await userEvent.keyboard("dev{Enter}");
  await expect.element(page.getByText("Ines Moreau")).not.toBeInTheDocument();

  // From the name to the first day, and on to the next.
  (button("Dev Anand").element() as HTMLElement).focus();
  await userEvent.keyboard("{Tab}{ArrowRight}{Enter}");
  await expect.element(button("09:30 My bookings")).toBeVisible();
  await expect.element(button("09:00 Available")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  // 45 minutes from 09:00 would run into the doctor's own booking at 09:30.
  await expect.element(page.getByLabelText("Choose Duration")).toHaveTextContent("15 mins30 mins");
  await button("Book", true).click();
  await expect
    .element(dialog())
    .toHaveTextContent("Call Booking with Dev Anand, Consultant, between 09:00 am to 09:15 am on");
  await expect.poll(() => dialog().element().contains(document.activeElement)).toBe(true);
  await button("Yes").click();

  await expect.element(page.getByText(/^Time Booking failure/)).toBeVisible();
  await button("OK", true).click();
  await expect.element(button("09:00 Booked")).toHaveAttribute("aria-pressed", "false");
  // 10:00 is minute 600, and 45 minutes more make the 645 expected in the request below.
  await button("10:00").click();
  await page.getByLabelText("Choose Duration").selectOptions("45 mins");
  await button("Book", true).click();
  await button("Yes").click();
  await expect.element(page.getByText("You have now booked a call for 45 minutes")).toBeVisible();
  // Each request is a pair of name and body. The last post is the second attempt, the one that
  // succeeded.
  const wishes = requests.filter(([name]) => name.startsWith("post")).map(([, wish]) => wish);
  expect(wishes.at(-1)).toMatchObject({ specialistId: 9, from: 600, to: 645, type: "CALL", specialityId: 1 });
});

const FREE = { success: true, bookedTimes: [] };

// The lists hold the answers to successive fetches of the times; once a list is used up, every
// further fetch fails. With one FREE the day opens but cannot be read again after the failed save,
// so the outcome stays unknown. With three, the time is seen to be still free and the doctor can
// simply try again.
test.each([
  [
    "that the booking may stand, and not only that the times are missing",
    [FREE],
    "No answer came: this may have been done, or not.",
    "Get booking times information failure, please try again",
  ],
  [
    "nothing of others where the time is still free",
    [FREE, FREE, FREE],
    "Unable to complete your request, please try again",
    "09:00",
  ],
])("whoever books while the connection fails reads %s", async (_what, times, told, next) => {
  await openWizard({
    newCall: { step: 7, type: "CALL", availableSpecialists: [specialist(8, "Ines Moreau")] },
    answers: {
      "get /consultation/allSpecialistBookedTimesInParticularDate": () => times.shift() ?? failure(),
      "post /consultation/saveSpecialistBookingTimesInParticularDate": failure(),
    },
  });
  (button("Ines Moreau").element() as HTMLElement).focus();
  await userEvent.keyboard("{Tab}{ArrowRight}{Enter}");
  await button("09:00 Available").click();
  await button("Book", true).click();
  await button("Yes").click();
  await expect.element(dialog()).toHaveTextContent(told);
  await button("OK", true).click();
  await expect.element(dialog()).toHaveTextContent(next);
});
