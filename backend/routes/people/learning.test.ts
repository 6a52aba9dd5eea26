/*
 * Covers two things people keep for themselves: favourite specialists, and reviewed cases sorted
 * into learning categories. Both outlast changes around them, so the tests switch accounts off,
 * retire memberships and then look at what is still shown. Each test starts signed in as the
 * referrer of a fresh demo.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseListEntry, CasePerson } from "../../../src/js/common/records/cases/CaseRecord";
import { formEncode } from "../../../src/js/common/utils/server/formEncode";
import { ORGANISATIONS } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
let browser: Browser;

beforeEach(async () => {
  demo = await startDemo();
  browser = await demo.signedIn("referrer");
});

test("everybody keeps favourites of their own, specialists alone, each where they are asked", async () => {
  const list = async () => (await browser.get("/doctor/favouriteSpecialists?mode=2")).json.specialists;
  expect(await list()).toMatchObject([{ fullname: "Samuel Osei", favouriteCount: 1 }]);
  const { id } = demo.state.people.named("specialist@vornalix.test") ?? {};

  await browser.signIn("locum");
  expect(await list()).toEqual([]);
  const request = async (name: string) => (await browser.post(`/doctor/${name}FavouriteSpecialist/${id}`)).json;
  // The count covers everybody's favourites while isFavourite is the asker's own. The locum
  // therefore sees 1 from the referrer, 2 after adding theirs and 1 again after removing it.
  expect(await request("is")).toEqual({ success: true, isFavourite: false, favouriteCount: 1 });
  expect(await request("add")).toEqual({ success: true, isFavourite: true, favouriteCount: 2 });
  expect(await list()).toHaveLength(1);
  expect(await request("remove")).toEqual({ success: true, isFavourite: false, favouriteCount: 1 });
  expect((await browser.post("/doctor/addFavouriteSpecialist/1")).status).toBe(404);

  const alsoGp = demo.state.people.named("partner@vornalix.test");
  await browser.post(`/doctor/addFavouriteSpecialist/${alsoGp?.id}`);
  // This person works for a practice too, but as a favourite they are shown with the hospital
  // where they are a specialist.
  expect(await list()).toMatchObject([{ fullname: "Joseph Adeyemi", company: "Eastvale Royal Infirmary" }]);
});

test("favourites leave out who is no specialist any more, until they are one again", async () => {
  const specialist = demoPerson(demo.state, "specialist");
  const names = async () => {
    const { specialists } = (await browser.get<{ specialists: CasePerson[] }>("/doctor/favouriteSpecialists")).json;
    return specialists.map(({ fullname }) => fullname);
  };
  const administrator = await demo.signedIn("users", "/vornalixAdmin");
  // The same request switches the account off and, when repeated, on again.
  const toggle = () => administrator.post(`/api/admin/users/${specialist.id}/status`);
  await toggle();
  expect(await names()).toEqual([]);
  // The list hides the specialist but the favourite itself is kept, which is why the name returns
  // after the second toggle without being added again.
  const mark = await browser.post(`/doctor/isFavouriteSpecialist/${specialist.id}`);
  expect(mark.json, "on their earlier reports").toMatchObject({ isFavourite: true });
  await toggle();
  expect(await names()).toEqual(["Samuel Osei"]);
  // An active account isn't enough: without a membership they are no specialist either.
  for (const { organisation } of demo.state.memberships.of(specialist)) {
    demo.state.memberships.retire(specialist, organisation);
  }
  expect(await names()).toEqual([]);
});

type Reviewed = CaseListEntry & { cpdState: string; record: string };

const cpds = async (state: string, keyword = "") =>
  (await browser.get(`/consultation/cpds?offset=0&max=10&state=${state}&keyword=${keyword}`)).json as {
    cases: Reviewed[];
    count: number;
  };

test("a reviewed case goes to its category with the referrer's words, and the report stays as it was", async () => {
  const [unassigned] = (await cpds("UNASSIGNED")).cases;
  // Stops with a clear message if the demo has no fitting case, and assures the compiler that the
  // field written to below exists.
  if (!unassigned?.summary?.fieldValues?.[0]) throw new Error("There is no answered case.");
  // Counted beforehand, so the test doesn't depend on how many cases the demo puts in this
  // category.
  const { count } = await cpds("EMERGENCY");
  unassigned.cpdState = "EMERGENCY";
  unassigned.summary.fieldValues[0].textValue = "Ask for the growth chart first.";
  // Encodes the case as the client does and unpacks it into the fields that post expects. The case
  // is read at each call, so later changes to cpdState are sent as well.
  const save = () => browser.post("/consultation/cpd", Object.fromEntries(new URLSearchParams(formEncode(unassigned))));
  expect((await save()).json.success).toBe(true);

  const { cases, count: newCount } = await cpds("EMERGENCY");
  expect(newCount).toBe(count + 1);
  expect(cases[0]?.record).toBe(unassigned.record);
  expect(cases[0]?.summary?.fieldValues?.[0]?.textValue).toBe("Ask for the growth chart first.");
  // The consultation is fetched on its own to show that the referrer's words are kept apart from
  // the specialist's report.
  const { call } = (await browser.get(`/consultation/call?id=${unassigned.id}`)).json as { call: CaseListEntry };
  expect(JSON.stringify(call)).not.toContain("growth chart first");

  unassigned.cpdState = "ELSEWHERE";
  expect((await save()).status).toBe(400);
  await browser.signIn("specialist");
  // The category is still the invalid one, yet the answer is 403 and not 400: who may save is
  // settled before what is saved.
  expect((await save()).status).toBe(403);
});

test("whoever has left a practice keeps what they noted there for learning, and nothing else of its patients", async () => {
  const [kept] = (await cpds("CASESTUDY")).cases;
  if (!kept) throw new Error("There is no case study.");
  const { id, type, status, cpdState, record, patientName = "" } = kept;
  // While the referrer belongs to the practice, the patient's name finds the case. This is the
  // counterpart to the last line, where the same search must find nothing.
  expect((await cpds("CASESTUDY", patientName)).count).toBe(1);
  demo.state.memberships.retire(demoPerson(demo.state, "referrer"), ORGANISATIONS.abbeyLane);
  // The comparison is exact, so any further field of the case, such as the patient's name, would
  // fail it.
  expect(await cpds("CASESTUDY")).toEqual({ cases: [{ id, type, status, cpdState, record }], count: 1 });
  // A hit would confirm the name even though the entry no longer shows it.
  expect((await cpds("CASESTUDY", patientName)).count).toBe(0);
});
