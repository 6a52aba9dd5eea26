/*
 * Makes sure that "today" is the British day on computers set to zones far west and far east of
 * it. Each test sets TZ and a fake clock, then reads periods, or the lists and requests that
 * depend on them, and expects 25 December wherever the machine's own calendar says the 24th or the
 * 26th. Clock and zone are put back after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { groupFiles } from "../../../doctor/components/files/ImageLibrary/groupFiles";
import { lastThreeYears } from "../../../doctor/newVersion/component/PatientClinicalRecord/Record_List";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import { INITIAL_IMAGES_STATE, uploadDays } from "../../reducers/images";
import { persist } from "../store/persistent";
import { SHOWN_DATE } from "./dates";
import { periods } from "./periods";

const { ADDRESS, startManager } = await import("../../../service/actions/fixture");
const { ServiceActions } = await import("../../../service/actions/ServiceActions");

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

const ZONES = ["America/Los_Angeles", "Pacific/Auckland"];

// At 05:00 UTC it is still 21:00 on the 24th in Los Angeles; at 14:00 UTC it is already 03:00 on
// the 26th in Auckland. So each zone has one moment at which its own date would be wrong.
test.each(ZONES)("on a computer set to %s a list has today's cases", (zone) => {
  vi.stubEnv("TZ", zone);
  vi.useFakeTimers({ now: new Date("2026-12-25T05:00:00Z") });
  const ends = periods.filter(({ label }) => /^(Today|Last)/.test(label)).map(({ end }) => end);
  expect(new Set(ends)).toEqual(new Set(["25/12/2026"]));
  vi.setSystemTime(new Date("2026-12-25T14:00:00Z"));
  expect(periods[0]?.start).toBe("25/12/2026");
});

// At both moments British clocks show 02:30, a time that the machine's zone skips that night.
test.each([
  ["Europe/Berlin", "2027-03-28T01:30:00Z", "28/03/2027"],
  ["Pacific/Auckland", "2027-09-26T01:30:00Z", "26/09/2027"],
])("in the hour that %s leaves out in spring, today is still a day", (zone, now, today) => {
  vi.stubEnv("TZ", zone);
  vi.useFakeTimers({ now: new Date(now) });
  expect(periods[0]?.end).toBe(today);
});

test.each(ZONES)("there, it also has today's files, requests for deletion and entries of a record", async (zone) => {
  vi.stubEnv("TZ", zone);
  const { dispatch, requests } = startManager({ [`post ${ADDRESS}/delete/request`]: {} });
  const files = persist<PatientFileRecord[]>([
    { id: 1, name: "", date: "25-12-2026 04:30" },
    { id: 2, name: "", date: "24-12-2026 23:30" },
  ]);
  // Only Date is faked: real timers go on running while the dispatch is awaited.
  vi.useFakeTimers({ toFake: ["Date"] });
  for (const hour of ["05", "14"]) {
    vi.setSystemTime(new Date(`2026-12-25T${hour}:00:00Z`));
    expect(uploadDays(INITIAL_IMAGES_STATE)).toEqual({ start: "25/11/2026", end: "25/12/2026" });
    expect(groupFiles(files, "date").flatMap((group) => group.headingLabel)).toEqual(["Today", "Yesterday"]);
    expect(lastThreeYears().end?.format(SHOWN_DATE)).toBe("25/12/2026");
    await dispatch(ServiceActions.Actions.FetchServiceDeleteRequest(0));
    expect(requests.at(-1)?.[1]).toMatchObject({ from: "01/06/2026", to: "25/12/2026" });
  }
});
