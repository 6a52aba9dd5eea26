/*
 * Draws the map without pictures in a place of 512 by 400 pixels and checks where points land
 * after fitting, resizing, dragging, zooming and arrow keys. Each test starts with a new `map`
 * that has London in its middle, at (256, 200). Positions are read through `rounded`, because the
 * projection gives fractions of pixels.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { drawMap } from "./localMaps";
import type { MapView, Point } from "./maps";

const LONDON = { lat: 51.5073509, lng: -0.1277583 };
const LEEDS = { lat: 53.8, lng: -1.55 };

let place: HTMLElement;
let map: MapView;

beforeEach(() => {
  place = document.createElement("div");
  place.style.cssText = "position: relative; width: 512px; height: 400px; overflow: hidden";
  document.body.append(place);
  map = drawMap(place, LONDON, 13);
  return () => place.remove();
});

const rounded = (point: Point): [number, number] => {
  const { x, y } = map.pixelOf(point);
  return [Math.round(x), Math.round(y)];
};

test("places are where the maps service has them", () => {
  expect(rounded(LONDON)).toEqual([256, 200]);
  map.centre({ lat: 0, lng: 0 }, 2);
  // A quarter of the world to the east, and to 60 degrees north, where a degree is stretched to twice its length.
  expect(rounded({ lat: 60, lng: 90 })).toEqual([512, 200 - 215]);
});

test("what has to be seen is in view, as large as there is room", () => {
  map.fit({ north: LEEDS.lat, south: LONDON.lat, west: LEEDS.lng, east: LONDON.lng });
  const [[left, top], [right, bottom]] = [rounded(LEEDS), rounded(LONDON)];
  // The height is the tighter side here: its margin of 88 puts Leeds at 88 and London at 400 - 88
  // = 312.
  expect([top, bottom]).toEqual([88, 312]);
  expect([left > 48, right < 464]).toEqual([true, true]);
});

test("it stays in view when the window narrows, unless a hand has chosen another part", async () => {
  // The map learns its new size from a `ResizeObserver`, some time after the style has changed, so
  // this waits until it has.
  const narrow = async (width: number): Promise<void> => {
    place.style.width = `${width}px`;
    await expect.poll(() => map.size().width).toBe(width);
  };
  map.fit({ north: LEEDS.lat, south: LEEDS.lat - 0.1, west: LEEDS.lng, east: LONDON.lng });
  await narrow(200);
  // Now the width decides: with margins of 48, the bounds span 48 to 200 - 48 = 152.
  expect([rounded(LEEDS)[0], rounded(LONDON)[0]]).toEqual([48, 152]);

  await userEvent.click(page.getByRole("button", { name: "Zoom in" }));
  await narrow(160);
  // The button doubled the distance from the middle, 52 to 104, and ended the fitting. The
  // narrower place only moves the middle to 80: 80 - 104 = -24 and 80 + 104 = 184.
  expect([rounded(LEEDS)[0], rounded(LONDON)[0]]).toEqual([-24, 184]);
});

test("a hand moves the map, and two fingers enlarge what lies between them", async () => {
  let moves = 0;
  map.layer.addEventListener("moved", () => moves++);
  const ground = page.getByRole("application", { name: "Map ground" });
  await ground.dropTo(ground, { sourcePosition: { x: 200, y: 100 }, targetPosition: { x: 250, y: 130 } });
  expect(rounded(LONDON)).toEqual([306, 230]);
  expect(moves).toBeGreaterThan(0);

  const { left, top } = place.getBoundingClientRect();
  const wheel = { deltaY: -100, clientX: left + 306, clientY: top + 230, bubbles: true, cancelable: true };
  ground.element().dispatchEvent(new WheelEvent("wheel", wheel));
  const away = { lat: LONDON.lat, lng: LONDON.lng + 0.01 };
  const [former] = rounded(away);
  ground.element().dispatchEvent(new WheelEvent("wheel", { ...wheel, ctrlKey: true }));
  expect(rounded(LONDON)).toEqual([306, 230]);
  // One level nearer doubles distances from the spot under the pointer. The precision of -1 allows
  // a difference of under 5 pixels, enough for the rounding.
  expect(rounded(away)[0] - 306).toBeCloseTo(2 * (former - 306), -1);

  await userEvent.click(page.getByRole("button", { name: "Zoom out" }));
  // The click takes the focus from the button to the ground, which is what listens for the arrow
  // keys.
  await userEvent.click(ground, { position: { x: 5, y: 5 } });
  const [x] = rounded(LONDON);
  await userEvent.keyboard("{ArrowRight}");
  expect(rounded(LONDON)[0]).toBe(x - 80);
});
