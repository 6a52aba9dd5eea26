/*
 * Checks transport from both ends: which options the current user's record offers, grouped by
 * commissioning group, and which requests to arrange one are accepted. The second test counts on
 * the journal, where refused requests must leave no trace and accepted ones an entry each.
 */
import { expect, test } from "vitest";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { startDemoAt } from "../../testing";

test.each([
  ["referrer", "/doctor?id=1", { "Northmoor ICB": [1, 2, 3, 4] }],
  ["partner", "/doctor?id=2", { "Northmoor ICB": [1, 2, 3, 4], "Eastvale ICB": [6, 7] }],
  ["questionnaires", "/practices?id=1", {}],
])("%s is offered the transport of their practices' commissioning groups", async (who, page, offered) => {
  const { browser } = await startDemoAt(page, who);
  const { user } = (await browser.get<UserRecord>("/user/current")).json;
  // Pairs of group name and option ids become one object, so the order of the groups doesn't
  // matter. A person without transport options compares as an empty object.
  const groups = user?.transportOptions?.map(({ ccgName, options }) => [ccgName, options.map(({ id }) => id)]);
  expect(Object.fromEntries(groups ?? [])).toEqual(offered);
});

test("transport is noted for a patient and a case that belong together, and only what is on offer", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const { state } = demo;
  const referrer = demoPerson(state, "referrer");
  const own = state.cases.list().find(({ requester }) => requester === referrer);
  const patient = String(own?.patient.nhsNumber);
  // The usual fields form a request that succeeds. Each call below replaces just what it is about,
  // so the status can be put down to that change.
  const arrange = async (fields: Record<string, string>) => {
    const usual = { practiceId: "1", nhsNumber: patient, transportOptionId: "2", caseId: String(own?.id) };
    return (await browser.post("/consultation/arrangeTransport", { ...usual, ...fields })).status;
  };
  expect(await arrange({ nhsNumber: NHS_NUMBERS.sensitive }), "somebody else's case").toBe(400);
  expect(await arrange({ transportOptionId: "5" }), "paused").toBe(404);
  expect(await arrange({ transportOptionId: "6" }), "another group's").toBe(404);
  expect(await arrange({ practiceId: "2" })).toBe(403);
  // The case is left out here, so that the 404 comes from the unknown patient and not from a case
  // that doesn't fit.
  expect(await arrange({ nhsNumber: "9000000300", caseId: "" }), "nobody").toBe(404);
  const noted = () => state.journal.by(referrer).filter(({ event }) => event === "arrange_transport");
  // Checked before the first success, as later entries would hide one left by a refused request.
  expect(noted()).toEqual([]);

  expect(await arrange({})).toBe(200);
  // A case is optional: without one the entry has no consultation but still names the patient.
  expect(await arrange({ nhsNumber: NHS_NUMBERS.usual, caseId: "" })).toBe(200);
  expect(noted()).toMatchObject([
    { consultation: { id: own?.id }, transport: { nhsNumber: patient, option: { name: "Urgent ambulance" } } },
    { consultation: undefined, transport: { nhsNumber: NHS_NUMBERS.usual } },
  ]);
});
