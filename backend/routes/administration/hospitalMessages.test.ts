/*
 * Follows a hospital's message settings from saving, through confirmation by mail, to the messages
 * that leave for its engine. Settings go through the administrator's routes, cases are written
 * straight into the state by `CaseStory`, and the results are read from the outbox, which holds
 * mails and engine messages alike, newest first. Where a message has to wait, the test itself
 * calls `sendQueuedMessages` to give it its turn.
 */
import { beforeEach, expect, test } from "vitest";
import type {
  HospitalTieMessageConfig,
  TieSettings,
} from "../../../src/js/common/records/administration/HospitalTieMessageConfig";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import { CaseStory } from "../../demo/CaseStory";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { infirmary } from "../../demo/serviceParts";
import { sendQueuedMessages } from "../../state/administration/hospitalMessages/sending";
import { TRIAL_HOST } from "../../state/administration/hospitalMessages/trials";
import { type Browser, type Demo, startDemo } from "../../testing";

const [GENERAL, INFIRMARY] = [1, infirmary.id];
/**
 * All values are texts, as a form sends them.
 */
const ENGINE = { available: "true", ip: "10.1.2.3", port: "2575", confirmEmail: "it@northmoor.test" };

let demo: Demo;
let administrator: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("system", "/vornalixAdmin");
});

/**
 * Sends a complete form: what `fields` leaves out comes from `ENGINE`. After a save with another
 * port, a plain `save()` therefore sets 2575 again.
 */
async function save(fields: Record<string, string> = {}): Promise<TieSettings | undefined> {
  const address = `/api/admin/saveHospitalTieMessageConfig/${GENERAL}`;
  const { json } = await administrator.post(address, { ...ENGINE, ...fields });
  return (json as HospitalTieMessageConfig).config;
}

/**
 * The first entry with a link is the newest; an empty text means that no mail has one.
 */
const newestLink = () => demo.state.outbox.list().find(({ link }) => link)?.link ?? "";
/**
 * Posts from a browser without a session, because whoever receives the mail need not have an
 * account.
 */
const follow = (link: string) => demo.openBrowser().post(link);

/**
 * Takes both steps, and ends with an address to which messages may leave. Later saves must repeat
 * a changed `ip` or `port`, or the confirmation is lost again.
 */
async function confirmEngine(fields?: Record<string, string>): Promise<void> {
  await save({ ...fields, sendEmail: "true" });
  await follow(newestLink());
}

/**
 * Leaves out the mails, which land in the same outbox.
 */
const messages = () => demo.state.outbox.list().filter(({ by }) => by === "engine");

/** To a dermatologist of the general hospital. */
function begin(question = "Sores near the eye."): CaseStory {
  const about = { to: "rashes", patient: NHS_NUMBERS.usual } as const;
  return new CaseStory(demo.state, Date.now(), "newphone", about).write(question).send();
}

test("somebody at the hospital confirms its address, and what the client says of that counts for nothing", async () => {
  const read = async () => (await administrator.get(`/api/admin/getHospitalTieMessageConfig/${GENERAL}`)).json;
  // `toEqual` also shows that there is no `config` before the first save.
  expect(await read()).toEqual({
    ...{ hospitalId: 1, hospitalName: "Northmoor General Hospital", odsCode: "RN101" },
    version: expect.any(Number),
  });

  // The exact comparison below proves that the three claimed fields were dropped.
  const claimed = await save({ confirmed: "true", confirmTime: "now", confirmEmailSendTime: "now" });
  expect(claimed).toEqual({
    ...{ ip: "10.1.2.3", port: "2575", confirmEmail: "it@northmoor.test", notifyEmail: "" },
    ...{ available: true, paused: null, attachmentType: "" },
  });
  // Only asking for the mail brings `confirmed` into the settings, at first as false.
  expect(await save({ sendEmail: "true" })).toMatchObject({
    confirmed: false,
    confirmEmailSendTime: expect.any(String),
  });
  const link = newestLink();
  expect((await demo.openBrowser().get(link)).text).toContain("10.1.2.3, port 2575");
  // Opening the page has confirmed nothing; the post after it does.
  expect(await read()).toMatchObject({ config: { confirmed: false } });
  expect((await follow(link)).status).toBe(200);
  expect(await read()).toMatchObject({ config: { confirmed: true, confirmTime: expect.any(String) } });
  // A code is used up by its confirmation.
  expect((await follow(link)).status).toBe(404);

  // Who is notified of failures isn't part of what was confirmed, but the port is.
  expect(await save({ notifyEmail: "it@northmoor.test" })).toMatchObject({ confirmed: true });
  expect(await save({ port: "2576" })).not.toHaveProperty("confirmed");
});

test.each<Record<string, string>>([{ port: "2576" }, { ip: "10.1.2.4" }, { confirmEmail: "other@northmoor.test" }])(
  "nobody confirms what has changed since: %o",
  async (change) => {
    await save({ sendEmail: "true" });
    const link = newestLink();
    await save(change);
    // 409 and not 404: the code is still known, but the settings it was sent for have changed.
    expect((await follow(link)).status).toBe(409);
    expect(await save(change)).not.toHaveProperty("confirmed");
  },
);

test("settings that somebody has opened before another one paused the messages do not end the pause", async () => {
  await save();
  const path = `/api/admin/getHospitalTieMessageConfig/${GENERAL}`;
  // Taken before the pause, like a form that somebody has left open.
  const { version } = (await administrator.get(path)).json;
  await save({ paused: "true" });
  const address = `/api/admin/saveHospitalTieMessageConfig/${GENERAL}`;
  // This form says nothing of the pause. It must be refused as a whole, and the answer brings the
  // current settings with their version.
  const late = await administrator.post(address, { ...ENGINE, notifyEmail: "a@b" }, { "if-match": `"${version}"` });
  expect(late).toMatchObject({ status: 412, json: { config: { paused: true, notifyEmail: "" } } });
  // With the version from the refusal the next attempt succeeds, so the client needn't read the
  // settings again.
  const since = { "if-match": `"${late.json.version}"` };
  expect((await administrator.post(address, { ...ENGINE, paused: "true" }, since)).status).toBe(200);
});

test("whoever was asked twice can say yes to both mails", async () => {
  await save({ sendEmail: "true" });
  const first = newestLink();
  await save({ sendEmail: "true" });
  // The newer link goes first, to show that using it leaves the older one valid.
  for (const link of [newestLink(), first]) expect((await follow(link)).status).toBe(200);
  expect(await save()).toMatchObject({ confirmed: true });
});

test("reports wait until their hospital has confirmed its address, also a new one", async () => {
  await save({ sendEmail: "true" });
  begin().answer("Aciclovir today.");
  // Nothing has left, but the report isn't lost: it goes out once the address is confirmed.
  expect(messages()).toEqual([]);
  await follow(newestLink());
  sendQueuedMessages(demo.state);
  expect(messages()).toMatchObject([{ to: "10.1.2.3:2575", text: expect.stringContaining("Aciclovir today.") }]);

  // The new port takes the confirmation away, so the second report has to wait and the number of
  // messages stays at 1.
  await save({ port: "2576" });
  begin().answer("Nothing to do.");
  sendQueuedMessages(demo.state);
  expect(messages()).toHaveLength(1);
  await confirmEngine({ port: "2576" });
  sendQueuedMessages(demo.state);
  // The report was answered before this port was confirmed, and yet leaves for it.
  expect(messages()[0]).toMatchObject({ to: "10.1.2.3:2576", text: expect.stringContaining("Nothing to do.") });
});

test("reports and addenda leave for a hospital that has confirmed its address, and a pause only holds them up", async () => {
  await confirmEngine();
  // The report contains the separators of HL7 and a line that looks like the start of a message;
  // neither may change the structure of the real one.
  const story = begin().answer("Aciclovir|today.\nMSH|^~\\&|");
  expect(messages()).toMatchObject([{ to: "10.1.2.3:2575" }]);
  const segments = messages()[0]?.text.split("\n") ?? [];
  // Exactly six segments: the second line of the report has not become a seventh.
  expect(segments.map((segment) => segment.slice(0, 3))).toEqual(["MSH", "EVN", "PID", "PV1", "TXA", "OBX"]);
  expect(segments[0]).toMatch(/^MSH\|\^~\\&\|VORNALIX\|\|TIE\|RN101\|\d{14}\+\d{4}\|\|MDM\^T02\^MDM_T02\|/);
  expect(segments[2]).toMatch(
    /^PID\|1\|\|9434765919\^\^\^NHS\^NH\|\|Ellison\^Margaret\|\|19510412\|F\|\|\|14 Orchard Road, Northmoor\^\^\^\^NM4 2PQ\|/,
  );
  // Each separator is escaped: | as \F\, ^ as \S\, ~ as \R\, the backslash as \E\, & as \T\, and
  // the line break as \.br\.
  expect(segments[5]).toContain("Aciclovir\\F\\today.\\.br\\MSH\\F\\\\S\\\\R\\\\E\\\\T\\\\F\\");

  await save({ paused: "true" });
  story.amend("And look again on Monday.");
  sendQueuedMessages(demo.state);
  expect(messages()).toHaveLength(1);
  await save({ paused: "false" });
  // Called twice, because a message that has left must not leave again.
  sendQueuedMessages(demo.state);
  sendQueuedMessages(demo.state);
  expect(messages()).toHaveLength(2);
  // An addendum travels as T06, a report as T02.
  expect(messages()[0]?.text).toMatch(/MDM\^T06(.|\n)+And look again on Monday/);

  // The patient is changed in the register itself. The next message must leave out address,
  // postcode and phone number, though the earlier ones had the address.
  Object.assign(demo.state.register.find(NHS_NUMBERS.usual) ?? {}, { sensitive: "R" });
  story.amend("Restricted since.");
  sendQueuedMessages(demo.state);
  expect(messages()[0]?.text).toMatch(/Restricted since/);
  expect(messages()[0]?.text).not.toMatch(/Orchard|NM4 2PQ|07700900301/);

  // Unlike a pause, this drops what is answered meanwhile: after the engine is available again the
  // number stays at 3.
  await save({ available: "false" });
  begin().answer("Nothing to do.");
  await save();
  sendQueuedMessages(demo.state);
  expect(messages()).toHaveLength(3);
});

test("an addendum that is sent again names the report to which it was added, not a later one", async () => {
  await confirmEngine();
  // Makes three documents of one case: report 1, its addendum 2, and report 3, which is the latest
  // when the addendum is sent again.
  const { id } = begin()
    .answer("Aciclovir today.")
    .amend("And look again.")
    .ask("Until when?")
    .answer("Monday.").consultation;
  await administrator.get(`/api/admin/sendTieMessage/${id}/T06/${GENERAL}/true`);
  // Counting the segment's name as 0, parts 12 and 13 are the document's own number and that of
  // the document it belongs to.
  const numbers = messages().map(({ text }) => /^TXA.*/m.exec(text)?.[0].split("|").slice(12, 14));
  const addendum = [`${id}-2`, `${id}-1`];
  // Newest first: the repeated addendum, report 3, the addendum, report 1. Both addenda name
  // report 1 as theirs, and the reports name none.
  expect(numbers).toEqual([addendum, [`${id}-3`, ""], addendum, [`${id}-1`, ""]]);
});

test("a message about a deleted case does not leave after the pause", async () => {
  await confirmEngine({ paused: "true" });
  const { consultation } = begin().answer("Aciclovir today.");
  // Removed while its message is still waiting, so the check has to happen when the queue is
  // worked off.
  demo.state.cases.remove(consultation);
  await save({ paused: "false" });
  sendQueuedMessages(demo.state);
  expect(messages()).toEqual([]);
});

test("whoever looks after a hospital's messages is told of one that failed", async () => {
  // No valid IPv4 address has 999 in it, so sending fails. The two addressees stand in one text,
  // separated by a comma.
  await confirmEngine({ ip: "999.1.1.1", notifyEmail: "one@northmoor.test, two@northmoor.test" });
  const { id } = begin().answer("Aciclovir today.").consultation;
  // The outbox is newest first, so the mail to the second addressee comes before the first one's.
  const [second, first] = demo.state.outbox.list().filter(({ subject }) => subject?.includes("failed"));
  expect([first, second]).toMatchObject([{ to: "one@northmoor.test" }, { to: "two@northmoor.test" }]);
  expect(first?.text).toContain(`T02 of case ${id}`);
  expect(messages()).toEqual([]);
});

test("the administrators' audit trail tells who has changed a hospital's connection, and what was sent there", async () => {
  await save();
  await confirmEngine();
  const { id } = begin().answer("Aciclovir today.").consultation;
  // The new address isn't confirmed yet, so the next line saves it once more and confirms it.
  await save({ ip: "999.1.1.1" });
  await confirmEngine({ ip: "999.1.1.1" });
  await administrator.get(`/api/admin/sendTieMessage/${id}/T02/${GENERAL}/true`);
  const trail = async (searchKey: string) => {
    const { json } = await administrator.post<AuditPage>("/api/admin/system/audit", { max: "20", searchKey });
    return json.items.map(({ event, user, payload }) => [event, user?.fullname, payload]);
  };
  const { fullname } = demoPerson(demo.state, "system");
  const hospital = { Hospital: "Northmoor General Hospital" };
  const message = { ...hospital, Message: "T02", caseId: String(id) };
  // Four saves: two made directly and two within `confirmEngine`. Following a link adds no entry.
  expect(await trail("TiE Integration Config")).toEqual(
    Array(4).fill(["tie_integration_config_update", fullname, hospital]),
  );
  // Newest first. The failed attempt was made by hand and names the administrator; the successful
  // one followed from the answer and names nobody.
  expect(await trail("by MLLP")).toEqual([
    ["send_case_by_mllp_failure", fullname, message],
    ["start_send_case_by_mllp", fullname, message],
    ["send_case_by_mllp_success", undefined, message],
    ["start_send_case_by_mllp", undefined, message],
  ]);
});

test("a case's message is sent by hand to its own hospital alone, and not before there is one", async () => {
  const story = begin();
  const { id } = story.consultation;
  // By default the right message goes to the right hospital at once, so each call below shows only
  // what is different about it.
  const send = async (type = "T02", hospital = GENERAL, isAtOnce = true) =>
    (await administrator.get(`/api/admin/sendTieMessage/${id}/${type}/${hospital}/${isAtOnce}`)).json;
  await confirmEngine();

  expect(await send()).toMatchObject({ result: "Not sent", info: expect.stringContaining("no report") });
  story.answer("Aciclovir today.");
  // The answer has sent the first message by itself. The two refusals that follow add none, so the
  // next success makes it 2.
  expect(messages()).toHaveLength(1);
  expect(await send("T06")).toMatchObject({ info: expect.stringContaining("no addendum") });
  expect(await send("T02", INFIRMARY)).toMatchObject({ info: expect.stringContaining("not a case of Eastvale") });
  expect(await send()).toMatchObject({ result: "Sent" });
  expect(messages()).toHaveLength(2);
  // Queued messages count only after the queue has been worked off, hence 2 before and 3 after.
  expect(await send("T02", GENERAL, false)).toMatchObject({ result: "Queued" });
  expect(messages()).toHaveLength(2);
  sendQueuedMessages(demo.state);
  expect(messages()).toHaveLength(3);

  await save({ paused: "true" });
  expect(await send()).toMatchObject({ info: expect.stringContaining("paused") });
  // With another port the confirmation is gone, and then even queueing is refused.
  await save({ port: "2576" });
  expect(await send("T02", GENERAL, false)).toMatchObject({ info: expect.stringContaining("not confirmed") });
});

test("a test takes somebody's case nowhere but to the address that its hospital has confirmed", async () => {
  const { id } = begin().answer("Aciclovir today.").consultation;
  // In these addresses the text "undefined" stands for a patient or case that wasn't chosen.
  const tryOut = async (caseId: unknown, ip: string, { type = "T02", nhsNumber = "undefined" } = {}) => {
    const address = `/api/admin/sendTestTieMessage/${nhsNumber}/${ip}/2575/${type}/${caseId}/true`;
    return (await administrator.post(address)).json.result;
  };
  // Neither the trial host nor an address still unconfirmed may get a real case.
  expect(await tryOut(id, TRIAL_HOST)).toBe("Not sent");
  expect(await tryOut(id, "10.1.2.3")).toBe("Not sent");
  expect(await tryOut("undefined", "10.1.2.3", { nhsNumber: "9000000157" })).toBe("Not sent");
  expect(messages()).toEqual([]);
  // The same case and address as before; only the confirmation is new.
  await confirmEngine();
  expect(await tryOut(id, "10.1.2.3")).toBe("Sent");
  // The T tells the receiver that this isn't a production message; 2.4 is the HL7 version.
  expect(messages()[0]?.text, "nobody is to act on it").toContain("|T|2.4");
  for (const type of ["T02", "T06"]) {
    expect(await tryOut(162314, TRIAL_HOST, { type })).toBe("Sent");
    // An empty case id leaves two slashes in a row in the address, and the route has to match that
    // too.
    for (const none of ["", "undefined"]) expect(await tryOut(none, TRIAL_HOST, { type })).toBe("Sent");
    expect(await tryOut("undefined", TRIAL_HOST, { type, nhsNumber: "9000000157" })).toBe("Sent");
  }
});

test.each(["T02", "T06"])("the default case of a test, and its preview, is about no real patient: %s", async (type) => {
  // A real case with both a report and an addendum, so that either type would have something to
  // show by mistake. Its hospital has confirmed nothing, so the only engine message is the
  // trial's.
  begin().answer("Aciclovir today.").amend("And look again on Monday.");
  const { cookie } = administrator;
  const preview = await demo.app.inject({ url: `/api/admin/showTieMessage/162314/${type}`, headers: { cookie } });
  await administrator.post(`/api/admin/sendTestTieMessage/undefined/${TRIAL_HOST}/2575/${type}/162314/true`);
  // The preview must show the same patient and text as the message that is sent.
  for (const text of [preview.body, messages()[0]?.text ?? ""]) {
    expect(text).toContain("PID|1||9990000018^^^NHS^NH||Patient^Test|");
    expect(text).toMatch(/^OBX.+a test message\.\|/m);
  }
});

test("a message can be read before it is sent", async () => {
  const { id } = begin().answer("Is it < 5 mm?").consultation;
  const { headers, body } = await demo.app.inject({
    url: `/api/admin/showTieMessage/${id}/T02`,
    headers: { cookie: administrator.cookie },
  });
  // As plain text the "<" arrives as it was typed, without being turned into markup.
  expect([headers["content-type"], body]).toEqual(["text/plain; charset=utf-8", expect.stringContaining("< 5 mm")]);
  // The surname contains a separator, which must come out as \S\, and the date has its day first:
  // 01/02/1960 becomes 19600201.
  const typed = { msgType: "T02", surname: "O^Neill", dob: "01/02/1960" };
  for (const [gender, sex] of Object.entries({ other: "O", notstated: "U" })) {
    const { json } = await administrator.post("/api/admin/showMessageByParams", { ...typed, gender });
    // `String.raw` keeps the backslashes for the expression, and "m" lets $ match at the end of
    // the PID line.
    expect(json.content).toMatch(new RegExp(String.raw`PID\|.+\|O\\S\\Neill\|\|19600201\|${sex}$`, "m"));
  }
});

test.each([
  ["GET", "allHospitals"],
  ["GET", "showTieMessage/162314/T02"],
  ["POST", "saveHospitalTieMessageConfig/1"],
] as const)("%s %s is for those who administer the system alone", async (method, path) => {
  // Signs in anew for each person and looks at the status alone, since the answers differ from
  // route to route.
  const status = async (who: string) => {
    const { cookie } = await demo.signedIn(who);
    return (await demo.app.inject({ method, url: `/api/admin/${path}`, headers: { cookie } })).statusCode;
  };
  // This person may configure a commissioning group, which doesn't extend to the system.
  expect(await status("admin")).toBe(403);
  expect(await status("system")).toBe(200);
});
