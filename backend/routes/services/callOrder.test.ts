/*
 * Starts a demo at a fixed moment and checks whom a call rings, in which order and after which
 * wait, and who may change that. The helpers write through the HTTP routes and read back either
 * from the service's record or straight from demo.state. Rings and invitations advance with the
 * clock, so a test moves the fake date on and then reads again, or runs the follow function
 * itself. The demo is started anew for each test, so orders and calls don't carry over.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { CallStrategy, ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { followInvitations } from "../../state/calls/invitations";
import { rungFor } from "../../state/calls/rungSpecialists";
import type { Case } from "../../state/cases/Case";
import { firstOnCallsOf } from "../../state/services/firstOnCall";
import { followOnCall, goOnCall, specialistsOnCall } from "../../state/services/onCall";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

const CARDIOLOGY = "/api/admin/hospitals/1/departments/2";
const [CONSULTANT, REGISTRAR] = [1, 2];
/** Under "Chest pain": one for consultants, one for registrars. */
const [CLINIC, NIGHT_LINE] = ["211", "212"];
/** A Wednesday. */
const NOW = "2027-03-10T10:30";

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  // Only Date is faked: the real timers keep running, so the awaited requests still finish. The
  // clock is set before the demo starts, so that whatever is dated on starting counts from NOW.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(NOW) });
  demo = await startDemo();
  manager = await demo.signedIn("directorate", "/services?id=2");
  for (const who of ["rhythm", "nights"]) goOnCall(demoPerson(demo.state, who));
});
afterEach(async () => {
  vi.useRealTimers();
  await demo.app.close();
});

const idOf = (who: string) => demoPerson(demo.state, who).id;

/** The first names of those whom a call rings. */
const rungAt = (hub = "") =>
  specialistsOnCall(demo.state, demo.state.services.choose("2", hub && "21", hub)).map(
    ({ profile }) => profile.firstName,
  );

const record = async () => (await manager.get(CARDIOLOGY)).json.department as ServiceRecord;

/**
 * An empty who leaves nobody first, and an empty day makes the choice count from today.
 */
const callFirst = async (who: string, day = "", role = CONSULTANT) =>
  (await manager.post(`${CARDIOLOGY}/roles/${role}/firstOnCall`, { userId: who && String(idOf(who)), day })).status;

/**
 * With null this saves the standing order. With a day such as "12/03/2027" it saves an order that
 * calls before that day don't follow.
 */
const order = (selectedDate: string | null, ...people: string[]) =>
  manager.postJson(`${CARDIOLOGY}/rosters/ordering`, { specialistIds: people.map(idOf), selectedDate });

/**
 * The record that comes back carries the id and the pin, which the demo steps "take" and "dial"
 * need.
 */
async function call(hub: string, type = "CALL"): Promise<CaseRecord> {
  const referrer = await demo.signedIn("locum", "/doctor?id=1");
  const about = { type, specialityId: "2", pathwayId: "21", triageHubId: hub, practiceId: "1" };
  const created = await referrer.post("/consultation/create", { ...about, nhsNumber: NHS_NUMBERS.usual });
  return created.json.call as CaseRecord;
}

/**
 * Each step comes from a fresh browser without a session, so it doesn't disturb whoever is signed
 * in.
 */
const happens = (step: string, fields: Record<string, string>) =>
  demo.openBrowser().post("/demo/call", { step, ...fields });

test("calls follow the day's order, with those who are first on call before it", async () => {
  expect([rungAt(), rungAt(CLINIC), rungAt(NIGHT_LINE)]).toEqual([
    ["Ines", "Ravi", "Naomi", "Hugo"],
    ["Ines", "Ravi", "Naomi"],
    ["Hugo"],
  ]);
  await order(null, "nights", "rhythm", "valves");
  await order("12/03/2027", "valves", "smartcard", "rhythm");
  // The order for the 12th has no effect yet on the 10th. Ines isn't named in the standing order
  // and still rings first, until Naomi is put first below; then she falls behind Ravi.
  expect(rungAt()).toEqual(["Ines", "Hugo", "Naomi", "Ravi"]);
  expect((await record()).specialists?.slice(0, 3).map(({ id }) => id)).toEqual(
    ["nights", "rhythm", "valves"].map(idOf),
  );

  expect([await callFirst("rhythm"), await callFirst("valves", "11/03/2027")]).toEqual([200, 200]);
  expect(rungAt(CLINIC)).toEqual(["Naomi", "Ravi", "Ines"]);
  const firsts = async () => (await record()).roles?.map((role) => role.firstOnCallUserId);
  // Ravi's turn starts on the 11th, so today's record names Naomi alone. The second entry is the
  // registrars' role, which has nobody.
  expect(await firsts()).toEqual([idOf("rhythm"), null]);

  const heard: string[] = [];
  for (const who of ["rhythm", "valves"]) {
    demo.state.topics.subscribe(userTopic(idOf(who)), () => heard.push(who));
  }
  // Midnight alone tells nobody: followOnCall has to run after the clock has moved. It then
  // notifies both the one who takes over and the one who is relieved, once each.
  vi.setSystemTime(new Date("2027-03-11T00:00"));
  followOnCall(demo.state);
  expect([await firsts(), heard]).toEqual([
    [idOf("valves"), null],
    ["valves", "rhythm"],
  ]);
  vi.setSystemTime(new Date("2027-03-12T09:30"));
  // The order saved for the 12th applies now, with Ravi before Ines. Naomi and Hugo went on call
  // on the 10th and are no longer rung.
  expect(rungAt()).toEqual(["Ravi", "Ines"]);
  await callFirst("");
  expect(await firsts()).toEqual([null, null]);

  const [service, ravi] = [demo.state.services.withId(2), demoPerson(demo.state, "valves")];
  // A choice holds from its day until the next one. Ravi was put first from the 11th and nobody
  // from the 12th, so of the five days asked for just the 11th is his.
  expect(service && firstOnCallsOf(demo.state, service, ravi, "2027-03-09", "2027-03-13")).toEqual([
    { date: "2027-03-11", role: CONSULTANT },
  ]);
});

test("nobody is first on call while their account is disabled, nor made so", async () => {
  const administrator = await demo.signedIn("users", "/vornalixAdmin");
  const toggle = () => administrator.post(`/api/admin/users/${idOf("rhythm")}/status`);
  const first = async () => (await record()).roles?.[0]?.firstOnCallUserId;
  await callFirst("rhythm");
  await toggle();
  // The array is evaluated from left to right, so the record is read before the attempt to choose
  // her again. The choice itself outlives the disabled account: after the second toggle she is
  // first without being chosen anew.
  expect([await first(), await callFirst("rhythm")]).toEqual([null, 400]);
  await toggle();
  expect([await first(), await callFirst("rhythm")]).toEqual([idOf("rhythm"), 200]);
});

test("a call rings one after another, and only those whose turn has come can answer", async () => {
  const { id, pin = "" } = await call(CLINIC);
  await happens("dial", { pin });
  // Reads the call as the referrer sees it. The records pile up in the order of ringing, so the
  // list shows everybody reached so far and not just the latest.
  const rung = async () => {
    const { json } = await (await demo.signedIn("locum", "/doctor?id=1")).post("/consultation/current");
    return (json.call as CaseRecord).callRecords?.map(({ user }) => user?.name);
  };
  expect(await rung()).toEqual(["Ines Moreau"]);
  vi.setSystemTime(Date.now() + 20_000);
  expect(await rung()).toEqual(["Ines Moreau", "Ravi Menon"]);
  await happens("take", { id: String(id) });
  vi.setSystemTime(Date.now() + 60_000);
  // A minute would be enough for three more waits of 20 seconds, so an unchanged list proves that
  // answering stops the ringing.
  expect(await rung()).toEqual(["Ines Moreau", "Ravi Menon"]);

  // She is talking now: the next call begins with the next one.
  const next = await call(CLINIC);
  await happens("dial", { pin: next.pin ?? "" });
  await happens("take", { id: String(next.id) });
  // Ines is busy, so Ravi is rung at once without a wait of 20 seconds, and the call becomes his.
  expect(demo.state.cases.withId(Number(next.id))?.specialist?.username).toBe("valves@vornalix.test");
});

/** Two have time on their rota today, two have gone on call beside it. */
test.each<[strategy: CallStrategy, rung: number[], first: string[]]>([
  ["Sequential", [1, 2, 3, 4], ["Ines", "Ravi", "Naomi", "Hugo"]],
  ["Parallel", [4, 4, 4, 4], ["Ines", "Ravi", "Naomi", "Hugo"]],
  ["Random", [1, 2, 3, 4], []],
  ["FirstOnCall", [1, 2, 4, 4], ["Ines", "Ravi"]],
  ["FirstOnCallRandom", [1, 2, 3, 4], ["Ines", "Ravi"]],
  ["FirstOnCallSequential", [1, 2, 3, 4], ["Ines", "Ravi", "Naomi", "Hugo"]],
])("calls by the strategy %s reach %j people after each wait", async (callStrategy, expected, first) => {
  const { rota, services, cases } = demo.state;
  // Hugo has gone on call but must not have rota time as well, or the strategies that put the rota
  // first would count three people there instead of two.
  rota.remove(rota.of(demoPerson(demo.state, "nights"), NOW.slice(0, 10)));
  const cardiology = services.withId(2);
  if (cardiology) services.save({ ...cardiology, callStrategy });
  const { id, pin = "" } = await call("");
  const consultation = cases.withId(Number(id)) as Case;
  // Random orders are drawn 40 times. With two people left to shuffle and equal chances, all 40
  // would agree about once in 2^39 runs, so the check below practically can't fail by luck.
  const orders = Array.from({ length: 40 }, () =>
    rungFor(demo.state, consultation).specialists.map(({ profile }) => profile.firstName),
  );
  // An empty first compares empty slices, so "Random" makes no claim about who leads.
  expect(orders.map((order) => order.slice(0, first.length))).toEqual(orders.map(() => first));
  expect(new Set(orders.map(String)).size > 1).toBe(callStrategy.endsWith("Random"));

  await happens("dial", { pin });
  // Each wait is counted from NOW and not from the previous step: 0, 20, 40 and 60 seconds. For
  // "FirstOnCall" that gives 1, 2, 4, 4: the two on the rota one by one, then the other two
  // together.
  const rung = expected.map((_, wait) => {
    vi.setSystemTime(new Date(NOW).getTime() + wait * 20_000);
    return consultation.calls.ring?.rung.length;
  });
  expect(rung).toEqual(expected);
});

test("to a video call they are invited one after another", async () => {
  const invited: string[] = [];
  for (const who of ["smartcard", "valves", "rhythm"]) {
    // Other events arrive on the same topic, so only invitations are counted.
    demo.state.topics.subscribe(userTopic(idOf(who)), ({ type }) => type === "invitation" && invited.push(who));
  }
  const { id } = await call(CLINIC, "VIDEO");
  await (await demo.signedIn("locum")).post("/consultation/sendInvitation", { id: String(id) });
  followInvitations(demo.state);
  expect(invited).toEqual(["smartcard"]);
  vi.setSystemTime(Date.now() + 20_000);
  followInvitations(demo.state);
  expect(invited).toEqual(["smartcard", "valves"]);
  await (await demo.signedIn("smartcard")).post("/consultation/acceptInvitation", { id: String(id) });
  vi.setSystemTime(Date.now() + 20_000);
  followInvitations(demo.state);
  // Naomi would have been next after another 20 seconds, but the accepted invitation ends the
  // series.
  expect(invited).toHaveLength(2);
});

test("a call of a role that found everybody busy is shown on its day", async () => {
  // The registrars' line closes at nine.
  vi.setSystemTime(new Date(`${NOW.slice(0, 10)}T08:30`));
  const eventsOn = async (day: string, role: number) =>
    (await manager.get(`${CARDIOLOGY}/capacityEvents/${day}/${role}`)).json;
  const first = await call(NIGHT_LINE);
  await happens("dial", { pin: first.pin ?? "" });
  await happens("take", { id: String(first.id) });
  expect(await eventsOn("10-03-2027", REGISTRAR)).toEqual([]);
  // Hugo, the one registrar on call, is still talking, so this call finds nobody free and is
  // recorded. The call to the consultants after it finds somebody and leaves no event.
  await happens("dial", { pin: (await call(NIGHT_LINE)).pin ?? "" });
  await happens("dial", { pin: (await call(CLINIC)).pin ?? "" });
  // The minutes count from midnight: 08:30 is 8 * 60 + 30 = 510.
  expect(await eventsOn("10-03-2027", REGISTRAR)).toEqual([{ id: 0, eventMinutes: 510 }]);
  expect([await eventsOn("10-03-2027", CONSULTANT), await eventsOn("11-03-2027", REGISTRAR)]).toEqual([[], []]);
});

test.each<[what: string, path: string, body: object, status: number]>([
  ["an order of nobody", "rosters/ordering", { selectedDate: null }, 400],
  ["an order of things", "rosters/ordering", { specialistIds: [{}] }, 400],
  ["an order of strangers", "rosters/ordering", { specialistIds: ["__proto__"] }, 400],
  ["an order from no day on", "rosters/ordering", { specialistIds: [1], selectedDate: "31/02/2027" }, 400],
  ["somebody who is not there first", "roles/1/firstOnCall", { userId: 1 }, 404],
  ["something first", "roles/1/firstOnCall", { userId: ["__proto__"] }, 400],
  ["nobody, from no day on", "roles/1/firstOnCall", { userId: null, day: 11 }, 400],
  ["an unknown role", "roles/__proto__/firstOnCall", { userId: null }, 404],
])("%s is refused", async (_what, path, body, status) => {
  // The record is compared as a whole, so a refusal that had already changed part of the service
  // would show up here.
  const before = await record();
  expect((await manager.postJson(`${CARDIOLOGY}/${path}`, body)).status).toBe(status);
  expect(await record()).toEqual(before);
});

test("a registrar can't be the consultants' first, and only managers say who is", async () => {
  expect(await callFirst("nights")).toBe(400);
  for (const who of ["smartcard", "manager", "locum"]) {
    const browser = await demo.signedIn(who);
    for (const path of ["roles/1/firstOnCall", "rosters/ordering"]) {
      // The posts have no body, so 403 instead of 400 also shows that rights are checked before
      // the body is read.
      expect([who, path, (await browser.post(`${CARDIOLOGY}/${path}`)).status]).toEqual([who, path, 403]);
    }
    const { status } = await browser.get(`${CARDIOLOGY}/capacityEvents/10-03-2027/1`);
    // A specialist of the service may read the events, though not change the order.
    expect([who, status]).toEqual([who, who === "smartcard" ? 200 : 403]);
  }
});
