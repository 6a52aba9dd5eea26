/*
 * Renders all the panels of a service in a browser and checks what a user can read: the rows of
 * the tables, dashes for missing figures, and the buttons that choose the types. Each test states
 * just the figures it is about and takes the others from an answer in which everything is empty.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { ServiceAnalyticsResult } from "../../../../common/records/figures/AnalyticsResult";
import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import { persist } from "../../../../common/utils/store/persistent";
import { StatisticPanels } from ".";

/**
 * A complete answer, so that the compiler asks for an entry here when the record gains a required
 * figure.
 */
const NOTHING: ServiceAnalyticsResult = {
  specialists: [],
  callConsultationCount: 0,
  callbackConsultationCount: 0,
  textConsultationCount: 0,
  videoConsultationCount: 0,
  callConsultationCompletedCount: 0,
  callbackConsultationCompletedCount: 0,
  textConsultationCompletedCount: 0,
  videoConsultationCompletedCount: 0,
  callConsultationIncompletedCount: 0,
  callbackConsultationIncompletedCount: 0,
  textConsultationIncompletedCount: 0,
  videoConsultationIncompletedCount: 0,
  callNotConnectedCount: 0,
  averageCallDurationInSecs: null,
  averageVideoDurationInSecs: null,
  averageCallWaitDurationInSecs: null,
  averageRating: null,
  callBookingCount: 0,
  videoBookingCount: 0,
  textBookingCount: 0,
  caseStatistics: [],
  casesBySpecialists: [],
  incompleteCasesBySpecialists: [],
  notConnectedCasesBySpecialists: [],
  rotaBySpecialists: [],
  casesByHours: [],
  monthlyAverageCallWaitDuration: [],
  monthlyAverageRating: [],
  monthlyAverageUnconnectedCallCount: [],
};

/**
 * The cast lets a test name just the settings it needs; the others are absent, which
 * supportedTypes treats as not offered.
 */
const serviceOf = (settings: Partial<ServiceRecord>) => persist(settings as ServiceRecord);
/**
 * Builds a new object on each call, even from the same figures. The last test depends on that.
 */
const answer = (figures: Partial<ServiceAnalyticsResult>) => persist({ ...NOTHING, ...figures });

/**
 * Takes written cases alone, so the rows for durations, waiting time and bookings are missing.
 */
const WRITTEN = serviceOf({ supportsMail: true });
/**
 * Offers neither video nor callback, which is why the busy case below has no rows for them.
 */
const CALLS = serviceOf({ supportsMail: true, supportsCall: true, supportsBooking: true });

/**
 * Reads a row as its cells joined by a colon. A line break inside a heading adds no text, hence
 * "casesfound" in the expected rows.
 */
const rows = () =>
  page
    .getByRole("row")
    .elements()
    .map((row) => [...row.children].map((cell) => cell.textContent).join(": "));

// In the busy case the 50 videos are ignored, so the total is 296 + 1 = 297. Then 296 of 297
// rounds to 100% and 1 of 297 is below 1%. The 145 seconds become 2.4 minutes, and 3 unconnected
// calls out of 3 + 297 are 1%.
test.each([
  [
    "a service without cases that takes none by phone",
    WRITTEN,
    {},
    [
      "Total assigned/connected cases: 0",
      "dEvedude cases: 0",
      "Average score: -",
      "Total incomplete casesfound at the end of the reporting period: 0",
      "Total calls not connected: 0",
    ],
  ],
  [
    "a busy one",
    CALLS,
    {
      callConsultationCount: 296,
      textConsultationCount: 1,
      // Not offered any more.
      videoConsultationCount: 50,
      callNotConnectedCount: 3,
      averageCallDurationInSecs: 145,
      averageCallWaitDurationInSecs: 60,
      averageRating: 4.25,
      incompleteCasesBySpecialists: [
        { doctor: "Dr Hart", incomplete: 4 },
        { doctor: "Dr Nair", incomplete: 0 },
      ],
      callBookingCount: 1,
      videoBookingCount: 1,
      textBookingCount: 1,
    },
    [
      "Total assigned/connected cases: 297",
      "Direct Call cases: 296 (100%)",
      "dEvedude cases: 1 (<1%)",
      "Avg. Call Duration: 2.4 min(s)",
      "Avg. call waiting time: 1 min(s)",
      "Average score: 4.25 (85%)",
      "Total incomplete casesfound at the end of the reporting period: 4",
      "Total calls not connected: 3 (1%)",
      "Total no. of bookings made during reporting period: 3",
      "Call Bookings: 1 (33%)",
      "Video Bookings: 1 (33%)",
      "Live Chat Bookings: 1 (33%)",
    ],
  ],
])("the numbers of %s", async (_, service, figures, expected) => {
  await render(<StatisticPanels analytics={answer(figures)} service={service} />);
  // Compares the whole list in order, so an additional row fails the test as much as a missing
  // one.
  expect(rows()).toEqual(expected);
});

test("what the server leaves out is shown as missing, and the other figures stay", async () => {
  // The undefined values are written out because they have to override those of the empty answer
  // when the two are spread together. One call is counted so that the dash for the duration comes
  // from the missing average and not from a total of 0.
  const leftOut = {
    callConsultationCount: 1,
    averageRating: undefined,
    averageCallDurationInSecs: undefined,
    monthlyAverageCallWaitDuration: undefined,
    monthlyAverageRating: undefined,
    monthlyAverageUnconnectedCallCount: undefined,
  };
  const { rerender } = await render(<StatisticPanels analytics={answer(leftOut)} service={CALLS} />);
  expect(rows()).toEqual(expect.arrayContaining(["Avg. Call Duration: -", "Average score: -"]));
  // One of the three monthly lists arrives while the other two stay missing.
  const waits = [{ date: "01-03-2024", averageCallWait: 60 }];
  const analytics = answer({ ...leftOut, monthlyAverageCallWaitDuration: waits });
  await rerender(<StatisticPanels analytics={analytics} service={CALLS} />);
  // The monthly figures are read after this click on their label, and polled because the row may
  // take a moment to appear.
  await page.getByText("Figures of Call waiting time, score").click();
  // The date and the wait are followed by a dash for each of the two figures that are missing.
  await expect.poll(rows).toContain("01-03-2024: 60: -: -");
});

test("a type that was taken out of the chart comes back with the next figures alone", async () => {
  const figures = { callConsultationCount: 3, textConsultationCount: 2 };
  // Equal figures in two separate objects: what resets the choice is the new object, not a changed
  // number.
  const [former, next] = [answer(figures), answer(figures)];
  const { rerender } = await render(<StatisticPanels analytics={former} service={CALLS} />);
  const calls = page.getByRole("button", { name: "Direct Call" });
  // Direct Call starts out pressed because it has 3 cases, so this click takes it out.
  await calls.click();
  // The service's record changes whenever somebody edits it.
  await rerender(<StatisticPanels analytics={former} service={CALLS.set("name", "Dermatology")} />);
  await expect.element(calls).toHaveAttribute("aria-pressed", "false");
  // The same service as in the first render but the next answer, which brings the default back.
  await rerender(<StatisticPanels analytics={next} service={CALLS} />);
  await expect.element(calls).toHaveAttribute("aria-pressed", "true");
});
