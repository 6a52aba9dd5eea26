/*
 * Asks for care records as different people and compares status and content. The patients are
 * chosen by number, as the register's entries lead to different outcomes.
 */
import { expect, test } from "vitest";
import { ORGANISATIONS } from "../../demo/organisations";
import { NHS_NUMBERS } from "../../demo/register";
import { startDemo } from "../../testing";

async function askAs(who: string, nhsNumber: string, fields: Record<string, string> = {}) {
  // A new demo for each question, so two calls within one test share nothing.
  const { state, openBrowser } = await startDemo();
  const browser = openBrowser();
  await browser.signIn(who);
  // The route wants the practice's own record id, not the number, so it is looked up in the state
  // first.
  const patientRecordId = String(state.patients.withNumber(ORGANISATIONS.abbeyLane, nhsNumber)?.id);
  return browser.post("/api/gpc/carerecord", { patientRecordId, ...fields });
}

// The two answers with success false still have status 200; only the last number leads to a server
// error.
test.each<[nhsNumber: string, status: number, answer: object]>([
  [NHS_NUMBERS.usual, 200, { success: true, html: "" }],
  ["9434765870", 200, { success: false, code: "gpc-unavailable" }],
  ["9000000009", 200, { success: false, code: "service-unauthorised" }],
  ["9000000017", 500, {}],
])("whether the record of %s can be seen", async (nhsNumber, status, answer) => {
  expect(await askAs("referrer", nhsNumber)).toMatchObject({ status, json: answer });
});

test("a section holds what falls into the range", async () => {
  const medications = { code: "MED", display: "Medication" };
  const all = await askAs("referrer", NHS_NUMBERS.usual, medications);
  expect(all.json.html).toContain("Ibuprofen");
  // The day 365 days ago, cut to the form 2025-01-31. Ibuprofen is there without a start and gone
  // with it, while Amlodipine stays.
  const start = new Date(Date.now() - 365 * 86_400_000).toISOString().slice(0, 10);
  const recent = await askAs("referrer", NHS_NUMBERS.usual, { ...medications, start });
  expect(recent.json.html).toContain("Amlodipine");
  expect(recent.json.html).not.toContain("Ibuprofen");
});

test("only the practice and the services that were asked about the patient see a record", async () => {
  expect((await askAs("specialist", NHS_NUMBERS.usual)).status).toBe(200);
  expect((await askAs("specialist", "9000000009")).status, "a booked call that is still to come").toBe(200);
  expect((await askAs("salaried", NHS_NUMBERS.usual)).status).toBe(403);
});
