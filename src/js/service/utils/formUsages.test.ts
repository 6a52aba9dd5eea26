/*
 * Checks which users of a form getServiceFormUsages reports, and how hubName labels a triage hub.
 * Each case lays a few fields over the CARDIOLOGY fixture and persists the result before the call.
 */
import { expect, test } from "vitest";
import type { ReferralForm } from "../../common/records/forms/ReferralForm";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { persist, plain } from "../../common/utils/store/persistent";
import { CARDIOLOGY } from "../actions/fixture";
import { getServiceFormUsages, hubName } from "./formUsages";

const FORM: ReferralForm = { id: 7, name: "Lesion", fields: [] };
const NORTH = { id: 2, name: "North", prescreenForm: FORM };
const MOLES = { id: 1, name: "Moles", triageHubs: [NORTH] };
/**
 * Its form is among questionnaires only, which count for the service itself but not for a pathway,
 * so the last case expects nobody.
 */
const ASKING = { id: 4, name: "Hair", questionnaireForms: [FORM] };
const RASHES = { id: 3, name: "Rashes", chatForm: FORM };

test.each<[where: string, fields: Partial<ServiceRecord>, users: object]>([
  ["the service's questionnaires", { questionnaireForms: [FORM] }, { usedByService: true, used: true }],
  ["a pathway", { pathways: [{ ...MOLES, triageHubs: [] }, RASHES] }, { usedByPathways: [RASHES], used: true }],
  ["a triage hub", { pathways: [MOLES] }, { usedByTriageHubs: [NORTH], used: true }],
  ["a pathway's questionnaires alone", { pathways: [ASKING] }, {}],
])("a form that is among %s", (_where, fields, users) => {
  const usages = getServiceFormUsages(persist<ServiceRecord>({ ...CARDIOLOGY, ...fields }), persist(FORM));
  // Each case names only what differs from this, so a user reported by mistake fails it too.
  const nobody = { usedByService: false, usedByPathways: [], usedByTriageHubs: [], used: false };
  expect(plain(usages)).toEqual({ ...nobody, ...users });
});

test("a triage hub is named with its pathway, as long as that is there", () => {
  const service = persist<ServiceRecord>({ ...CARDIOLOGY, pathways: [RASHES, MOLES] });
  expect(hubName(service, persist(NORTH))).toBe("Moles / North");
  // No pathway has a hub 9, so the name stands without prefix or slash.
  expect(hubName(service, persist({ id: 9, name: "South" }))).toBe("South");
});
