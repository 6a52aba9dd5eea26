/*
 * Checks the roster of a service from end to end: how duties, pauses and holidays are shown, who
 * may see or change them, and how duties arrive one by one or from a workbook. Requests go through
 * signed-in browsers, mostly Helen's, who manages cardiology, and the results are read back as
 * bars of a day or as the people whom a call would ring. The clock stands at 10:55 on a Wednesday,
 * so some of that day's duties are over, running or still to come. Workbook tests take the demo's
 * own file and alter its archive where they need a broken one.
 */
import { strFromU8, strToU8, type Unzipped, unzipSync, zipSync } from "fflate";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { RosterBar, RosterEntry } from "../../../src/js/common/records/services/RosterEntry";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { COMMUNICATION_OPTIONS } from "../../../src/js/common/utils/cases/settingInheritance";
import { demoPerson } from "../../demo/people";
import { specialistsOnCall } from "../../state/services/onCall";
import type { Service } from "../../state/services/services";
import { type Browser, type Demo, startDemo } from "../../testing";

const CARDIOLOGY = "/api/admin/hospitals/1/departments/2";
const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";

/** A Wednesday; Naomi Okafor's series is on Fridays and Sundays. */
const [NOW, YESTERDAY, TODAY, TOMORROW, FRIDAY] = [
  "2027-03-10T10:55",
  "2027-03-09",
  "2027-03-10",
  "2027-03-11",
  "2027-03-12",
];

let demo: Demo;
let helen: Browser;

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(NOW) });
  demo = await startDemo();
  helen = await demo.signedIn("directorate", "/services?id=2");
});
afterEach(async () => {
  vi.useRealTimers();
  await demo.app.close();
});

const idOf = (who: string) => demoPerson(demo.state, who).id;

/**
 * Turns "2027-03-10" into "10-03-2027", the form that the roster's path expects.
 */
const inPath = (day: string) => day.split("-").reverse().join("-");

async function rosterOf(from: string, to = from, selected = "", browser = helen): Promise<RosterEntry[]> {
  // The chosen day is a further segment of the path, left out when there is none.
  const path = [CARDIOLOGY, "rosters", inPath(from), inPath(to), ...(selected ? [inPath(selected)] : [])].join("/");
  return (await browser.get<RosterEntry[]>(path)).json;
}

async function entryOf(who: string, ...days: Parameters<typeof rosterOf>): Promise<RosterEntry> {
  const found = (await rosterOf(...days)).find(({ specialist }) => specialist.id === idOf(who));
  // Fails with the name, since an undefined entry would surface later as a less telling error.
  if (!found) throw new Error(`The roster does not hold "${who}".`);
  return found;
}

/**
 * Reduces a bar to its times and its kind: false for a duty, otherwise the sort of pause. A free
 * day has no list, and the default turns that into an empty one.
 */
const shown = (bars: RosterBar[] = []) =>
  bars.map(({ from, to, pause, isLongPause }) => [from, to, pause && (isLongPause ? "long pause" : "pause")]);

/** The bars of a day, as they are read. */
const dayOf = async (who: string, day: string) => shown((await entryOf(who, day)).rosters[day]);

const duty = { timeFrom: "14:00", timeTo: "16:00", hospitalDepartmentId: "2", force: "true" };
/**
 * The given fields come last, so they can replace anything, even the specialist and the service.
 * Without them it is a duty from 14:00 to 16:00 on one day.
 */
const create = async (who: string, day: string, fields: Record<string, string> = {}, browser = helen) =>
  browser.post("/specialist/createSchedule", {
    ...duty,
    specialistId: String(idOf(who)),
    dateFrom: day,
    dateTo: day,
    ...fields,
  });

/** The first names of those whom a call to cardiology rings. */
const rung = () =>
  specialistsOnCall(demo.state, demo.state.services.choose("2", "", "")).map(({ profile }) => profile.firstName);

test.each([
  [{ supportsBooking: true }, {}, true],
  [{ supportsVideoBooking: true }, {}, true],
  [{ supportsChat: true }, {}, true],
  [{}, { supportsCall: true }, true],
  [{ supportsMail: true }, { supportsCallBack: true }, false],
])("a service that offers %j, and on a triage hub %j, has a roster: %s", async (offered, onHub, hasRoster) => {
  const service = demo.state.services.withId(2) as Service;
  const pathways = [{ id: 900, name: "Palpitations", triageHubs: [{ id: 901, name: "Adults", ...onHub }] }];
  const nothing = Object.fromEntries(COMMUNICATION_OPTIONS.map((option) => [option, false]));
  // The order of the spreads matters: first every option is switched off, then the offered ones
  // are switched on. Otherwise cardiology's own options would decide the result.
  demo.state.services.save({ ...service, ...nothing, ...offered, pathways });
  expect((await helen.get(CARDIOLOGY)).json.department).toMatchObject({ supportsRealtimeCalls: hasRoster });
});

test("the roster holds duties and pauses of its days and of the chosen one, and no list for a free day", async () => {
  const ravi = await entryOf("valves", YESTERDAY, TODAY, "2027-03-15");
  // The 15th lies outside the range and is there because it was passed as the chosen day.
  expect(Object.keys(ravi.rosters)).toEqual([YESTERDAY, TODAY, "2027-03-15"]);
  expect(shown(ravi.rosters[YESTERDAY])).toEqual([
    ["09:00 am", "17:00 pm", false],
    ["10:30 am", "10:50 am", "pause"],
    ["12:00 pm", "13:00 pm", "long pause"],
  ]);
  expect((await entryOf("valves", "2027-03-13", "2027-03-14")).rosters).toEqual({});
  // The holiday comes with its full dates, although just one of its days was asked for.
  expect((await entryOf("away", TODAY)).holidays).toEqual([{ startDate: "2027-03-08", endDate: "2027-03-15" }]);

  const ines = await demo.signedIn("smartcard", "/specialist?id=2");
  await ines.post("/specialist/pauseSchedule", { minutes: "1440", departmentId: "2", isLongPause: "true" });
  const bars = (await entryOf("smartcard", TODAY)).rosters[TODAY];
  // The pause starts now, at 10 * 60 + 55 = 655, and would last until minute 2095. The bar is cut
  // off at 1440, the end of the day.
  expect(bars?.at(-1)).toMatchObject({ fromMins: 655, toMins: 1440, pause: true, isLongPause: true });
});

test("a duty is read as it was planned, also in the hour that the clocks leave out", async () => {
  const spring = "2027-03-28";
  await create("valves", spring, { timeFrom: "01:30", timeTo: "02:30" });
  await create("valves", spring, { timeFrom: "12:00", timeTo: "24:00" });
  // On this Sunday the clocks jump from 01:00 to 02:00, so 01:30 never occurs. Times read back
  // from a moment would show 02:30; the roster has to show what was planned. An end at 24:00 is
  // shown as 00:00.
  expect(await dayOf("valves", spring)).toEqual([
    ["01:30 am", "02:30 am", false],
    ["12:00 pm", "00:00 am", false],
  ]);
});

test("whoever belongs to another service keeps the place that they are given in the call order", async () => {
  const names = async () => (await rosterOf(TODAY)).slice(0, 3).map(({ specialist }) => specialist.fullname);
  const order = (...people: string[]) =>
    helen.postJson(`${CARDIOLOGY}/rosters/ordering`, { specialistIds: people.map(idOf), selectedDate: null });
  await order("valves", "oncall", "smartcard");
  expect(await names()).toEqual(["Ravi Menon", "Dev Anand", "Ines Moreau"]);
  // As from the list of the service's own specialists.
  await order("smartcard", "rhythm", "valves");
  // Dev isn't in the second list, yet he stays second. Ines and Naomi fill the places around him,
  // and Ravi moves to the fourth.
  expect(await names()).toEqual(["Ines Moreau", "Dev Anand", "Naomi Okafor"]);
});

test("rotas of other services' specialists are followed, and changed by nobody here", async () => {
  const followed = async () =>
    (await rosterOf(TODAY, TOMORROW)).filter((each) => each.followed).map(({ specialist }) => specialist.fullname);
  const follow = (who: string) => helen.post(`${CARDIOLOGY}/rosters/follows`, { "specialistIds[]": String(idOf(who)) });
  expect((await follow("specialist")).status).toBe(200);
  // Dev was followed from the start, so following Samuel adds to the list and doesn't replace it.
  expect(await followed()).toEqual(["Dev Anand", "Samuel Osei"]);
  expect((await entryOf("specialist", TODAY)).canManage).toBe(false);
  expect(await dayOf("specialist", TODAY)).toHaveLength(3);
  // Following a rota lets Helen see it, but gives her no right to add duties to it.
  expect((await create("specialist", TOMORROW)).status).toBe(403);

  await helen.delete(`${CARDIOLOGY}/rosters/follows?id=${idOf("oncall")}`);
  expect(await followed()).toEqual(["Samuel Osei"]);
  // One of the service's own specialists can't be followed, and neither can the referrer.
  expect([(await follow("valves")).status, (await follow("referrer")).status]).toEqual([400, 400]);
});

test("the roster leaves out whose account is closed, and has their duties again once it is open", async () => {
  const administrator = await demo.signedIn("users", "/vornalixAdmin");
  const toggle = (who: string) => administrator.post(`/api/admin/users/${idOf(who)}/status`);
  const people = ["valves", "oncall"];
  const listed = async () => {
    const roster = await rosterOf(TODAY);
    return people.map((who) => roster.find(({ specialist }) => specialist.id === idOf(who))?.rosters[TODAY]);
  };
  const before = await listed();
  // Without this check the last comparison would also pass if neither of them had ever been
  // listed.
  expect(before).not.toContain(undefined);
  for (const who of people) await toggle(who);
  expect(await listed()).toEqual([undefined, undefined]);
  for (const who of people) await toggle(who);
  expect(await listed()).toEqual(before);
});

test("the service's record tells who is away today", async () => {
  const { department } = (await helen.get<{ department: ServiceRecord }>(CARDIOLOGY)).json;
  const away = department.specialists?.filter(({ isAway }) => isAway).map(({ id }) => id);
  expect(away).toEqual([idOf("away")]);
});

/**
 * Takes the raw bytes, because reading the archive as text would damage it.
 */
const workbook = async () =>
  new File([new Uint8Array((await demo.app.inject("/demo/roster.xlsx")).rawPayload)], "roster.xlsx");

// The requests are functions because sheetDuty and importDuties are defined further down and idOf
// needs a running demo. When the table is built, neither is ready.
test.each<[what: string, request: (browser: Browser) => Promise<{ status: number }>, allowed: string[]]>([
  [
    "see the roster",
    (browser) => browser.get(`${CARDIOLOGY}/rosters/10-03-2027/10-03-2027`),
    ["directorate", "valves"],
  ],
  ["follow a rota", (browser) => browser.post(`${CARDIOLOGY}/rosters/follows`), ["directorate"]],
  [
    "read a workbook",
    async (browser) => browser.upload(`${CARDIOLOGY}/rosters/excel`, { file: await workbook() }),
    ["directorate"],
  ],
  ["import duties", (browser) => importDuties([sheetDuty("rhythm")], false, browser), ["directorate"]],
  ["give a duty", (browser) => create("rhythm", TOMORROW, {}, browser), ["directorate"]],
])("who may %s", async (_what, request, allowed) => {
  const people = ["directorate", "valves", "manager", "referrer"];
  // Everybody signs in with a browser of their own, so the requests can run side by side. The
  // status tells about rights alone: a duty that raises a question is answered with 200, too.
  const answers = people.map(async (who) => [who, (await request(await demo.signedIn(who))).status] as const);
  expect(await Promise.all(answers)).toEqual(people.map((who) => [who, allowed.includes(who) ? 200 : 403]));
});

test("a manager is asked for each specialist before duties are overwritten", async () => {
  const message = (name: string, times: string) => `${name} is on call at these times already: ${times}.`;
  const ravi = { success: false, message: message("Ravi Menon", "Thu 11 Mar 09:00 to 17:00") };
  // Although force is set, the first request is answered with a question, and the same request
  // sent again is the consent.
  expect((await create("valves", TOMORROW)).json).toEqual(ravi);
  expect((await create("smartcard", TOMORROW)).json).toEqual({
    success: false,
    message: message("Ines Moreau", "Thu 11 Mar 15:00 to 18:00"),
  });
  // Ines was asked about in between, so Ravi's earlier question no longer counts and is put again.
  // Only the repetition right after it goes through.
  expect((await create("valves", TOMORROW)).json).toEqual(ravi);
  expect((await create("valves", TOMORROW)).json).toEqual({ success: true });
  expect(await dayOf("valves", TOMORROW)).toEqual([["14:00 pm", "16:00 pm", false]]);
});

test("a time that a specialist keeps for all services is nobody else's to change", async () => {
  const manager = await demo.signedIn("manager", "/services?id=1");
  const leila = await demo.signedIn("colleague", "/specialist?id=1");
  // Without a specialist and a service, the duty is Leila's own and holds for all her services.
  const own = { specialistId: "", hospitalDepartmentId: "" };
  expect((await create("colleague", "2027-04-20", own, leila)).json).toEqual({ success: true });
  expect((await create("colleague", "2027-04-20", { hospitalDepartmentId: "1" }, manager)).json).toEqual({
    success: true,
  });
  const [general, dutyHere] = demo.state.rota.of(demoPerson(demo.state, "colleague"), "2027-04-20");
  const remove = async (id = 0) => (await manager.post(`/specialist/removeSchedule/${id}`, { time: "1" })).status;
  // Both duties cover the same hours. The manager may remove the one for the service, but not the
  // general one.
  expect([await remove(general?.id), await remove(dutyHere?.id)]).toEqual([403, 200]);
});

const sheetDuty = (who: string, fields: object = {}) => ({
  specialistId: idOf(who),
  roleId: 1,
  departmentId: 2,
  dateFrom: TODAY,
  dateTo: TODAY,
  timeFrom: "00:00",
  timeTo: "23:59",
  force: true,
  firstOnCall: false,
  ...fields,
});

/**
 * All duties travel in one request, and ifOverwrite covers the whole sheet.
 */
const importDuties = (schedules: object[], ifOverwrite = false, browser = helen) =>
  browser.postJson("/specialist/createBulkSchedule", { schedules, ifOverwrite, departmentId: 2 });

test("a workbook is read as it is shown, with the holidays of the service's specialists", async () => {
  const read = (file: File, path = CARDIOLOGY) => helen.upload(`${path}/rosters/excel`, { file });
  const { excel, availabilityRules } = (await read(await workbook())).json;
  // Two columns with the same hours stay apart, empty cells become empty strings, and names stay
  // as somebody typed them, like "Whitford" or "Dr Winter".
  expect(excel).toEqual([
    ["Date", "00:00-23:59", "09:00-17:00", "09:00-17:00"],
    ["09/03/2027", "Ravi Menon", "", ""],
    ["10/03/2027", "Naomi Okafor", "", ""],
    ["11/03/2027", "", "Whitford", ""],
    ["12/03/2027", "Dr Winter", "", ""],
    ["13/03/2027", "", "Naomi Okafor", "Felix Okafor"],
  ]);
  expect(availabilityRules).toMatchObject({ "away@vornalix.test": [{ start: "2027/03/08", end: "2027/03/15" }] });
  // The file name is right but the content is plain text, so the content decides.
  expect((await read(new File(["Date,Name"], "roster.xlsx"))).status).toBe(415);
  expect((await read(await workbook(), DERMATOLOGY)).status).toBe(403);
});

/** The roster with its files changed, and its directory. */
async function changedWorkbook(change: (files: Unzipped) => void, misstate = (_archive: Buffer): void => {}) {
  const files = unzipSync(new Uint8Array(await (await workbook()).arrayBuffer()));
  change(files);
  const archive = Buffer.from(zipSync(files));
  // Comes after zipping, because zipSync writes the true sizes into the archive.
  misstate(archive);
  return new File([new Uint8Array(archive)], "roster.xlsx");
}

const addLargeFile = (files: Unzipped): void => {
  // These 11 MB are all zeros and shrink to very little, so the upload itself is small and the
  // limit of 10 MB is exceeded only on unpacking.
  files["xl/notes.xml"] = new Uint8Array(11 * 2 ** 20);
};

/** The last file is the large one. */
function claimToBeSmall(archive: Buffer): void {
  // A zip archive states the unpacked size twice: 22 bytes into the file's local header and 24
  // bytes into its entry in the central directory. Both must claim 100 bytes, or the two would
  // contradict each other.
  archive.writeUInt32LE(100, archive.lastIndexOf("PK\x03\x04") + 22);
  archive.writeUInt32LE(100, archive.lastIndexOf("PK\x01\x02") + 24);
}

const addFarRow = (files: Unzipped): void => {
  const sheet = "xl/worksheets/sheet1.xml";
  const text = strFromU8(files[sheet] as Uint8Array);
  // Adds a single cell in a row with a huge number. A reader that made room for all the rows
  // before it would run out of memory.
  files[sheet] = strToU8(text.replace("</sheetData>", '<row r="99999999999"><c r="A99999999999"/></row></sheetData>'));
};

test.each([
  ["that unpacks to more than 10 MB", () => changedWorkbook(addLargeFile)],
  ["that claims a smaller size", () => changedWorkbook(addLargeFile, claimToBeSmall)],
  ["with more rows than there is memory", () => changedWorkbook(addFarRow)],
])("a workbook %s is refused, and the server goes on", async (_what, large) => {
  const read = async (file: File) => (await helen.upload(`${CARDIOLOGY}/rosters/excel`, { file })).status;
  expect(await read(await large())).toBe(415);
  // An unchanged workbook, unpacked and zipped again, is still read. So the refusal came from the
  // change and not from the repacking, and the server is still answering.
  expect(await read(await changedWorkbook(() => {}))).toBe(200);
});

test("an imported duty puts its specialist on call, first where that was chosen, until it is deleted", async () => {
  expect(rung()).toEqual(["Ines", "Ravi"]);
  const twice = sheetDuty("rhythm", { firstOnCall: true });
  expect((await importDuties([twice, twice])).json).toEqual({ success: true });
  expect(rung()).toEqual(["Naomi", "Ines", "Ravi"]);
  const { rosters, firstOnCalls } = await entryOf("rhythm", TODAY, FRIDAY);
  expect(firstOnCalls[0]).toEqual({ date: TODAY, role: 1 });
  // The same duty was sent twice and is stored once.
  expect(rosters[TODAY]).toHaveLength(1);

  await helen.post(`/specialist/removeSchedule/${rosters[TODAY]?.[0]?.id}`, { time: String(Date.now()) });
  expect(rung()).toEqual(["Ines", "Ravi"]);
  // Removing today's duty leaves Naomi's Friday series as it was.
  expect(await dayOf("rhythm", FRIDAY)).toEqual([["13:00 pm", "18:00 pm", false]]);
});

test("a sheet is imported as a whole or not at all, and replaces what its people have on its days", async () => {
  const [naomi, ines] = [
    sheetDuty("rhythm", { dateFrom: TOMORROW, dateTo: TOMORROW }),
    sheetDuty("smartcard", { timeFrom: "16:00", timeTo: "20:00" }),
  ];
  const { json } = await importDuties([naomi, ines]);
  // The new duty from 16:00 to 20:00 overlaps just the second of these times. Both are listed,
  // because a sheet replaces whole days and not just the hours it covers.
  expect(json).toEqual({
    success: false,
    message:
      'Nothing has been imported. If you tick "Overwrite existing roster of specialists", all these times are replaced.' +
      "\n\nInes Moreau is on call at these times already: Wed 10 Mar 08:00 to 11:00, Wed 10 Mar 15:00 to 18:00.",
  });
  expect((await importDuties([naomi, sheetDuty("evenings", { firstOnCall: true })], true)).json).toEqual({
    success: false,
    message: "Felix Okafor cannot be first on call as Consultant.",
  });
  // Naomi's duty was valid and stood first in the sheet, yet Felix's refusal keeps it out as well.
  expect(await dayOf("rhythm", TOMORROW)).toEqual([]);

  // It is over at eleven, and stays as it was.
  vi.setSystemTime(new Date(`${TODAY}T11:30`));
  expect((await importDuties([naomi, ines], true)).json).toEqual({ success: true });
  // The duty from 15:00 to 18:00 has made way for the new one, while the morning's remains.
  expect(await dayOf("smartcard", TODAY)).toEqual([
    ["08:00 am", "11:00 am", false],
    ["16:00 pm", "20:00 pm", false],
  ]);
  // The sheet has nothing for Ines on this day, so her duties there are untouched.
  expect(await dayOf("smartcard", TOMORROW)).toHaveLength(2);
});

test("a sheet may hold the year of a large department", async () => {
  // As JSON these are about 1.6 MB, more than the 1 MiB that Fastify accepts by default, so the
  // route needs a higher limit.
  const duties = Array.from({ length: 10_000 }, () => sheetDuty("rhythm"));
  expect((await importDuties(duties)).json).toEqual({ success: true });
});
