/*
 * Checks that hospital settings and messages come out right when the server's answers are late,
 * refused or lost. Each test hands `start` its answers keyed by method and address, dispatches
 * actions, then looks at the state slice, the requests sent, the alert and the notices. An answer
 * given as a function is worked out when its request is made, so a test can hold one back or give
 * different ones in turn. Notices are gathered in one array shared by the tests and emptied before
 * each.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { startAdministrator } from "../../vornalixAdmin/fixture";
import type { TieSettings } from "../records/administration/HospitalTieMessageConfig";
import { failure, laterAnswer } from "./fixture";
import { TiEIntegrationActions } from "./TiEIntegrationActions";

const { ChangeCurrentHospitalId, FetchHospitals, Save, SendMessage, SendTestMessage, ShowMessageByParams, Update } =
  TiEIntegrationActions.Actions;

const notices: string[] = [];
// Vitest lifts this call above the imports, yet the factory may name `notices`, since the array is
// only touched when a notice is told. The kind is dropped, so the tests compare texts alone.
vi.mock("./notify", () => ({ notify: (_kind: string, text: string) => void notices.push(text) }));
beforeEach(() => {
  // Emptied in place, because the mock goes on pushing to this same array.
  notices.length = 0;
});

/**
 * `requireLoginToSeeAttachment` is left out, so it counts as undefined wherever a test doesn't add
 * it.
 */
const SETTINGS: TieSettings = {
  available: true,
  paused: false,
  ip: "10.0.0.1",
  port: "2575",
  attachmentType: "THUMBNAIL",
  notifyEmail: "",
  confirmEmail: "it@nhs.net",
};
const LOAD = "get /api/admin/getHospitalTieMessageConfig/";
const SAVE = "post /api/admin/saveHospitalTieMessageConfig/";

const envelope = (hospitalId: number, config = SETTINGS) => ({ hospitalId, hospitalName: `No ${hospitalId}`, config });

function start(answers: Record<string, unknown>) {
  const page = startAdministrator(answers);
  // `slice` is a function because the state is immutable: a slice fetched before a dispatch would
  // not show what the dispatch changed.
  return { ...page, slice: () => page.getState().get("TiEIntegrationConfig") };
}

test("of two hospitals chosen quickly the later one's settings stand there, whichever answer comes last", async () => {
  const first = laterAnswer();
  const { dispatch, slice, alert } = start({
    [`${LOAD}4`]: () => first.answer,
    [`${LOAD}5`]: envelope(5),
    [`${LOAD}6`]: failure(500),
  });
  // Not awaited: the answer for 4 is held back until 5 has been chosen and loaded, so it arrives
  // last and must be dropped.
  const choosingFirst = dispatch(ChangeCurrentHospitalId(4));
  await dispatch(ChangeCurrentHospitalId(5));
  first.give(envelope(4));
  await choosingFirst;
  expect(slice().get("selectedHospitalId")).toBe(5);

  await dispatch(ChangeCurrentHospitalId(6));
  // Choosing clears the former selection before anything is loaded, so a failed load leaves null
  // and not 5, whose settings would otherwise pass for those of 6.
  expect(slice().get("selectedHospitalId"), "nobody's").toBeNull();
  expect(alert()).toBe("Fetch config data failure!");
});

const saved = {
  selectedHospitalId: 4,
  config: { ...SETTINGS, sendEmail: true },
  successMsg: "IP address has been updated.",
};

test("what was saved becomes what is stored, and is told", async () => {
  // `confirmed` occurs only in the save's answer, so finding it in `originalConfig` proves that
  // the answer was stored and not what had been sent.
  const answer = envelope(4, { ...SETTINGS, confirmed: false });
  const { dispatch, slice, requests } = start({ [`${LOAD}4`]: envelope(4), [`${SAVE}4`]: answer });
  await dispatch(ChangeCurrentHospitalId(4));
  await dispatch(Save(saved));
  expect(requests.at(-1)).toEqual([`${SAVE}4`, saved.config]);
  expect(slice().get("originalConfig")?.get("confirmed")).toBe(false);
  expect(notices).toEqual(["IP address has been updated.", "Confirmation email sent."]);

  // An empty `successMsg` and `sendEmail: false` each suppress one notice, so the count stays at
  // the two of the first save.
  await dispatch(Save({ ...saved, config: { ...SETTINGS, sendEmail: false }, successMsg: "" }));
  expect(notices, "nothing to tell").toHaveLength(2);
});

// A refusal comes as an ordinary answer with `success: false`, the other case as an error status;
// both must end in the same alert.
test.each([
  ["refused", { success: false }],
  ["not answered", failure(500)],
])("a save that is %s keeps what was typed", async (_how, answer) => {
  const { dispatch, slice, alert } = start({ [`${LOAD}4`]: envelope(4), [`${SAVE}4`]: answer });
  await dispatch(ChangeCurrentHospitalId(4));
  dispatch(Update({ key: "ip", value: "10.0.0.2" }));
  await dispatch(Save(saved));
  expect(slice().get("config")?.get("ip")).toBe("10.0.0.2");
  expect(slice().get("originalConfig")?.get("ip")).toBe("10.0.0.1");
  expect([alert(), notices]).toEqual(["Fetch config data failure!", []]);
});

test("what somebody else has saved meanwhile stays when something else is saved", async () => {
  const stored = envelope(4, { ...SETTINGS, paused: true, notifyEmail: "other@nhs.net" });
  // The first save meets a 412 that carries the stored settings, the second is accepted. The order
  // matters, as each request shifts one answer off.
  const answers: unknown[] = [failure(412, stored), envelope(4, { ...SETTINGS, available: false })];
  const { dispatch, requests } = start({ [`${LOAD}4`]: envelope(4), [`${SAVE}4`]: () => answers.shift() });
  await dispatch(ChangeCurrentHospitalId(4));
  dispatch(Update({ key: "available", value: false }));
  await dispatch(Save({ ...saved, config: { ...SETTINGS, available: false, sendEmail: false } }));
  // The repeated save joins both sides: `available: false` was changed here, while `paused: true`
  // and the other address come from the stored settings, although this save's own config still had
  // their old values.
  expect(requests.at(-1)).toEqual([`${SAVE}4`, { ...stored.config, available: false, sendEmail: false }]);
});

test("what is typed during a save stays there, unsaved", async () => {
  const answer = laterAnswer();
  const { dispatch, slice } = start({ [`${LOAD}4`]: envelope(4), [`${SAVE}4`]: () => answer.answer });
  await dispatch(ChangeCurrentHospitalId(4));
  // Typed before the save, so it belongs to the settings `Save` remembers as the former ones and
  // isn't put back afterwards as a newer edit.
  dispatch(Update({ key: "port", value: "2576" }));
  const saving = dispatch(Save(saved));
  // Typed while the answer is outstanding. `notifyEmail` now differs from the former "", so it is
  // applied again over the fetched answer, and `originalConfig` still has "".
  dispatch(Update({ key: "notifyEmail", value: "it@nhs.net" }));
  answer.give(envelope(4, { ...SETTINGS, port: "2576", confirmed: false }));
  await saving;
  expect(slice().get("config")?.toJS()).toMatchObject({ port: "2576", notifyEmail: "it@nhs.net", confirmed: false });
  expect(slice().get("originalConfig")?.toJS()).toMatchObject({ port: "2576", notifyEmail: "" });
  // Speaks of the email address alone: the port is stored by now and no longer counts as a change.
  expect(slice().get("saveSuccessInfo")).toBe("Email address(es) have been updated.");
});

test("a save's answer stays away when another hospital has been chosen meanwhile", async () => {
  const answer = laterAnswer();
  const { dispatch, slice } = start({
    [`${LOAD}4`]: envelope(4),
    [`${LOAD}5`]: envelope(5),
    [`${SAVE}4`]: () => answer.answer,
  });
  await dispatch(ChangeCurrentHospitalId(4));
  const saving = dispatch(Save(saved));
  // From here on the save's claim to the screen is outdated, so its answer must not bring hospital
  // 4 back.
  await dispatch(ChangeCurrentHospitalId(5));
  answer.give(envelope(4));
  await saving;
  expect(slice().get("selectedHospitalId")).toBe(5);
  // The save did succeed, so it is told even though its settings are no longer shown.
  expect(notices[0]).toBe(saved.successMsg);
});

test.each([
  ["10.0.0.2", "25/12/2026 09:00", "", ["IP address has been updated.", "Confirmation email sent."]],
  ["10.0.0.2", undefined, "Fetch config data failure!", []],
  ["10.0.0.1", "25/12/2026 09:00", "Fetch config data failure!", []],
])(
  "without an answer, a save counts once the server has %s, and has asked for its confirmation at %s",
  async (...how) => {
    const [ip, confirmEmailSendTime, alerted, told] = how;
    // The first is read when the hospital is chosen, the second when the lost save is looked up.
    const stored = [envelope(4), envelope(4, { ...SETTINGS, ip, confirmEmailSendTime })];
    const { dispatch, alert } = start({ [`${LOAD}4`]: () => stored.shift(), [`${SAVE}4`]: failure() });
    await dispatch(ChangeCurrentHospitalId(4));
    await dispatch(Save({ ...saved, config: { ...saved.config, ip: "10.0.0.2" } }));
    expect([alert(), notices]).toEqual([alerted, told]);
  },
);

const TRAIL = "post /api/admin/system/audit";

// Success is told only if the trail gains a success entry for this message; a new failure entry
// leads to the alert.
test.each([
  ["success", "", ["Sent - T02 of case 70"]],
  ["failure", "Send message failure!", []],
])("without an answer, a message went as the audit trail tells: with %s", async (outcome, alerted, told) => {
  const payload = { caseId: "70", Hospital: "No 4", Message: "T02" };
  // An older success with the very same payload. It must not be taken for the message sent now,
  // which the failure row would show.
  const items: object[] = [{ id: 1, event: "send_case_by_mllp_success", payload }];
  const { dispatch, alert } = start({
    [`${LOAD}4`]: envelope(4),
    // A copy for each request, since the `unshift` below would otherwise also change the list
    // handed out before the sending.
    [TRAIL]: () => ({ items: [...items] }),
    "get /api/admin/sendTieMessage/70/T02/4/true": () => {
      items.unshift({ id: 2, event: `send_case_by_mllp_${outcome}`, payload });
      return failure();
    },
  });
  // Needed for the trail to match: an entry's `Hospital` is compared with the selected hospital's
  // name, here "No 4".
  await dispatch(ChangeCurrentHospitalId(4));
  await dispatch(SendMessage({ caseId: 70, msgType: "T02", hospitalId: 4, immediately: true }));
  expect([alert(), notices]).toEqual([alerted, told]);
});

// The trail tells of a message once it has left, so for a queued one the user is told of the doubt
// instead of a failure.
test("without an answer, nobody knows whether a message is in the send queue", async () => {
  const { dispatch, alert } = start({ [TRAIL]: {}, "get /api/admin/sendTieMessage/70/T02/4/false": failure() });
  await dispatch(SendMessage({ caseId: 70, msgType: "T02", hospitalId: 4, immediately: false }));
  expect(alert()).toContain("may be in the send queue");
});

test("messages go by addresses that have every part, and tell what became of them", async () => {
  const answer = { result: "Sent", info: "<b>T02</b>" };
  const test = "post /api/admin/sendTestTieMessage";
  // A slash within a case id is encoded, and an empty or absent part becomes the word "undefined",
  // so that the later parts keep their places. A login setting of false stays "false".
  const { dispatch, requests } = start({
    [`${LOAD}4`]: envelope(4, { ...SETTINGS, requireLoginToSeeAttachment: false }),
    [TRAIL]: {},
    "get /api/admin/sendTieMessage/1%2F2/T06/4/true": answer,
    [`${test}/undefined/10.0.0.1/2575/T02/162314/undefined`]: answer,
    [`${test}/undefined/a%20b/undefined/T06/undefined/false`]: "",
  });
  const address = { ip: "10.0.0.1", port: "2575" };
  await dispatch(SendMessage({ caseId: "1/2", msgType: "T06", hospitalId: 4, immediately: true }));
  await dispatch(SendTestMessage({ ...address, caseId: "162314", msgType: "T02", params: {} }));
  // The last part of a test message's address comes from the selected hospital's settings:
  // "undefined" before this choice, "false" after it.
  await dispatch(ChangeCurrentHospitalId(4));
  const params = { surname: "Frost" };
  await dispatch(SendTestMessage({ ip: "a b", port: "", nhsNumber: "", msgType: "T06", params }));
  expect(requests.at(-1)?.[1]).toEqual(params);
  // Three messages but two notices, as the empty answer to the last one gives nothing to tell.
  expect(notices).toEqual(["Sent - <b>T02</b>", "Sent - <b>T02</b>"]);
});

// The message that isn't immediate gets the plain failure text here, because a 500 is an answer,
// unlike a lost connection. Only the preview uses the server's own words, with the final full stop
// replaced: "No patient 9434765919." becomes "No patient 9434765919!".
test.each([
  ["Fetch Hospitals data failure!", FetchHospitals(), "get /api/admin/allHospitals"],
  [
    "Send message failure!",
    SendMessage({ caseId: 1, msgType: "T02", hospitalId: 4, immediately: false }),
    "get /api/admin/sendTieMessage/1/T02/4/false",
  ],
  [
    "Send test message failure!",
    SendTestMessage({ nhsNumber: "9", ip: "h", port: "1", msgType: "T02", params: {} }),
    "post /api/admin/sendTestTieMessage/9/h/1/T02/undefined/undefined",
  ],
  ["No patient 9434765919!", ShowMessageByParams({}), "post /api/admin/showMessageByParams"],
])("%s", async (text, action, request) => {
  const { dispatch, alert } = start({ [TRAIL]: {}, [request]: failure(500, { message: "No patient 9434765919." }) });
  await dispatch(action);
  expect(alert()).toBe(text);
});

test("a preview is shown as text, one segment a line, or its window is asked for", async () => {
  const pre = { textContent: "" };
  const body = { append: vi.fn() };
  // The first call yields a window, the second null, which is what browsers return when a pop-up
  // is blocked.
  const open = vi
    .fn()
    .mockReturnValueOnce({ document: { createElement: () => pre, body } })
    .mockReturnValueOnce(null);
  const { dispatch, requests, alert } = start({
    "post /api/admin/showMessageByParams": { content: "MSH|<b>\rPID|1" },
  });
  window.open = open;
  await dispatch(ShowMessageByParams({ surname: "Frost", msgType: "T06" }));
  // The T06 passed in is overridden: a preview is requested as T02.
  expect(requests).toEqual([["post /api/admin/showMessageByParams", { surname: "Frost", msgType: "T02" }]]);
  expect(body.append).toHaveBeenCalledWith(pre);
  // Carriage returns, which separate the segments, become line feeds, and `<b>` stays literal
  // because it is set as text.
  expect(pre.textContent).toBe("MSH|<b>\nPID|1");
  expect(alert()).toBe("");

  await dispatch(ShowMessageByParams({ surname: "Frost" }));
  expect(alert()).toContain("Please allow pop-up windows");
});
