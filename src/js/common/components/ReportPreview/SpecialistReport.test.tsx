import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { Dispatch } from "../../utils/store/buildActions";
import { generateReportPages, ReportPreview } from ".";

const LINK = { enabled: true, serviceId: 1, serviceLabel: "Clinic", specialityCode: "S", clinicTypeCode: "C" };
const CASE: CaseRecord = { id: 5, type: "TEXT", status: "ASSIGNED", ersServiceLink: LINK };
const ADVICE = { outcome: { id: 1, name: "Advice given" } };
const REFERRAL = { outcome: { id: 8, name: "Referral through e-RS", isErs: true } };
const released = { ersStatus: "Submitted", clarified: true, summary: REFERRAL };
const addendum = { user: { id: 7 }, addendumDate: "02/12/2026", ...REFERRAL };

test.each<[what: string, call: Partial<CaseRecord>, isSent: boolean]>([
  ["is about to go to the e-RS outbox", { draftSummary: REFERRAL }, false],
  ["waits there", { draftSummary: REFERRAL, ersStatus: "Queued" }, false],
  ["was refused there", { draftSummary: REFERRAL, ersStatus: "Failed" }, false],
  ["was released", { summary: REFERRAL, ersStatus: "Submitted" }, true],
  ["is added to a released one", { ...released, request: { question: [{ answer: [addendum] }] } }, true],
  ["goes to its referrer at once", { draftSummary: ADVICE }, true],
])("who has a copy of a report that %s", async (_what, more, isSent) => {
  const call = { ...CASE, ...more };
  const dispatch = (() => {}) as unknown as Dispatch;
  await render(<ReportPreview call={call} pages={generateReportPages(call, true)} includeDraft dispatch={dispatch} />);
  await expect.element(page.getByText("Outcome:").first()).toBeVisible();
  expect(page.getByText("A copy of this report has been sent to:").elements().length > 0).toBe(isSent);
});
