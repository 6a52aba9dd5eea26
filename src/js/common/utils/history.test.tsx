/*
 * Takes one router through the window's hash and history and counts the route calls: one on
 * creation, one for each later arrival, none for navigateTo. The steps build on one another: back
 * and forward need the entries that navigateTo left.
 */
import { expect, test, vi } from "vitest";
import type { Dispatch } from "./buildActions";
import { followLink, HistoryRouter, navigateTo } from "./history";
import { path } from "./path";
import { mapOf } from "./persistent";

const nextAddress = (): Promise<unknown> =>
  new Promise((resolve) => window.addEventListener("hashchange", resolve, { once: true }));

test("runs a route for each address that the user arrives at, and none for those that the page records", async () => {
  const arrivals = vi.fn();
  window.location.hash = "#/patients?from=mail";
  // Awaited before the router exists, or the late hashchange could count as a second arrival.
  await nextAddress();

  const arrive =
    (route: string) =>
    (_dispatch: Dispatch, _state: unknown, match: string[]): void =>
      arrivals(route, ...match.slice(1));
  // "/patients" fits the last pattern, too, so a single call shows that only the first match runs.
  new HistoryRouter(
    { "^/patients$": arrive("patients"), "^/reports/(.*)$": arrive("report"), "^/(.*)$": arrive("other") },
    { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) },
  );
  expect(arrivals.mock.calls, "the address that the page was opened with").toEqual([["patients"]]);

  await navigateTo("/live");
  await navigateTo(path`/reports/${"a/b c"}`);
  expect(arrivals).toHaveBeenCalledTimes(1);

  const steps = [
    [() => window.history.back(), ["other", "live"]],
    [() => window.history.forward(), ["report", "a/b c"]],
    [() => window.location.assign("#/patients"), ["patients"]],
  ] as const;
  for (const [step, arrival] of steps) {
    // Listens before the step is taken, so that the event cannot be missed.
    const arrived = nextAddress();
    step();
    await arrived;
    expect(arrivals).toHaveBeenLastCalledWith(...arrival);
  }
  expect(arrivals).toHaveBeenCalledTimes(4);

  // The hash does not change here, so there is no event to await: the route has run once
  // followLink returns.
  followLink("/patients");
  expect(arrivals, "a link to where the address is already").toHaveBeenCalledTimes(5);
  const arrived = nextAddress();
  followLink("/live");
  await arrived;
  expect(arrivals).toHaveBeenLastCalledWith("other", "live");
  expect(arrivals).toHaveBeenCalledTimes(6);
});
