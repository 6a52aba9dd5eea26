/*
 * Checks which name is chosen for several roles and current ids, each time with the lists of
 * organisations and again without them.
 */
import { expect, test } from "vitest";
import { persist } from "../../../utils/store/persistent";
import { workplaceOf } from "./workplaceOf";

const WORKPLACES = {
  company: "Northmoor",
  practices: [{ id: 3, name: "Abbey Lane Surgery" }],
  managingServices: [{ id: 5, name: "Dermatology", hospitalName: "Northmoor General Hospital" }],
};

// A known service does not help once a practice id is given: id 4 is in no practice, so the
// company is expected although service 5 exists.
test.each([
  ["a GP at a practice", { isDoctor: true }, 3, 5, "Abbey Lane Surgery"],
  ["an assistant at a practice", { isDoctorAssistant: true }, 3, null, "Abbey Lane Surgery"],
  ["a specialist", { isSpecialist: true }, 3, 5, "Northmoor"],
  ["whoever answers for a service", {}, null, 5, "Northmoor General Hospital"],
  ["a GP of an unknown practice", { isDoctor: true }, 4, 5, "Northmoor"],
  ["whoever is nowhere in particular", { isDoctor: true }, undefined, undefined, "Northmoor"],
])("the workplace of %s", (_who, roles, practiceId, serviceId, workplace) => {
  expect(workplaceOf(persist({ ...WORKPLACES, ...roles }), practiceId, serviceId)).toBe(workplace);
  // Without lists no id can be found, which leaves the company in each case.
  expect(workplaceOf(persist({ ...roles, company: "Northmoor" }), practiceId, serviceId)).toBe("Northmoor");
});
