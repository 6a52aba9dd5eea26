import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { MapView, Pin } from "../../../platform/maps";
import { Locations } from "./Locations";

vi.mock("../../utils/settings", async (original) => ({ ...(await original<object>()), MAPS_KEY: "key" }));

const HOSPITAL = { lat: "50", lng: "1", address: "1 Hospital Road" };
const SURGERY = { lat: 52, lng: 2, address: "<b>2</b> Hill Road" };

const map = { centre: vi.fn(), fit: vi.fn(), pin: vi.fn<MapView["pin"]>(), drawRoute: vi.fn() } satisfies MapView;
const draw = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  draw.mockResolvedValue(map);
  globalThis.PLATFORM = { maps: { draw } };
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
  });
});

async function pinned(): Promise<[pins: Pin[], onInfoToggled: () => void]> {
  await expect.poll(() => map.pin.mock.calls).toHaveLength(1);
  return map.pin.mock.calls[0] as [Pin[], () => void];
}

test("everybody with a place is on the map, the distance told from the hospital, and all stay in view", async () => {
  await render(<Locations locations={{ Specialist: HOSPITAL, GP: SURGERY, Patient: { address: "Unknown" } }} />);
  const [pins, toggleInfo] = await pinned();
  expect(pins.map(({ position, info }) => [position, info.textContent])).toEqual([
    [{ lat: 50, lng: 1 }, "Hospital1 Hospital Road"],
    [{ lat: 52, lng: 2 }, "GP<b>2</b> Hill RoadDistance 144.86 miles"],
  ]);
  expect(map.fit.mock.calls).toEqual([[{ north: 52.3, south: 49.7, east: 2.15, west: 0.85 }]]);
  toggleInfo();
  expect(map.fit).toHaveBeenCalledTimes(2);
});

test("one place is in the middle; without any it is London", async () => {
  const { unmount } = await render(<Locations locations={{ GP: SURGERY }} />);
  await pinned();
  expect(map.centre).toHaveBeenLastCalledWith({ lat: 52, lng: 2 }, 13);
  await unmount();
  map.pin.mockClear();
  await render(<Locations locations={{}} />);
  expect(await pinned()).toEqual([[], expect.any(Function)]);
  expect(map.centre).toHaveBeenLastCalledWith({ lat: 51.5073509, lng: -0.1277583 }, 13);
  expect(map.fit).not.toHaveBeenCalled();
});

test("when the service can't be reached, the addresses can still be read", async () => {
  vi.spyOn(console, "error").mockReturnValueOnce();
  draw.mockRejectedValue(new Error("offline"));
  await render(<Locations locations={{ Specialist: HOSPITAL }} />);
  await expect.element(page.getByText("The map can't be shown at the moment.")).toBeVisible();
  await expect.element(page.getByText("1 Hospital Road")).toBeVisible();
  await expect.element(page.getByRole("status")).not.toBeInTheDocument();
});
