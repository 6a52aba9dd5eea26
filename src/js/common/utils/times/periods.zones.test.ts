import { afterEach, expect, test, vi } from "vitest";
import { periods } from "./periods";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test.each(["America/Los_Angeles", "Pacific/Auckland"])("on a computer set to %s a list has today's cases", (zone) => {
  vi.stubEnv("TZ", zone);
  vi.useFakeTimers({ now: new Date("2026-12-25T05:00:00Z") });
  const ends = periods.filter(({ label }) => /^(Today|Last)/.test(label)).map(({ end }) => end);
  expect(new Set(ends)).toEqual(new Set(["25/12/2026"]));
  vi.setSystemTime(new Date("2026-12-25T14:00:00Z"));
  expect(periods[0]?.start).toBe("25/12/2026");
});
