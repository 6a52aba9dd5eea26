/*
 * Plays calls through the server's routes, from the request to the report, and checks at each turn
 * what both sides see and hear. Every test starts its own demonstration with the referrer signed
 * in. The helpers create, restart and current act as the referrer's page, while happens plays the
 * people at the other end, and the clock as well: the step "age" makes a call older, so no test
 * waits for minutes to pass. Where the answers show too little, the tests look into demo.state,
 * which the server works on too.
 */
import type { AddressInfo } from "node:net";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { followSpecialistsOnCall } from "../../state/calls/telephoneCalls";
import { toggleOnCall } from "../../state/services/onCall";
import { serviceTopic, userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemoAt } from "../../testing";

const DERMATOLOGY = 1;

let demo: Demo;
let referrer: Browser;

beforeEach(async () => {
  // The outer brackets make this an assignment to the two variables above; without them the line
  // would open a block.
  ({ demo, browser: referrer } = await startDemoAt("/doctor?id=1", "locum"));
});
afterEach(async () => {
  // Closing begins first and is awaited last. The server waits for open connections, and a
  // telephone line is a stream that may still be open, so the connections are cut in between;
  // awaiting at once could hang.
  const closed = demo.app.close();
  demo.app.server.closeAllConnections();
  await closed;
});

/**
 * Asks for a call that the referrer dials, unless the fields say otherwise: they are laid over the
 * defaults, so { callback: "true" } gives a call-back for the same patient and service.
 */
async function create(fields = {}): Promise<CaseRecord> {
  const about = { type: "CALL", specialityId: String(DERMATOLOGY), practiceId: "1", nhsNumber: NHS_NUMBERS.usual };
  return (await referrer.post("/consultation/create", { ...about, ...fields })).json.call as CaseRecord;
}

/**
 * An empty callback leaves the kind of call as it was, so a call-back started again is still one;
 * "true" turns a dialled call into a call-back.
 */
async function restart({ id }: CaseRecord, callback = ""): Promise<CaseRecord> {
  const fields = { consultationId: String(id), callback };
  return (await referrer.post("/consultation/restart", fields)).json.call as CaseRecord;
}

/** What the referrer's page shows after such a message. */
async function current(message = {}): Promise<CaseRecord | null> {
  return (await referrer.post("/consultation/current", message)).json.call as CaseRecord | null;
}

/** Where the call stands after it. */
async function happens(step: string, fields: Record<string, unknown>): Promise<unknown> {
  const texts = Object.entries({ step, ...fields }).map(([name, value]) => [name, String(value)]);
  const { status, json } = await demo.openBrowser().post("/demo/call", Object.fromEntries(texts));
  // A step that succeeds gives the case's status, such as "CALLED", and a refused one the number
  // 400. The step "voice" concerns no case and gives 200.
  return json.status ?? status;
}

const REFUSED = 400;

test("a call goes from its PIN to the report, and each side hears of every turn", async () => {
  const specialist = await demo.signedIn("specialist");
  const heard: string[] = [];
  const listen = (name: string, topic: string) =>
    demo.state.topics.subscribe(topic, ({ type, command }) => {
      // Two types are left out, so that the exact lists below hold the turns of the call alone. A
      // command is added to the name: "referrer completeSummarisation".
      if (type !== "stats" && type !== "message") heard.push([name, command].filter(Boolean).join(" "));
    });
  listen("referrer", userTopic(demoPerson(demo.state, "locum").id));
  listen("specialist", userTopic(demoPerson(demo.state, "specialist").id));
  listen("service", serviceTopic(DERMATOLOGY));
  // Reading empties the list, so each expectation sees just what has come since the one before.
  const news = () => heard.splice(0).join(", ");

  const { id, pin, inboundPhoneNumber, previousConsultations } = await create();
  expect({ inboundPhoneNumber, earlier: previousConsultations?.cases.length }).toEqual({
    inboundPhoneNumber: "01632960501",
    earlier: previousConsultations?.count,
  });
  // Without this, the comparison above would also hold for an empty list, or for no list at all.
  expect(previousConsultations?.count).toBeGreaterThan(0);
  // A PIN that is surely wrong: "000000", or "000001" should the right one happen to be "000000".
  expect(await happens("dial", { pin: pin === "000000" ? "000001" : "000000" })).toBe(REFUSED);
  expect([await current(), news()]).toEqual([null, ""]);

  expect(await happens("dial", { pin })).toBe("CALLED");
  // A PIN serves for one call. The second attempt is refused, and the news below holds the
  // messages of the first alone.
  expect(await happens("dial", { pin })).toBe(REFUSED);
  expect(news()).toBe("referrer, service");
  expect(await current()).toMatchObject({ id, status: "CALLED", numberOfSpecialists: 1, supportsCall: true });

  expect(await happens("take", { id })).toBe("ASSIGNED");
  expect(news()).toBe("specialist, referrer, service");
  expect(await current()).toMatchObject({
    specialist: { name: "Samuel Osei" },
    callRecords: [{ outcome: "Accepted", user: { name: "Samuel Osei" } }],
  });

  expect(await happens("end", { id })).toBe("COMPLETED");
  expect([await current(), news()]).toEqual([null, "specialist, referrer, service"]);
  await specialist.post("/consultation/summary", { id: String(id), outcome: "1", fields_5130: "Rest." });
  expect(news()).toBe("specialist completeSummarisation, referrer completeSummarisation, service");
  expect((await referrer.post("/consultation/rate", { id: String(id), rating: "5" })).json.success).toBe(true);
});

test("a call-back runs out after twenty minutes, and is asked for again", async () => {
  const call = await create({ callback: "true", phoneNumber: "07700900999" });
  expect(await current()).toMatchObject({ callbackPhoneNumber: "07700900999", callbackAnswered: false });
  // The minutes add up: after 20.5 the request still stands, and half a minute more, 21 in all,
  // ends it.
  expect(await happens("age", { id: call.id, minutes: 20.5 }), "somebody may be dialling").toBe("CALLED");
  expect(await happens("age", { id: call.id, minutes: 0.5 })).toBe("TERMINATED");
  expect(await current()).toBeNull();
  const [mail] = demo.state.outbox.list();
  const { username } = demoPerson(demo.state, "locum");
  expect(mail).toMatchObject({ by: "email", to: username, subject: `Case ${call.id}: call not answered` });

  // Starting again must set the time anew, although the case has just been aged by 21 minutes. The
  // default of 0 makes a missing time fail the check.
  const { calledDateTime = 0 } = await restart(call);
  expect(calledDateTime).toBeGreaterThan(Date.now() - 10_000);
  // The referrer's page asks at the last moment, when the request still waits.
  expect(await restart(call)).toMatchObject({ id: call.id, status: "CALLED", callback: true });
  expect(await happens("take", { id: call.id })).toBe("ASSIGNED");
  expect(await current()).toMatchObject({ callbackAnswered: true });
});

test("whoever waits for a call hears once that the last specialist has gone off duty", async () => {
  const { id } = await create({ callback: "true" });
  const heard: unknown[] = [];
  demo.state.topics.subscribe(userTopic(demoPerson(demo.state, "locum").id), (message) => heard.push(message));
  followSpecialistsOnCall(demo.state);
  expect([heard, await current()]).toMatchObject([[], { numberOfSpecialists: 1 }]);
  toggleOnCall(demo.state, demoPerson(demo.state, "specialist"));
  // Run twice after the change, because one message is expected, not one for each run.
  followSpecialistsOnCall(demo.state);
  followSpecialistsOnCall(demo.state);
  expect([heard, await current()]).toMatchObject([[{ type: "call", id }], { numberOfSpecialists: 0 }]);
});

test("whoever waits for several calls back sees the one in which they talk", async () => {
  const older = await create({ callback: "true" });
  const newer = await create({ callback: "true" });
  const direct = await create();
  const shown = async () => (await current())?.id;
  // Of the two call-backs the newer is shown; the direct call doesn't count before its PIN is
  // dialled.
  expect(await shown()).toBe(newer.id);
  expect(await happens("take", { id: older.id })).toBe("ASSIGNED");
  expect(await shown()).toBe(older.id);
  await happens("end", { id: older.id });

  await happens("dial", { pin: direct.pin });
  const latest = await create({ callback: "true" });
  // The call-back asked for last isn't shown, since a call that has been dialled goes before those
  // that still wait.
  expect([latest.callback, await shown()]).toEqual([true, direct.id]);
});

test("a call-back that its specialist never makes runs out, and is everybody's when it is sent in writing", async () => {
  const specialist = await demo.signedIn("specialist", "/specialist");
  // Two ways in which a claimed call-back can lapse. Both functions read id when they are called,
  // so it can be declared below them and change with each round.
  const ends = {
    "its time": () => happens("age", { id, minutes: 2 }),
    "the referrer": () => referrer.post("/consultation/interrupt", { id }),
  };
  let id = "";
  for (const [who, end] of Object.entries(ends)) {
    id = String((await create({ callback: "true" })).id);
    // Fifteen minutes before the claim and 19 after it make 34, well past twenty, so a status of
    // "CALLED" proves that the claim starts the count anew. Two more minutes make 21 since the
    // claim and end it.
    await happens("age", { id, minutes: 15 });
    await specialist.post("/consultation/claim", { id });
    const draft = { id, fields_5130: "Rest." };
    await specialist.post("/consultation/draft", draft);
    expect(await happens("age", { id, minutes: 19 }), "counted from the claim").toBe("CALLED");
    const { calledDateTime = 0 } = (await current()) ?? {};
    expect(calledDateTime, "also by the referrer's page").toBeGreaterThan(Date.now() - 20 * 60_000);
    await end();
    // This is the record that the state itself holds, so the checks below see later changes
    // without looking it up again.
    const consultation = demo.state.cases.withId(Number(id));
    expect(consultation, who).toMatchObject({ stage: "draft", specialist: undefined });
    // The mail is due when the time has run out, not when the referrer gives up. Its subject names
    // the case, so the mail of the first round can't pass for one of the second.
    expect(demo.state.outbox.list()[0]?.subject === `Case ${id}: call not answered`).toBe(who === "its time");

    await referrer.post("/consultation/submitDraft", { id });
    expect(consultation, who).toMatchObject({ isUnclaimed: true });
    await specialist.post("/consultation/claim", { id });
    // The draft saved under the first claim has to outlive the lapse and be there when the case is
    // claimed again.
    expect(consultation?.exchange.draft, "what was prepared").toBeDefined();
  }
});

test("a call that nobody answers is shown to whoever learns of it, and placed again with a new PIN", async () => {
  const first = await create();
  const { id } = first;
  await happens("dial", { pin: first.pin });
  expect(await happens("leave", { id })).toBe("HUNGUP");
  // A call that was hung up is no longer current by itself. It is shown only in answer to a
  // message that names this very case; with another id the answer stays empty.
  expect(await current()).toBeNull();
  expect(await current({ type: "call", id: "1" })).toBeNull();
  expect(await current({ type: "call", id: String(id) })).toMatchObject({
    status: "HUNGUP",
    callRecords: [{ outcome: "Unanswered" }],
  });
  const draft = (await referrer.get(`/consultation/readDraft/${id}`)).json;
  expect(draft.status, "it can go on in writing").toBe("TERMINATED");

  // Each restart gives a PIN of its own. This one waits five minutes without being dialled and is
  // refused after that, while the next works at once.
  const late = await restart(first);
  await happens("age", { id, minutes: 5 });
  expect(await happens("dial", { pin: late.pin })).toBe(REFUSED);
  const last = await restart(first);
  expect(await happens("dial", { pin: last.pin })).toBe("CALLED");
  expect(await restart(first, "true")).toMatchObject({ callback: true, callbackPhoneNumber: expect.any(String) });

  await referrer.post("/consultation/interrupt", { id: String(id) });
  // What began as a call goes on in writing, which changes the type of the case from CALL to TEXT.
  await referrer.post("/consultation/submitDraft", { id: String(id) });
  expect(demo.state.cases.withId(Number(id))).toMatchObject({ type: "TEXT", stage: "outstanding" });
});

test("nobody dials another practice's call, or hears of another service's", async () => {
  const { id } = await create();
  const stranger = await demo.signedIn("forgetful");
  for (const step of ["restart", "interrupt"]) {
    // Restart reads the case from consultationId and interrupt from id, so both names are sent to
    // either.
    const fields = { id: String(id), consultationId: String(id) };
    expect((await stranger.post(`/consultation/${step}`, fields)).status).toBe(403);
  }
  const listeners = ["specialist", "smartcard", "manager", "locum"].filter((who) =>
    demo.state.topics.mayRead(demoPerson(demo.state, who), serviceTopic(DERMATOLOGY)),
  );
  expect(listeners).toEqual(["specialist"]);
});

/** As the page's telephone does. */
async function callFromBrowser({ twilioToken: token = "" }: CaseRecord) {
  // Port 0 lets the system pick a free one, and the check keeps a second line in the same test
  // from listening again.
  if (!demo.app.server.listening) await demo.app.listen({ host: "127.0.0.1", port: 0 });
  const { port } = demo.app.server.address() as AddressInfo;
  const hook = new AbortController();
  // The controller itself serves as the options, because fetch takes its signal from there.
  // Aborting it closes the stream, which the server understands as hanging up.
  const line = await fetch(`http://127.0.0.1:${port}/demo/line?${new URLSearchParams({ token })}`, hook);
  return {
    line,
    async press(digits = "") {
      // One request for each digit, awaited in turn, so that they arrive in the order of the PIN.
      for (const digit of digits) await referrer.post("/demo/line", { token, digit });
    },
    hangUp: () => hook.abort(),
  };
}

test("a call from the browser rings by its own case's PIN, and its line ends with it", async () => {
  const [call, other] = [await create(), await create()];
  const { line, press } = await callFromBrowser(call);
  // The token ties the line to its own case, so the PIN of another one rings nobody.
  await press(other.pin);
  expect(await current()).toBeNull();
  await press(call.pin);
  expect(await current()).toMatchObject({ id: call.id, status: "CALLED" });
  await happens("take", { id: call.id });
  await happens("end", { id: call.id });
  // The text is complete only once the server has closed the stream, so this would wait for ever
  // if the line outlived the call.
  expect((await line.text()).match(/(?<=event: )\w+/g)).toEqual(["connected", "ended"]);

  await happens("voice", { state: "failing" });
  expect((await callFromBrowser(call)).line.status).toBe(503);
  await happens("voice", { state: "off" });
  expect((await create()).twilioToken).toBeUndefined();
});

test("a call for which nobody is left on call is over as soon as it is dialled, and so is its line", async () => {
  const call = await create();
  const { line, press } = await callFromBrowser(call);
  // Taken off duty only now, so that the call is asked for while somebody is on call and finds
  // nobody when it is dialled.
  demoPerson(demo.state, "specialist").onCallByHand = { isOn: false, till: Date.now() + 60_000 };
  await press(call.pin);
  expect(await line.text()).toContain("event: ended");
  expect(await current({ type: "call", id: String(call.id) })).toMatchObject({ status: "HUNGUP" });
});

// Each row gives the end of the title, the status expected, and what happens between dialling and
// hanging up: nothing, or a restart as a call-back, which the closing line must leave alone.
test.each([
  ["takes the case along", "TERMINATED", async () => {}],
  ["leaves the call-back that it has become", "CALLED", (call: CaseRecord) => restart(call, "true")],
])("hanging up in the browser %s", async (_what, status, meanwhile) => {
  const call = await create();
  const { press, hangUp } = await callFromBrowser(call);
  await press(call.pin);
  await meanwhile(call);
  hangUp();
  // The server notices the closed stream some time after the abort. It drops the line and hangs up
  // in one go, so an empty map means that the status can be read.
  await vi.waitFor(() => expect(demo.state.telephone.lines.size).toBe(0));
  expect(demo.state.cases.withId(Number(call.id))?.status).toBe(status);
});
