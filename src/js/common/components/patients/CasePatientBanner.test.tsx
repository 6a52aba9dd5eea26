/*
 * Checks through the banner's whole text when an open case is marked as urgent. The cases carry no
 * patient, so only the service row is drawn.
 */
import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { CasePatientBanner } from "./CasePatientBanner";

// Either urgent flag is enough without a summary; with one, the case must also be clarified and
// not be an addendum.
test.each<[fields: Partial<CaseRecord>, isUrgent: boolean]>([
  [{}, false],
  [{ pathwayUrgent: true }, true],
  [{ triageHubUrgent: true }, true],
  [{ pathwayUrgent: true, summary: {} }, false],
  [{ pathwayUrgent: true, summary: {}, clarified: true }, true],
  [{ pathwayUrgent: true, summary: {}, clarified: true, isAddendum: true }, false],
])("the open case %j is marked as urgent: %s", async (fields, isUrgent) => {
  const call = { department: "Cardiology", pathway: "Chest pain", ...fields };
  const { container } = await render(<CasePatientBanner call={call} dispatch={vi.fn()} />);
  expect(container.textContent).toBe(`Service: CardiologyPathway: Chest pain${isUrgent ? " urgent" : ""}`);
});
