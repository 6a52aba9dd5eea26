/*
 * Checks the referral figures in a real browser: which markers and maps appear, how large they
 * are, where the heat lies, and which hours count as working time. `show` renders the whole
 * component with `DATA` and a service, of which a test replaces only what it needs. The last tests
 * call `openHours` directly, without rendering.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type {
  PracticeCount,
  ServiceReferrerStatistics as Statistics,
} from "../../../common/records/figures/ReferrerStatistics";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { ServiceReferrerStatistics } from ".";
import { openHours } from "./openHours";

/**
 * The longitude is the same for every practice, so the latitude alone decides who shares a place.
 */
const practice = (name: string, lat: number | string, count: number, more = {}): PracticeCount => ({
  practice: { name, lat, lng: -2.1, address: `1 ${name} Road`, ...more },
  count,
});

/**
 * Each entry stands for a special case: Abbey has 0 patients, Brook's latitude is text, Castle's
 * name looks like markup and must show as plain text, and it shares Abbey's place. Nowhere has
 * latitude 0, which counts as no place.
 */
const DATA: Statistics = {
  casesByPractices: [
    practice("Abbey", 54.9, 5, { patientCount: 0 }),
    practice("Brook", "54.95", 20),
    practice("<b>Castle</b>", 54.9, 12),
    practice("Dale", 54.8, 1, { gpCount: 4, patientCount: 7000 }),
    practice("Nowhere", 0, 900),
  ],
  casesByDoctors: [],
  casesByLatLngs: [],
  casesByHours: [],
};

const serviceOf = (fields: Partial<ServiceRecord>): Persistent<ServiceRecord> =>
  persist({ id: 1, name: "Dermatology", ...fields } as ServiceRecord);

/**
 * Whole lists are replaced, not merged; the default service has a position but no sites.
 */
const show = (data: Partial<Statistics>, service: Partial<ServiceRecord> = { lat: 54.85, lng: -2 }) =>
  render(<ServiceReferrerStatistics data={persist({ ...DATA, ...data })} service={serviceOf(service)} />);

test("practices are marked by their number of cases, and those at one place together", async () => {
  await show({});
  const map = page.getByRole("region", { name: "Map of GP practices" });
  await expect.element(map.getByRole("button", { name: "Dermatology" })).toBeVisible();
  // The pattern picks out practices by their final count, merged markers and the service, and so
  // leaves aside the map's other buttons.
  const markers = map.getByRole("button", { name: /: \d+$|Practices|Dermatology/ }).elements() as HTMLElement[];
  // Widths run from 48 for 1 case to 80 for 20. On a straight line between them, 12 cases give 48
  // + 32 × 11 / 19, which rounds to 67. Nowhere with its 900 has neither a marker nor an effect on
  // the scale.
  expect(markers.map((marker) => [marker.ariaLabel, Math.round(marker.offsetWidth)])).toEqual([
    ["Dale: 1", 48],
    ["2 x Practices", 67],
    ["Brook: 20", 80],
    ["Dermatology", 32],
  ]);

  const details = map.getByRole("dialog");
  await map.getByRole("button", { name: "2 x Practices" }).click();
  // The text runs together because cells have no spaces between them. Castle's tags appear as
  // letters, so the name was not read as markup.
  await expect.element(details).toHaveTextContent("Address: 1 Abbey RoadPracticeReferralsAbbey5<b>Castle</b>12");
  await map.getByRole("button", { name: "Dale: 1" }).click();
  await expect
    .element(details)
    .toHaveTextContent(/Number of GPs on-boarded onto Vornalix: 4Number of registered patients: 7000$/);
});

test("a service with sites is at those that have a place", async () => {
  // Empty strings are no position, so East Wing gets no marker.
  const sites = [
    { name: "East Wing", lat: "", lng: "" },
    { name: "North Wing", lat: 54.9, lng: -2.2 },
  ];
  // The service has coordinates of its own too, but a site with a place takes precedence over
  // them.
  await show({ casesByPractices: [], casesByLatLngs: [{ lat: 54.8, lng: -2.1 }] }, { lat: 54, lng: -2, sites });
  await expect.element(page.getByRole("button", { name: "North Wing" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Dermatology" })).not.toBeInTheDocument();
});

test("it is warm where patients live, and nowhere else", async () => {
  const [home, away] = [
    { lat: 54.8, lng: -2.1 },
    { lat: 54.9, lng: -2.1 },
  ];
  // The same home twice makes that place twice as warm as the other.
  const { container } = await show({ casesByLatLngs: [home, home, away] });
  await page.getByRole("button", { name: "Patients" }).click();
  const canvas = () => container.querySelector("canvas");
  await expect.poll(canvas).toBeTruthy();
  const { width = 0, height = 0 } = canvas() ?? {};
  const colours = canvas()?.getContext("2d")?.getImageData(0, 0, width, height).data ?? [];
  // Image data holds four bytes for each pixel: red, green, blue and opacity. Pixel 2 is thus
  // bytes 8 to 11.
  const pixels = Array.from({ length: width * height }, (_, cell) => [...colours.slice(cell * 4, cell * 4 + 4)]);
  // Pixels are stored row by row from the top, so the index divided by the width gives the row: at
  // a width of 100, pixel 250 lies in row 2.
  const redRows = pixels.flatMap(([red = 0, green = 0], cell) =>
    red > 240 && green < 60 ? Math.floor(cell / width) : [],
  );
  // The place of two patients is in the south; that of one is yellow at most.
  expect(Math.min(...redRows)).toBeGreaterThan(height / 2);
  // More than half of the canvas must be fully transparent, so the warmth stays near the two
  // places.
  expect(pixels.filter(([, , , opacity]) => opacity === 0).length).toBeGreaterThan(pixels.length / 2);
});

test("without any place there is no map, and the lists say that they are empty", async () => {
  // The practice can't be put on a map but must still appear in the list.
  await show({ casesByPractices: [practice("Nowhere", 0, 3)] });
  await expect.element(page.getByText("No referral are found with the current filter.")).toBeVisible();
  await expect.element(page.getByText("Nowhere")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Patients" })).not.toBeInTheDocument();
});

/**
 * Takes whole hours and stores minutes since midnight, so 8 becomes 480.
 */
const slot = (day: string, from: number, to: number) => ({
  day,
  workingHourFromMins: from * 60,
  workingHourToMins: to * 60,
});

// In the first case both Monday slots count and Tuesday's does not. In the second, 510 is 8:30 and
// 690 is 11:30: hour 8 has already begun and is left out, while 11 begins before the end and is
// kept. Midnight is 1440, so 23 is the last hour.
test.each<[string, Partial<ServiceRecord>, number[]]>([
  [
    "the first day alone",
    { workingHours: [slot("Mon", 8, 10), slot("Tues", 12, 14), slot("Mon", 13, 15)] },
    [8, 9, 13, 14],
  ],
  ["from half past", { workingHourFromMins: 510, workingHourToMins: 690 }, [9, 10, 11]],
  ["until midnight", { workingHours: [slot("Sat", 22, 24)] }, [22, 23]],
  ["no working time", { workingHourFromMins: 0, workingHourToMins: 0, workingHours: [] }, []],
])("hours of a service: %s", (_, service, hours) => {
  expect(openHours(serviceOf(service))).toEqual(hours);
});
