/*
 * Checks the figures of a service and a practice against the cases behind them, and who may see,
 * hear or order which of those. A fresh demonstration is started before each test; many tests let
 * a CaseStory play out a case at chosen times and then ask the routes, as a signed-in person, what
 * they show of it. rowOf fetches such a case from the service's table, and download follows a
 * mailed link to its file. Times are set relative to the present, so the expected seconds are
 * differences between the steps of a story.
 */
import dayjs from "dayjs";
import { beforeEach, expect, test } from "vitest";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { AnalyticsCasePage } from "../../../src/js/common/records/figures/AnalyticsCases";
import type {
  CaseStatisticsRow,
  StatusCasePage,
  StatusFilter,
} from "../../../src/js/common/records/figures/CaseStatistics";
import type { CaseState } from "../../../src/js/common/records/figures/ConsultationType";
import { formatNHSNumber } from "../../../src/js/common/utils/cases/formatNHSNumber";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { CaseStory } from "../../demo/CaseStory";
import { choose } from "../../demo/caseParts";
import { ORGANISATIONS, SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { missCall } from "../../state/calls/telephoneCalls";
import type { Case } from "../../state/cases/Case";
import { isSent } from "../../state/cases/caseAccess";
import type { OrganisationKey } from "../../state/people/organisations";
import { type Browser, type Demo, linesOfPdf, startDemo } from "../../testing";

const { dermatology } = SERVICES;
const { granaryRoad } = ORGANISATIONS;
const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";
const GRANARY_ROAD = `/api/admin/practices/${granaryRoad.id}`;
const FILTERS: StatusFilter[] = ["outstanding", "completed", "emisReportApproval", "systemOneReportApproval"];

let demo: Demo;

beforeEach(async () => {
  demo = await startDemo();
});

/**
 * Includes today, so that the stories, begun minutes or days ago, fall inside it.
 */
const year = {
  from: dayjs().subtract(1, "year").format(SHOWN_DATE),
  to: dayjs().format(SHOWN_DATE),
  training: "",
};
/**
 * Reads demo when called, so it belongs inside a test: demo is unset until beforeEach has run.
 */
const everybodyAt = (organisation: OrganisationKey) =>
  demo.state.memberships
    .everAt(organisation)
    .map(({ person }) => person.id)
    .join(",");

const SIDES = [
  ["a service", "analyst", DERMATOLOGY, "specialists"],
  ["a practice", "figures", GRANARY_ROAD, "doctors"],
] as const;

test.each(SIDES)("each count of %s leads to exactly as many cases, whole ones", async (_whose, who, path, people) => {
  const manager = await demo.signedIn(who);
  const { json } = await manager.get<CaseStatisticsRow[]>(`${path}/cases/statistics?${new URLSearchParams(year)}`);
  const days = [year.from, year.to].map((day) => day.replaceAll("/", "-")).join("/");
  // Four questions for each row, one per filter. A null id goes into the address as the text
  // "null", which the route turns back.
  const counts = json.flatMap((row) => FILTERS.map((filter) => ({ doctorId: row.id, filter, count: row[filter] })));
  const pages = await Promise.all(
    counts.map(async ({ doctorId, filter }) => {
      // Pages of two cases show that count is the whole number, not the length of the page.
      const address = `${path}/${people}/${doctorId}/cases/${days}/${filter}?max=2&training=`;
      return (await manager.get<StatusCasePage>(address)).json;
    }),
  );
  expect(pages.map(({ doctorId, filter, count }) => ({ doctorId, filter, count }))).toEqual(counts);
  // Counts of nothing but zero would pass the comparison, and the check of the items below would
  // pass on an empty list.
  expect(new Set(counts.filter(({ count }) => count).map(({ filter }) => filter))).toContain("completed");
  const shown = pages.flatMap(({ items }) => items);
  expect(shown.every(({ patient, folder, departmentId }) => patient && folder && departmentId)).toBe(true);
});

/** The GP of Abbey Lane turns to Dermatology. */
const begin = (type: "CALL" | "TEXT", pathwaySelectionReason = "") => {
  const about = { patient: NHS_NUMBERS.usual, to: "dermatology", type, pathwaySelectionReason } as const;
  return new CaseStory(demo.state, Date.now() - 60_000, "referrer", about);
};

async function rowOf({ id }: Case, caseType: string, type: CaseState = "assigned") {
  // A page of 500 is meant to hold the whole state; the length check below fails if it doesn't, so
  // a missing row can't be mistaken for one on a later page.
  const fields = { ...year, caseType, type, specialistIds: everybodyAt(dermatology), max: "500" };
  const { json } = await (await demo.signedIn("analyst")).post<AnalyticsCasePage>(`${DERMATOLOGY}/cases`, fields);
  const { items, ...counts } = json;
  expect(items.length).toBe(counts[`${type}Count`]);
  return items.find((row) => row.id === id);
}

test("a call's row tells whom it reached, and those who see the figures hear it and keep its history", async () => {
  // The call starts 60 seconds ago, is rejected once, is claimed 40 seconds ago and ends 10
  // seconds ago: 20 seconds of waiting and 30 of talk. The call-back afterwards adds a Redialed
  // entry to the trail and leaves both times alone.
  const { consultation } = begin("CALL")
    .call()
    .happens((call) => missCall(call, "Rejected"))
    .at(Date.now() - 40_000)
    .by("lead")
    .claim()
    .at(Date.now() - 10_000)
    .happens(({ calls, requester }) => calls.hangUp(requester))
    .at(Date.now())
    .callBack();
  consultation.reasonOfCall = "A new rash";
  const row = await rowOf(consultation, "CALL");
  expect(row?.callTrail?.map(({ user, outcome }) => [user?.fullname, outcome])).toEqual([
    ["Samuel Osei", "Rejected"],
    ["Tomas Varga", "Accepted"],
    ["Tomas Varga", "Redialed"],
  ]);
  expect(row).toMatchObject({ waitingTime: 20, durationTime: 30, hasRecording: true, hasMaskedRecording: false });
  expect(row?.reasonOfCall).toBe("A new rash");

  const statuses = async (who: string) => {
    const browser = await demo.signedIn(who);
    const addresses = [`/consultation/recording/${row?.id}.mp3?index=0`, `${DERMATOLOGY}/cases/${row?.id}/calls.pdf`];
    return Promise.all(addresses.map(async (address) => (await browser.get(address)).status));
  };
  expect(await statuses("analyst")).toEqual([200, 200]);
  expect(await statuses("viewer")).toEqual([403, 403]);
});

test.each([
  ["call", false],
  ["call-back", true],
])("a %s keeps its times when its referrer takes the case back and calls again", async (_kind, callback) => {
  const begun = Date.now() - 60_000;
  const call = begin("CALL")
    .call(callback)
    .at(begun + 20_000)
    .claim();
  // After a call-back is claimed the specialist dials, at the same moment of the story, so that
  // both kinds are timed from second 20.
  if (callback) call.happens(({ calls, specialist }) => specialist !== undefined && calls.dial(specialist));
  // The first talk runs from second 20 to 50. The second call is claimed 3 seconds after it starts
  // and hung up at once, so taking its times would give 3 and 0 instead of 20 and 30.
  const { consultation } = call
    .at(begun + 50_000)
    .hangUp()
    .release()
    .happens((each) => each.retract(each.requester))
    .happens(({ calls, requester }) => calls.restart(requester, { specialists: [] }, false))
    .at(begun + 55_000)
    .call()
    .at(begun + 58_000)
    .claim()
    .hangUp();
  expect(await rowOf(consultation, "CALL")).toMatchObject({ waitingTime: 20, durationTime: 30 });
});

test("of a call that its referrer has given up the service learns nothing but that", async () => {
  // Begun 60 seconds ago and given up 30 seconds ago, hence the waiting time of 30.
  const { consultation } = begin("CALL", "Chest pain.")
    .call()
    .at(Date.now() - 30_000)
    .happens(({ calls, requester }) => calls.interrupt(requester));
  const row = await rowOf(consultation, "CALL", "cancelled");
  expect(row).toMatchObject({ callerFullName: "Amelia Hart", waitingTime: 30, callTrail: [{ outcome: "Unanswered" }] });
  expect(row).not.toHaveProperty("patient");
  const manager = await demo.signedIn("manager");
  // The table is ordered with NHS numbers, so that their absence below is due to the case being
  // cancelled and not to the order.
  await manager.post(`${DERMATOLOGY}/casesReport`, {
    ...year,
    caseType: "CALL",
    type: "cancelled",
    specialistIds: everybodyAt(dermatology),
    includesNhsNumber: "true",
  });
  const { text } = await download(manager, demo.state.outbox.list()[0]?.link);
  // The case must be in the table, or the search for its secrets would prove nothing.
  expect(text).toContain(`"${consultation.id}"`);
  for (const secret of ["Chest pain.", formatNHSNumber(NHS_NUMBERS.usual)]) {
    expect([JSON.stringify(row), text].join()).not.toContain(secret);
  }
});

const MINUTE = 60_000;

test.each<[since: string, next: (waited: CaseStory) => CaseStory]>([
  ["waits among the drafts", (waited) => waited],
  [
    "has been answered in writing elsewhere",
    (waited) => {
      // The case goes to another choice before it is written, yet the table asked below is still
      // Dermatology's, which had the call.
      waited.consultation.choice = choose(demo.state, "chestPain");
      return waited
        .happens((each) => each.becomeWritten())
        .write("Itches.")
        .send()
        .answer("Rest.");
    },
  ],
])("the history of a call-back that nobody made says so when the case %s", async (_since, next) => {
  const begun = Date.now() - 30 * MINUTE;
  const about = { patient: NHS_NUMBERS.usual, to: "dermatology", type: "CALL" } as const;
  // The call-back is asked for 30 minutes ago and expires 21 minutes later, without a claim in
  // between.
  const waited = new CaseStory(demo.state, begun, "referrer", about)
    .call(true)
    .at(begun + 21 * MINUTE)
    .happens(({ calls }) => calls.expireCallback());
  const { consultation } = next(waited);
  expect(await rowOf(consultation, "CALLBACK", "unassigned")).toMatchObject({ status: "HUNGUP", callback: true });

  const { cookie } = await demo.signedIn("analyst");
  const url = `${DERMATOLOGY}/cases/${consultation.id}/calls.pdf`;
  // A PDF is binary, so the request goes in directly to get at the raw bytes, carrying the cookie
  // of the signed-in analyst.
  const { rawPayload } = await demo.app.inject({ url, headers: { cookie, referer: "http://localhost/" } });
  // Joined with spaces, so that a sentence broken over two lines is still found.
  const history = linesOfPdf(rawPayload).join(" ");
  expect(history).toContain("made the call back request.");
  expect(history).toContain("No specialists were available to answer the call.");
});

test("a row tells to whom its report went, and who has sent it by hand", async () => {
  const story = begin("TEXT").write("Itches.").send();
  const { consultation } = story;
  const own = "abbey-lane.reports@vornalix.test";
  // Of these three addresses the last is missing from the records expected below: the report must
  // not be listed as sent there.
  consultation.destination = {
    summaryMailbox: own,
    summaryDecision: "PatientPractice",
    optionalSummaryDecisions: [
      { email: "other@nhs.net", decision: "SelectedPractice" },
      { email: "nobody@example.test", decision: "SelectedPractice" },
    ],
  };
  story.answer("Rest.");
  const referrer = await demo.signedIn("referrer");
  await referrer.post("/consultation/emailReport", { id: String(consultation.id), emailAddress: "late@nhs.net" });
  const sent = (await rowOf(consultation, "TEXT"))?.sendRecords?.map(({ from, to, type }) => [from, to, type]);
  expect(sent).toEqual([
    [null, own, "PatientPractice"],
    [null, "other@nhs.net", "ReferrerDestination"],
    ["Amelia Hart", "late@nhs.net", "Email"],
  ]);

  // Changed after sending, and the same records now come back with the practice's mailbox masked,
  // so the masking happens on reading. The other two addresses stay.
  Object.assign(demo.state.register.find(consultation.patient.nhsNumber) ?? {}, { sensitive: "R" });
  const restricted = await rowOf(consultation, "TEXT");
  expect(restricted?.sendRecords?.map(({ to }) => to)).toEqual(["********", "other@nhs.net", "late@nhs.net"]);
  expect(restricted?.registeredPracticeOdsCode).toBeUndefined();
});

test("a report took the time until the referrer had the first one, whoever adds to it a week later", async () => {
  const hour = 3_600_000;
  // Sent 200 hours ago, answered after 20 and amended after 188, a week later. The 20 hours count,
  // as 72000 seconds.
  const sent = Date.now() - 200 * hour;
  const about = { patient: NHS_NUMBERS.usual, to: "dermatology" } as const;
  const { consultation } = new CaseStory(demo.state, sent, "referrer", about)
    .write("Itches.")
    .send()
    .at(sent + 20 * hour)
    .answer("Rest.")
    .at(sent + 188 * hour)
    .by("lead")
    .amend("And a cream.");
  expect((await rowOf(consultation, "TEXT"))?.waitingTime).toBe((20 * hour) / 1000);
});

test("who sees a practice's figures opens what it has sent, and no drafts", async () => {
  const cases = demo.state.cases.list().filter(({ patient }) => patient.practice.id === granaryRoad.id);
  const manager = await demo.signedIn("figures");
  const open = async (isWanted: (found: Case) => boolean) => {
    const found = cases.find((each) => each.type !== "HISTORICAL" && isWanted(each));
    return (await manager.get(`/consultation/case/${found?.id}`)).status;
  };
  expect(await open(isSent)).toBe(200);
  expect(await open((each) => !isSent(each))).toBe(403);
});

/** By the page to which its mail leads. */
async function download(browser: Browser, link = "") {
  // Without a download link the page itself is returned, which lets a test read the status of a
  // refusal.
  const page = await browser.get(link);
  const [, address] = /href="([^"]+)" download/.exec(page.text) ?? [];
  return address ? browser.get(address) : page;
}

test("a dataset opens for its orderer alone, and names patients only to those who may know", async () => {
  const { consultation } = begin("TEXT", '=HYPERLINK("http://here")').write("Itches.").send().answer("Rest.");
  const order = {
    ...year,
    caseType: "TEXT",
    type: "assigned",
    specialistIds: everybodyAt(dermatology),
    report: "true",
  };
  const numbered = { ...order, includesNhsNumber: "true" };
  const analyst = await demo.signedIn("analyst");
  const elsewhere = await demo.signedIn("deputy");
  // Changed after signing in; the route reads the username when the order comes, so the new
  // address counts. Either reason for refusal mentions NHS numbers, which is what the message is
  // checked for.
  demoPerson(demo.state, "deputy").username = "deputy@example.test";
  for (const browser of [analyst, elsewhere]) {
    const { json } = await browser.post(`${DERMATOLOGY}/casesReport`, numbered);
    expect(json).toEqual({ success: false, message: expect.stringContaining("NHS numbers") });
  }
  expect(demo.state.datasets.size).toBe(0);

  const fetchOrdered = async (who: string, fields: Record<string, string>, reader = who) => {
    expect((await (await demo.signedIn(who)).post(`${DERMATOLOGY}/casesReport`, fields)).json.success).toBe(true);
    const link = demo.state.outbox.list()[0]?.link ?? "";
    // A browser that has not signed in is sent to the login, with the link as the place to return
    // to.
    const { status, location } = await demo.openBrowser().get(link);
    expect([status, location]).toEqual([302, `/login/auth?redirect=${encodeURIComponent(link)}`]);
    return download(await demo.signedIn(reader), link);
  };
  expect((await fetchOrdered("analyst", order, "manager")).status).toBe(404);
  const rowIn = (text: string) => text.split("\r\n").find((row) => row.startsWith(`"${consultation.id}"`));
  const plain = rowIn((await fetchOrdered("analyst", order)).text);
  // The apostrophe in front keeps a spreadsheet from reading the text as a formula, and the inner
  // quotation marks are doubled as CSV requires.
  expect(plain).toContain(`"'=HYPERLINK(""http://here"")"`);
  expect(plain).toContain(`/services?id=1#/reports/${consultation.id}"`);
  expect(plain).not.toContain(formatNHSNumber(NHS_NUMBERS.usual));
  expect(rowIn((await fetchOrdered("manager", numbered)).text)).toContain(formatNHSNumber(NHS_NUMBERS.usual));

  const manager = demoPerson(demo.state, "manager");
  // The right is taken away after the mail went out; the old link must stop working even for its
  // own orderer.
  demo.state.memberships.change(manager, dermatology, { rights: { canReport: false } });
  const [mail] = demo.state.outbox.list();
  expect((await (await demo.signedIn("manager")).get(mail?.link ?? "")).status).toBe(404);
});

test("the trail of a service's people is that of those chosen, or of everybody, also of who has left", async () => {
  const manager = await demo.signedIn("manager");
  begin("TEXT").write("Itches.").send().by("lead").claim();
  const lead = String(demoPerson(demo.state, "lead").id);
  // Retired after claiming, so the trail has an entry by somebody who is no longer a member.
  demo.state.memberships.retire(demoPerson(demo.state, "lead"), dermatology);
  const trail = async (fields = {}) => {
    const { json } = await manager.post<AuditPage>(`${DERMATOLOGY}/adminAudits`, { max: "500", ...fields });
    return { count: json.count, names: [...new Set(json.items.map(({ user }) => user?.fullname))] };
  };
  const everybody = await trail();
  expect(everybody.names).toEqual(expect.arrayContaining(["Tomas Varga", "Samuel Osei"]));
  const { count, names } = await trail({ "doctorIds[]": lead });
  expect(names).toEqual(["Tomas Varga"]);
  const { text } = await manager.get(`${DERMATOLOGY}/adminAuditsDownload?from=&to=&searchKey=&doctorIds=${lead}`);
  // One line for the headings and one for each entry that the page counted.
  expect(text.trim().split("\r\n")).toHaveLength(count + 1);
});

test.each(SIDES)("the cases of %s are for those who see its figures, of whole days", async (_whose, who, path) => {
  const ask = async (browser: Browser, from: string) =>
    (await browser.post(`${path}/cases`, { ...year, from, caseType: "CALLALL", type: "assigned" })).status;
  // The first person may see the figures, so the broken date is what fails; the second asks with a
  // good date and fails for lack of access.
  expect(await ask(await demo.signedIn(who), "01/0_/2026")).toBe(400);
  expect(await ask(await demo.signedIn("reception"), year.from)).toBe(403);
});
