import { afterEach, expect, test, vi } from "vitest";
import { resetRegisterInfo, setupMixpanel, updateRegisterPractice, updateRegisterService } from "./mixpanel";
import { APP_VERSION } from "./utils/server/settings";
import { persist } from "./utils/store/persistent";

afterEach(() => {
  vi.unstubAllGlobals();
});

test("events tell of one organisation at a time, and of the last one that had a name", () => {
  const registered = new Map<string, unknown>();
  vi.stubGlobal("PLATFORM", {
    analytics: {
      register: (properties: object) => {
        for (const [name, value] of Object.entries(properties)) registered.set(name, value);
      },
      unregister: (name: string) => registered.delete(name),
    },
  });
  const organisations = (): object => {
    // Set aside, since setupMixpanel registers these two whatever the organisation.
    const { env: _env, appVersion: _appVersion, ...others } = Object.fromEntries(registered);
    return others;
  };

  setupMixpanel();
  updateRegisterPractice(persist({ id: 1, name: "Hill Surgery" }));
  updateRegisterPractice(undefined);
  // Neither the missing practice nor the empty name may clear "Hill Surgery".
  updateRegisterService(persist({ id: 2, name: "" }));
  expect(organisations()).toEqual({ practice: "Hill Surgery" });

  updateRegisterService(persist({ id: 2, name: "Cardiology" }));
  expect(organisations()).toEqual({ service: "Cardiology" });

  // Only the organisation goes; what setup registered must outlive it.
  resetRegisterInfo();
  expect(Object.fromEntries(registered)).toEqual({ env: "production", appVersion: APP_VERSION });
});
