/*
 * Sets up the service manager's page for tests, with one manager, one service and a fake server.
 * The constants belong together: MANAGER and CARDIOLOGY carry the ids that stand in ADDRESS.
 * startManager stubs the page and the server first, then builds a store from the real reducers and
 * dispatches Bootstrap and UserFetched to it. Tests dispatch to the returned store and read the
 * outcome from its getters and the list of requests.
 */
import { vi } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { UserRecord } from "../../common/records/people/UserRecord";
import type { RosterEntry } from "../../common/records/services/RosterEntry";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { registerAbilities } from "../../common/utils/pages/abilities";
import { ukTime } from "../../common/utils/times/ukTime";
import * as reducers from "../reducers/reducers";
import type { ServicePageState } from "../store";

/**
 * Hospital 4 and department 31, as in MANAGER and CARDIOLOGY; changing one means changing all
 * three.
 */
export const ADDRESS = "/api/admin/hospitals/4/departments/31";

export const MANAGER: UserRecord = {
  user: { id: 9, username: "manager@nhs.test", fullname: "Nadia Rahman" },
  currentManagingHospitalId: 4,
  currentManagingServiceId: 31,
};

export const CARDIOLOGY: ServiceRecord = {
  id: 31,
  hospitalId: 4,
  name: "Cardiology",
  hospitalName: "Northmoor",
  workingDays: [],
};

/** Somebody on the service's roster, off duty. */
export const entryOf = (id: number, fullname: string, fields: Partial<RosterEntry> = {}): RosterEntry => ({
  specialist: { id, fullname, surname: fullname.split(" ").at(-1), username: `${id}@nhs.test` },
  rosters: {},
  firstOnCalls: [],
  followed: false,
  canManage: true,
  holidays: [],
  ...fields,
});

/** Nobody is on it today. It is asked for after many a change. */
export function noRoster(): Record<string, unknown> {
  // Today in UK time, not in that of the machine that runs the tests.
  const today = ukTime().format("DD-MM-YYYY");
  const address = `get ${ADDRESS}/rosters/${today}/${today}`;
  // Answers both forms of the address: from today to today, and with today once more as the day of
  // the call order.
  return { [address]: [], [`${address}/${today}`]: [] };
}

/** The service manager's page at this address, before a server whose answers are given by "method address". */
export function startManager(answers: Record<string, unknown>, hash = "", user: UserRecord = MANAGER) {
  const page = stubPage("/services", hash);
  vi.stubGlobal("localStorage", { getItem: vi.fn(), setItem: vi.fn(), removeItem: vi.fn() });
  // The test's own answers come last, so they can replace the empty roster.
  const { requests } = startWith({ ...noRoster(), ...answers });
  const store = createImmutableStore<ServicePageState>(reducers);
  registerAbilities(["namedViews"]);
  store.dispatch({ type: "Bootstrap", args: "service" });
  store.dispatch({ type: "UserFetched", args: user });
  // Empty text when there is no message, so that tests can match against it without a check. Like
  // the getters below it reads the state anew at each call.
  const alert = () => String(store.getState().get("ui").get("showErrorMessage") ?? "");
  const shown = () => store.getState().get("ui").get("view");
  const service = () => store.getState().get("service").get("selected");
  return { ...store, ...page, requests, alert, shown, service };
}
