import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ConfigurationChangePage } from "../../../src/js/common/records/administration/ConfigurationChange";
import type {
  ReportCcg,
  ReportConfigRunRecord,
  ReportDataType,
  ScheduledReportConfig,
} from "../../../src/js/common/records/administration/ScheduledReportConfig";
import { formEncode } from "../../../src/js/common/utils/server/formEncode";
import { ISO_DATE, SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { CaseStory } from "../../demo/CaseStory";
import { HOUR } from "../../demo/caseParts";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { sendDueReports } from "../../state/administration/reports/runs";
import { PLACEHOLDER, SFTP_HOST } from "../../state/administration/reports/sftp";
import { type Browser, type Demo, startDemo } from "../../testing";

const REPORT: ScheduledReportConfig = {
  ...{ selectedCcgIds: [1], selectedServiceIds: [1], includePatient: false, reportDataType: "CompleteIncompleteCases" },
  ...{ communicationMethod: "Email", emails: ["one@nhs.net"] },
  ...{ dateType: "Days", cadence: "1", dateRange: "7" },
};
const SFTP: ScheduledReportConfig = {
  ...{ ...REPORT, communicationMethod: "SFTP", emails: null, confirmEmail: "files@nhs.net" },
  ...{ sftpIp: SFTP_HOST, sftpPort: "22", sftpUsername: "icb", sftpPwd: "hunter2", sftpPath: "/in" },
};

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("reporting", "/vornalixAdmin");
});
afterEach(() => void vi.useRealTimers());

const send = async (url: string, fields: object = {}) =>
  (await manager.post(url, new URLSearchParams(formEncode({ ...fields })))).json;
const post = (path: string, fields?: object) => send(`/api/admin/${path}`, fields);
const save = (report: ScheduledReportConfig) => post("saveReportConfig", report);
async function newest(): Promise<ScheduledReportConfig & { id: number }> {
  const { items } = await post("reportConfigs", { max: 1 });
  return (items as (ScheduledReportConfig & { id: number })[])[0] as never;
}
const runsOf = async (reportConfigId: number) =>
  (await post("reportConfigRecords", { reportConfigId })).records as ReportConfigRunRecord[];
const mailsTo = (address: string) => demo.state.outbox.list().filter(({ to }) => to === address);
const confirm = async (address: string) => {
  const link = mailsTo(address).find((mail) => mail.link?.startsWith("/confirm/"))?.link ?? "";
  return (await demo.openBrowser().post(link)).status;
};
const reportsTo = (address: string) => mailsTo(address).filter(({ link }) => link?.includes("downloadFile"));

test.each<[what: string, change: Partial<ScheduledReportConfig>, refusal: string]>([
  ["an address elsewhere", { emails: ["one@nhs.net", "two@example.com"] }, "invalid email"],
  ["nobody to confirm", { ...SFTP, confirmEmail: "" }, "invalid email"],
  ["no service", { selectedServiceIds: [] }, "service"],
  ["a service that is none", { selectedServiceIds: [4711] }, "service"],
  ["no type", { reportDataType: undefined }, "report type"],
  ["no method", { communicationMethod: undefined }, "communication method"],
  ["one that is not offered", { communicationMethod: "DLPReport" }, "communication method"],
  ["half an address", { ...SFTP, sftpPort: "" }, "settings for SFTP"],
  ["no frequency", { dateType: undefined }, "how often"],
  ["too seldom", { cadence: "91" }, "from 1 to 90"],
  ["too much for every day", { dateRange: "91" }, "reporting period"],
  ["no send day", { dateType: "Weeks", dateRange: -1, sendDay: null }, "day to send"],
  [
    "a day in the past",
    { dateType: "OneTime", sendDate: "02/01/2020", fromDate: "01/01/2020", toDate: "01/01/2020" },
    "later day",
  ],
  [
    "a period that is not over",
    { dateType: "OneTime", sendDate: "01/01/2090", fromDate: "01/01/2090", toDate: "01/01/2090" },
    "reporting period",
  ],
])("%s is refused", async (_what, change, refusal) => {
  const { count } = await post("reportConfigs");
  const answer = await save({ ...REPORT, ...change });
  expect(answer).toMatchObject({ success: false, error: expect.stringContaining(refusal) });
  expect((await post("reportConfigs")).count).toBe(count);
});

test("a report goes to whoever has confirmed it, and to the others once they do", async () => {
  expect(await save({ ...REPORT, emails: ["one@nhs.net", "two@nhs.net"] })).toEqual({ success: true });
  const { id } = await newest();
  expect(await post("sendByReportConfig", { id })).toMatchObject({ success: false, message: /Nobody has confirmed/ });
  expect(await runsOf(id)).toEqual([]);

  expect(await confirm("one@nhs.net")).toBe(200);
  expect(await post("sendByReportConfig", { id })).toEqual({ success: true });
  expect(await runsOf(id)).toMatchObject([{ success: null, manually: true, method: "Email" }]);
  sendDueReports(demo.state);
  expect([reportsTo("one@nhs.net").length, reportsTo("two@nhs.net").length]).toEqual([1, 0]);
  expect(await runsOf(id)).toMatchObject([
    { success: null, recordEmails: [{ status: "Success" }, { email: "two@nhs.net", status: "Pending" }] },
  ]);

  await confirm("two@nhs.net");
  sendDueReports(demo.state);
  sendDueReports(demo.state);
  expect([reportsTo("one@nhs.net").length, reportsTo("two@nhs.net").length]).toEqual([1, 1]);
  expect(await runsOf(id)).toMatchObject([{ success: true }]);
});

test("what is due leaves by itself, counted from the cases of its period and with NHS numbers only where they belong", async () => {
  const begun = Date.now() - 30 * HOUR;
  const about = { to: "rashes", patient: NHS_NUMBERS.usual } as const;
  const { consultation } = new CaseStory(demo.state, begun, "newphone", about).write("Sores.").send();
  await save({ ...REPORT, selectedServiceIds: [1, 1] });
  await save({ ...REPORT, emails: ["two@nhs.net"], includePatient: true });
  await confirm("one@nhs.net");
  await confirm("two@nhs.net");
  const { nextSend } = await newest();
  vi.useFakeTimers({ now: Number(nextSend), toFake: ["Date"] });
  sendDueReports(demo.state);
  sendDueReports(demo.state);
  const read = async (address: string) => {
    const { text } = await demo.openBrowser().get(reportsTo(address)[0]?.link ?? "");
    return text.split("\r\n").filter((line) => line.includes(`"${consultation.id}"`));
  };
  expect(await read("one@nhs.net")).toEqual([expect.stringMatching(/"Dermatology",.*"Incomplete",""$/)]);
  expect(await read("two@nhs.net")).toEqual([expect.stringMatching(/"943-476-5919"$/)]);
  expect(await newest()).toMatchObject({ lastSent: nextSend, nextSend: dayjs(nextSend).add(1, "day").valueOf() });
});

test.each<[what: string, days: number, includePatient: boolean]>([
  ["a report", 30, false],
  ["one that names patients", 7, true],
])(
  "the link to %s opens for %i days, without an account, and ends with the job",
  async (_what, days, includePatient) => {
    await save({ ...REPORT, includePatient });
    const { id } = await newest();
    await confirm("one@nhs.net");
    const sendNow = async () => {
      await post("sendByReportConfig", { id });
      sendDueReports(demo.state);
      return reportsTo("one@nhs.net")[0]?.link ?? "";
    };
    const open = (link: string) => demo.openBrowser().get(link);
    const first = await sendNow();
    const lastDay = dayjs().add(days, "day");
    expect(reportsTo("one@nhs.net")[0]?.text).toContain(`until ${lastDay.format(SHOWN_DATE)}.`);
    vi.useFakeTimers({ now: lastDay.endOf("day").valueOf(), toFake: ["Date"] });
    expect((await open(first)).status).toBe(200);
    vi.setSystemTime(lastDay.endOf("day").add(1, "minute").valueOf());
    expect(await open(first)).toMatchObject({
      status: 404,
      text: expect.stringContaining("<h1>This link opens nothing"),
    });

    const second = await sendNow();
    expect((await open(second)).status).toBe(200);
    await post("removeReportConfig", { id });
    expect((await open(second)).status).toBe(404);
  },
);

test("a disabled account gets no reports by e-mail, nor opens former ones; other ways go on", async () => {
  const address = demoPerson(demo.state, "referrer").username;
  await save({ ...REPORT, emails: [address, "one@nhs.net"], includePatient: true });
  const { id } = await newest();
  await confirm(address);
  await confirm("one@nhs.net");
  const sendNow = async (job: number) => {
    const { message } = await post("sendByReportConfig", { id: job });
    return { message, run: (await runsOf(job))[0] };
  };
  await sendNow(id);
  const former = reportsTo(address)[0]?.link ?? "";
  expect((await demo.openBrowser().get(former)).status).toBe(200);

  demoPerson(demo.state, "referrer").barred = "accountDisabled";
  expect(await sendNow(id)).toMatchObject({
    message: `The report was not sent to ${address}: This account is disabled.`,
    run: { success: false, description: "This account is disabled." },
  });
  expect([reportsTo(address).length, reportsTo("one@nhs.net").length]).toEqual([1, 2]);
  expect((await demo.openBrowser().get(former)).status).toBe(404);

  await save({ ...SFTP, confirmEmail: address });
  await confirm(address);
  expect(await sendNow((await newest()).id)).toMatchObject({ message: undefined, run: { success: true } });
});

test("who sends a report by hand, or sends a former one again, hears that its server doesn't answer", async () => {
  await save({ ...SFTP, sftpIp: "10.24.8.40" });
  await confirm("files@nhs.net");
  const { id: reportConfigId } = await newest();
  const refusal = { success: false, message: "The report was not sent: Nobody answers at 10.24.8.40:22." };
  expect(await post("sendByReportConfig", { id: reportConfigId })).toMatchObject(refusal);
  const [run] = await runsOf(reportConfigId);
  expect(run).toMatchObject({ success: false, manually: true });
  expect(await post("resendReportConfigByRecord", { id: run?.id, reportConfigId })).toMatchObject(refusal);
});

test("after days of sleep one report leaves, up to the latest day that was missed", async () => {
  await save(REPORT);
  await confirm("one@nhs.net");
  const now = dayjs((await newest()).nextSend).add(75, "hour");
  vi.useFakeTimers({ now: now.valueOf(), toFake: ["Date"] });
  sendDueReports(demo.state);
  sendDueReports(demo.state);
  expect(reportsTo("one@nhs.net").map(({ text }) => text)).toEqual([
    expect.stringContaining(`to ${now.format(ISO_DATE)}.csv`),
  ]);
});

/** The table that leaves when somebody sends a new report by hand. */
async function sentReport(reportDataType: ReportDataType, scope: ScheduledReportConfig = {}): Promise<string> {
  await save({ ...REPORT, ...scope, reportDataType });
  await confirm("one@nhs.net");
  await post("sendByReportConfig", { id: (await newest()).id });
  sendDueReports(demo.state);
  return (await demo.openBrowser().get(reportsTo("one@nhs.net")[0]?.link ?? "")).text;
}

test("a group gets nothing more of hospitals and practices that have gone to another one, and all else as before", async () => {
  const { services, organisations } = demo.state;
  const write = (to: "rashes" | "breathing") =>
    new CaseStory(demo.state, Date.now() - HOUR, "newphone", { to, patient: NHS_NUMBERS.usual }).write("Sore.").send();
  const [gone, present] = [write("rashes"), write("breathing")].map(({ consultation }) => `"${consultation.id}"`);
  Object.assign(services.hospitals().find(({ id }) => id === 1) ?? {}, { parentCcg: 3 });
  const scope = { selectedCcgIds: [1, 2], selectedServiceIds: [1, 4], includePatient: true };
  const cases = await sentReport("CompleteIncompleteCases", scope);
  expect([gone, present].map((id = "") => cases.includes(id))).toEqual([false, true]);
  expect(cases.split("\r\n").filter((row) => row.startsWith('"Dermatology"'))).toEqual([
    '"Dermatology","Belongs to another group now","","","","",""',
  ]);

  Object.assign(organisations.find({ kind: "practice", id: 1 }) ?? {}, { ccgIds: [3] });
  Object.assign(organisations.find({ kind: "practice", id: 2 }) ?? {}, { ccgIds: [3, 1] });
  const people = await sentReport("UserReport", { selectedServiceIds: [], selectedPracticeIds: [1, 2] });
  expect(people.match(/^"Abbey Lane Surgery".*/gm)).toEqual([
    expect.stringContaining('"Belongs to another group now"'),
  ]);
  expect(people).toMatch(/^"Brook Street Practice","Clinician/m);
});

test("calls that failed at first are neither call-backs that were taken on nor another service's", async () => {
  const callBack = (patient: string) =>
    new CaseStory(demo.state, Date.now() - HOUR, "newphone", { type: "CALL", to: "rashes", patient }).call(true);
  const taken = callBack(NHS_NUMBERS.usual).claim().consultation;
  const missed = callBack(NHS_NUMBERS.withoutPhone).happens(({ calls }) => calls.leave()).consultation;
  const elsewhere = new CaseStory(demo.state, Date.now() - HOUR, "newphone", {
    ...{ type: "CALL", to: "chestPain", patient: NHS_NUMBERS.usual },
  });
  elsewhere.call().happens(({ calls }) => calls.leave());
  elsewhere.happens(({ calls, requester }) => calls.restart(requester, { specialists: [] }, false));
  const { consultation: answered } = elsewhere.call().claim().hangUp().redirect("For the skin first.", "rashes");
  const text = await sentReport("CallsNotConnectedOnFirstAttempt");
  expect([taken, missed, answered].map(({ id }) => text.includes(`"${id}"`))).toEqual([false, true, false]);
});

test("a service's report by specialist names its own, also for what others have now", async () => {
  const story = new CaseStory(demo.state, Date.now() - HOUR, "newphone", { to: "rashes", patient: NHS_NUMBERS.usual });
  const passedOn = story.write("Sores.").send().redirect("For the heart first.", "chestPain").claim().consultation;
  const rows = (await sentReport("CasesBySpecialist")).split("\r\n");
  expect(rows.find((row) => row.includes(`"${passedOn.id}"`))).toContain('"Samuel Osei","Complete"');
});

test("a case counts for the report on signposting if its referrer has just read where else to turn", async () => {
  const referrer = await demo.signedIn("referrer");
  const choose = async (specialityId: string, pathwayId: string, signpostOutcomeId?: unknown) => {
    const about = { specialityId, pathwayId, signpostOutcomeId: String(signpostOutcomeId ?? "") };
    const forms = (await referrer.post("/consultation/fetchSelectForm", about)).json;
    return { ...forms, ...(await referrer.post("/consultation/availability", about)).json }.signpostOutcomeId;
  };
  const write = async () => {
    const about = { type: "TEXT", practiceId: "1", specialityId: "1", nhsNumber: NHS_NUMBERS.usual };
    return (await referrer.post("/consultation/create", about)).json.call as { id: number };
  };
  const read = await choose("3", "32");
  expect(await choose("1", "", read)).toBe(read);
  const signposted = await write();
  await choose("3", "32");
  await choose("1", "");
  const others = [await write(), await write()];

  const text = await sentReport("VisitsClicksOnSignposting");
  const rows = text.split("\r\n");
  expect(rows.find((row) => row.includes(`"${signposted.id}"`))).toMatch(/"Paediatrics, Behaviour and sleep"$/);
  expect(others.filter(({ id }) => text.includes(`"${id}"`))).toEqual([]);
});

test("a single report whose day is over is not saved as if it were still to come", async () => {
  const day = (days: number) => dayjs().add(days, "day").format(SHOWN_DATE);
  const single = { dateType: "OneTime", sendDate: day(1), fromDate: day(-7), toDate: day(0) } as const;
  await save({ ...REPORT, ...single });
  const stored = await newest();
  vi.useFakeTimers({ now: Number(stored.nextSend), toFake: ["Date"] });
  sendDueReports(demo.state);
  const emails = ["two@nhs.net"];
  expect(await save({ ...stored, emails })).toMatchObject({ error: expect.stringContaining("later day") });
  expect(await save({ ...stored, emails, sendDate: day(1) })).toEqual({ success: true });
});

test.each<[what: string, change: ScheduledReportConfig, isAskedAgain: boolean]>([
  ["another frequency", { cadence: 2 }, false],
  ["another organisation", { selectedServiceIds: [2] }, true],
  ["patients' numbers", { includePatient: true }, true],
  ["another folder", { sftpPath: "/elsewhere" }, true],
  ["another password", { sftpPwd: "hunter3" }, false],
])("after %s its recipient is asked again: %s", async (_what, change, isAskedAgain) => {
  await save(SFTP);
  await confirm("files@nhs.net");
  const stored = await newest();
  expect(stored).toMatchObject({ confirmed: true, sftpPwd: PLACEHOLDER });
  expect(await save({ ...stored, ...change })).toEqual({ success: true });
  expect((await newest()).confirmed).toBe(!isAskedAgain);
  expect((await post("sendByReportConfig", { id: stored.id })).success).toBe(!isAskedAgain);
});

test("nobody confirms what has changed or gone since", async () => {
  await save(REPORT);
  const { id } = await newest();
  const former = mailsTo("one@nhs.net")[0]?.link ?? "";
  await save({ ...REPORT, id, selectedServiceIds: [2] });
  expect((await demo.openBrowser().post(former)).status).toBe(409);
  await post("removeReportConfig", { id });
  expect(await confirm("one@nhs.net")).toBe(409);
});

test("a form that was opened before another manager's change does not undo it", async () => {
  await save({ ...REPORT, includePatient: true });
  const opened = await newest();
  await save({ ...opened, includePatient: false });
  const fields = new URLSearchParams(formEncode({ ...opened, cadence: 2 }));
  const since = { "if-match": `"${opened.version}"` };
  const late = await manager.post("/api/admin/saveReportConfig", fields, since);
  expect(late).toMatchObject({ status: 412, json: { id: opened.id, includePatient: false } });
  expect(await newest()).toMatchObject({ includePatient: false, cadence: 1 });
});

test("a stored password leaves for its own host and user alone", async () => {
  await save(SFTP);
  const stored = await newest();
  const passes = async (change: ScheduledReportConfig) =>
    (await send("/sftpTest/upload", { ...stored, ...change })).success;
  expect(await passes({})).toBe(true);
  expect(await passes({ sftpUsername: "other" })).toBe(false);
  expect(await passes({ sftpIp: "10.0.0.1" })).toBe(false);
  for (const change of [{ sftpUsername: "other" }, { sftpIp: "10.0.0.1" }]) {
    expect(await save({ ...stored, ...change })).toMatchObject({ error: expect.stringContaining("password again") });
  }
  expect(JSON.stringify((await post("reportConfigs", { max: 20 })).items)).not.toMatch(/hunter2|eastvale-demo/);
});

test.each<[object, number]>([
  [{}, 8],
  [{ dateType: ["OneTime"] }, 1],
  [{ reportType: ["UserReport", "UserRating"] }, 2],
  [{ includePatient: true }, 1],
  [{ ccgIds: [2] }, 4],
  [{ nextFrom: "01/01/2090" }, 0],
  [{ nextFrom: "01/01/20__" }, 8],
  [{ lastTo: "01/01/2090" }, 6],
])("the list narrowed by %j has %i reports", async (filter, count) => {
  expect(await post("reportConfigs", filter)).toMatchObject({ count });
});

test("groups bring what a report can go over, whoever looks for them", async () => {
  const { ccgs } = (await post("searchCcgs", { searchKey: "NORTHM" })) as { ccgs: ReportCcg[] };
  expect(ccgs.map(({ name }) => name)).toEqual(["Northmoor ICB"]);
  expect(ccgs[0]?.hospitalDepartments).toContainEqual(
    expect.objectContaining({ name: "Dermatology", hospitalName: "Northmoor General Hospital" }),
  );
  expect(ccgs[0]?.practices).toContainEqual({ id: 1, name: "Abbey Lane Surgery" });
  expect((await manager.get("/api/admin/users/structure")).json.ccgs).not.toEqual([]);
  expect((await manager.get("/api/admin/allHospitals")).status).toBe(403);
  const others = await demo.signedIn("users", "/vornalixAdmin");
  expect((await others.post("/api/admin/reportConfigs")).status).toBe(403);
});

test("each change can be read with its author, and tells no password", async () => {
  await save(SFTP);
  const stored = await newest();
  await save({ ...stored, dateType: "Weeks", sendDay: 7, dateRange: -1, sftpPwd: "hunter3" });
  await post("removeReportConfig", { id: stored.id });
  const search = { type: "Report", isFetchUsers: true, userIds: [], searchKey: "gareth", offset: 0, max: 3 };
  const { json } = await manager.postJson<ConfigurationChangePage>("/api/admin/systemRecordsByType", search);
  const { items, users } = json;
  expect(items.map(({ changeDescription }) => changeDescription)).toEqual([
    `Report ${stored.id}: deleted`,
    `Report ${stored.id}: Frequency: Weeks; Send day: Sunday; Period: previous week; Password changed`,
    `Report ${stored.id}: created`,
  ]);
  expect(users).toContainEqual(expect.objectContaining({ fullname: "Gareth Vaughan" }));
});
