/*
 * Checks which case type is chosen first for a service, given the kinds of contact it supports.
 */
import { expect, test } from "vitest";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { persist } from "../../common/utils/store/persistent";
import { defaultCaseType } from "./defaultCaseType";

// Rows with several offers fix the precedence: call back and mail each win over video. The empty
// row covers a service that offers nothing.
test.each<[offers: Partial<ServiceRecord>, caseType: string]>([
  [{ supportsRealtimeCalls: true, supportsCallBack: true, supportsMail: true }, "CALLALL"],
  [{ supportsCall: true, supportsMail: true }, "CALL"],
  [{ supportsCallBack: true, supportsVideo: true }, "CALLBACK"],
  [{ supportsMail: true, supportsVideo: true }, "TEXT"],
  [{ supportsVideo: true }, "VIDEO"],
  [{}, "CALLALL"],
])("a service with %j is looked at by its %s cases first", (offers, caseType) => {
  expect(defaultCaseType(persist(offers as ServiceRecord))).toBe(caseType);
});
