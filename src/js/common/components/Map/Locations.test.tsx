/*
 * Runs the map components in a browser, with the local map standing in for the platform's service.
 * Before each test the mocked draw is set to build a new map whose fit and centre are spied on.
 * That map is kept in a shared variable, so a test can read its calls and pixel positions once the
 * component has asked for it.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { drawMap } from "../../../platform/localMaps";
import type { Maps, MapView } from "../../../platform/maps";
import { Directions } from "./Directions";
import { Locations } from "./Locations";

/**
 * One place has its coordinates as text and the other as numbers, as both have to work. The markup
 * in the second address has to appear as plain text.
 */
const HOSPITAL = { lat: "50", lng: "1", address: "1 Hospital Road" };
const SURGERY = { lat: 52, lng: 2, address: "<b>2</b> Hill Road" };

const draw = vi.fn<Maps["draw"]>();
let map: MapView;

beforeEach(() => {
  // The key is dropped and the other arguments go to the local map unchanged.
  draw.mockImplementation(async (_key, ...place) => {
    map = drawMap(...place);
    vi.spyOn(map, "fit");
    vi.spyOn(map, "centre");
    return map;
  });
  globalThis.PLATFORM = { maps: { draw } };
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
  });
});

const dialogTexts = (): (string | null)[] =>
  page
    .getByRole("dialog")
    .elements()
    .map((dialog) => dialog.textContent);

test("everybody with a place is on the map, the distance told from the hospital, and all stay in view", async () => {
  await render(<Locations locations={{ Specialist: HOSPITAL, GP: SURGERY, Patient: { address: "Unknown" } }} />);
  const hospital = page.getByRole("button", { name: "Hospital" });
  await hospital.click();
  await page.getByRole("button", { name: "GP" }).click();
  expect(dialogTexts()).toEqual([
    expect.stringMatching(/^Hospital.*1 Hospital Road$/),
    expect.stringMatching(/^GP.*<b>2<\/b> Hill RoadDistance 144.86 miles$/),
  ]);
  await expect.element(page.getByRole("button", { name: "Patient" })).not.toBeInTheDocument();

  // The margin is 15% of the extent on each side. Latitudes 50 to 52 span 2, so 0.3 is added: 49.7
  // to 52.3. Longitudes 1 to 2 get 0.15: 0.85 to 2.15.
  const all = { north: 52.3, south: 49.7, east: 2.15, west: 0.85 };
  // One fit comes from opening the map and one from each of the two pop-overs. Escape then closes
  // a single pop-over, which makes the fourth.
  expect(map.fit).toHaveBeenCalledTimes(3);
  await userEvent.keyboard("{Escape}");
  await expect.poll(dialogTexts).toHaveLength(1);
  expect(vi.mocked(map.fit).mock.calls).toEqual([[all], [all], [all], [all]]);
});

test("one place is in the middle; without any it is London", async () => {
  const { unmount } = await render(<Locations locations={{ GP: SURGERY }} />);
  await expect.element(page.getByRole("button", { name: "GP" })).toBeVisible();
  expect(map.centre).toHaveBeenLastCalledWith({ lat: 52, lng: 2 }, 13);
  await unmount();
  await render(<Locations locations={{}} />);
  // The map is looked up anew at each try, because the variable holds the first map until the
  // second has been drawn.
  await expect.poll(() => vi.mocked(map.centre).mock.lastCall).toEqual([{ lat: 51.5073509, lng: -0.1277583 }, 13]);
  expect(map.fit).not.toHaveBeenCalled();
});

test("when the service can't be reached, the addresses can still be read", async () => {
  vi.spyOn(console, "error").mockReturnValueOnce();
  // This lasts for one test: beforeEach sets the working implementation again.
  draw.mockRejectedValue(new Error("offline"));
  await render(<Locations locations={{ Specialist: HOSPITAL }} />);
  await expect.element(page.getByText("The map can't be shown at the moment.")).toBeVisible();
  await expect.element(page.getByText("1 Hospital Road")).toBeVisible();
  await expect.element(page.getByRole("status")).not.toBeInTheDocument();
});

test("a way that can't be had is drawn straight, and says so", async () => {
  // The one expected message is swallowed; a further one would still be printed.
  vi.spyOn(console, "error").mockReturnValueOnce();
  const { container } = await render(<Directions locations={{ Specialist: HOSPITAL, GP: SURGERY }} />);
  await expect.element(page.getByText("This line is the direct way.")).toBeVisible();
  const line = container.querySelector("line");
  // The line has to end at the pixel where the map puts the GP.
  const { x, y } = map.pixelOf({ lat: 52, lng: 2 });
  expect([line?.getAttribute("x2"), line?.getAttribute("y2")]).toEqual([String(x), String(y)]);
});
