import { vi } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { UserRecord } from "../../common/records/UserRecord";
import * as reducers from "../reducers/reducers";
import type { SpecialistState } from "../store";

export const CARDIOLOGY = 31;

const SPECIALIST: UserRecord = {
  user: {
    id: 9,
    username: "specialist@nhs.test",
    isSpecialist: true,
    hospitalDepartments: [{ id: CARDIOLOGY, name: "Cardiology" }],
    managingServices: [{ id: CARDIOLOGY, name: "Cardiology", isSpecialist: true }],
  },
  currentManagingServiceId: CARDIOLOGY,
};

/** The specialist's page at this address, before a server whose answers are given by "method address". */
export function startSpecialist(answers: Record<string, unknown>, hash = "") {
  const page = stubPage("/specialist", hash);
  vi.stubGlobal("localStorage", { getItem: vi.fn(), setItem: vi.fn(), removeItem: vi.fn() });
  const { requests } = startWith(answers);
  const store = createImmutableStore<SpecialistState>(reducers);
  store.dispatch({ type: "Bootstrap", args: "specialist" });
  store.dispatch({ type: "UserFetched", args: SPECIALIST });
  return { ...store, ...page, requests };
}
