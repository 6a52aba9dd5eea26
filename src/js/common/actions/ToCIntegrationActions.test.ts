/*
 * Checks how a practice's ToC settings are loaded, changed, verified and tested against scripted
 * server answers. `start` gives practice 6 its settings unless a test overrides them; the tests
 * then dispatch actions and compare the slice, the requests, the alert and the notices. Several
 * hold an answer back and change the selection or the typed mailbox first, to show that a late
 * answer doesn't land on the wrong settings. The notices are one shared array, emptied before each
 * test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { startAdministrator } from "../../vornalixAdmin/fixture";
import type { ToCSettings } from "../records/practices/PracticeToCIntegrationConfig";
import { failure, laterAnswer } from "./fixture";
import { ToCIntegrationActions } from "./ToCIntegrationActions";
import { UIActions } from "./UIActions";

const { Actions } = ToCIntegrationActions;

const notices: string[] = [];
vi.mock("./notify", () => ({ notify: (_kind: string, text: string) => void notices.push(text) }));
beforeEach(() => {
  // Without this, notices of one test would be counted in the next, since the mock pushes to the
  // same array throughout.
  notices.length = 0;
});

const SETTINGS: ToCSettings = {
  id: 31,
  available: true,
  mailboxConfirm: true,
  pause: false,
  meshMailboxId: "N81906HC001",
  workflowId: "TOC",
  attachmentType: "",
  notifyEmail: "granary@nhs.net",
};
/**
 * Taken out singly because the request bodies expected below hold some of these fields and not the
 * whole settings.
 */
const { meshMailboxId, workflowId, notifyEmail } = SETTINGS;
const GRANARY = { ccgId: 2, practiceId: 6 };
const ABBEY = { ccgId: 2, practiceId: 7 };
const LOAD = "get /api/admin/getPracticeToCIntegrationConfig/";
const VERIFY = "post /api/admin/sendVerifyEmailToMESHMailbox/2";

function start(answers: Record<string, unknown>) {
  // The test's own answers are spread last, so an entry for practice 6 would replace this default.
  const page = startAdministrator({ [`${LOAD}6`]: { ...GRANARY, config: SETTINGS }, ...answers });
  return { ...page, slice: () => page.getState().get("ToCIntegrationConfig") };
}

test("of two practices chosen quickly the later one's settings stand there, whichever answer comes last", async () => {
  const first = laterAnswer();
  const { dispatch, slice } = start({ [`${LOAD}7`]: () => first.answer });
  // Left pending on purpose: practice 6 is chosen and loaded before the answer for 7 is given.
  const choosingFirst = dispatch(Actions.ChangeCurrentPracticeId(ABBEY));
  await dispatch(Actions.ChangeCurrentPracticeId(GRANARY));
  first.give({ ...ABBEY, config: { ...SETTINGS, meshMailboxId: "N81907HC001" } });
  await choosingFirst;
  expect(slice().get("practiceId")).toBe(6);
  // The two practices have different mailbox ids, so this would notice if the late answer had
  // replaced only the settings and not the `practiceId`.
  expect(slice().get("config")?.get("meshMailboxId")).toBe(meshMailboxId);
});

const SAVE = "post /api/admin/savePracticeToCIntegrationConfig/2/6";
/**
 * Each row holds a name, a function making the action, the request expected, its body, the notice
 * when done and the alert when refused. The bodies differ: a save sends four of the fields, pause
 * and restart send none, and disabling sends the whole settings to an address ending in their
 * `id`, 31.
 */
const CHANGES = [
  [
    "save",
    () => Actions.Save({ ...GRANARY, config: { ...SETTINGS, workflowId: "TYPED" } }),
    SAVE,
    { meshMailboxId, workflowId: "TYPED", notifyEmail, available: true },
    "Config has been saved",
    "Saving config data failure!",
  ],
  [
    "pause",
    () => Actions.Pause(GRANARY),
    "post /api/admin/pausePracticeToCIntegration/6",
    undefined,
    "ToC integration has been paused.",
    "Pausing ToC integration is failure!",
  ],
  [
    "restart",
    () => Actions.Restart(GRANARY),
    "post /api/admin/restartPracticeToCIntegration/6",
    undefined,
    "ToC integration has been restarted.",
    "Restart ToC integration is failure!",
  ],
  [
    "disabling",
    () => Actions.Disable({ ccgId: 2, config: SETTINGS }),
    "post /api/admin/disableCcgToCIntegrationConfig/31",
    SETTINGS,
    "Config has been disabled",
    "Disable config failure!",
  ],
  [
    "group's switch",
    () => Actions.SaveCcgConfig({ ccgId: 2, available: false }),
    "post /api/admin/saveCcgToCIntegrationConfig/2",
    { available: false },
    "CCG ToC Config has been saved.",
    "Saving CCG ToC config data failure!",
  ],
] as const;

test.each(CHANGES)("a %s is told when it is done; refused, it changes nothing", async (...change) => {
  const [, action, address, body, done, refused] = change;
  // First a refusal, then a success whose `workflowId` is "NEW", a value that is neither loaded
  // nor typed, so its appearance can only come from the answer.
  const answers = [{ success: false }, { success: true, ...GRANARY, config: { ...SETTINGS, workflowId: "NEW" } }];
  const { dispatch, slice, requests, alert } = start({ [address]: () => answers.shift() });
  await dispatch(Actions.ChangeCurrentPracticeId(GRANARY));
  // An unsaved edit, there to show that a refusal leaves it alone and a success replaces it.
  await dispatch(Actions.UpdateConfig({ key: "workflowId", value: "TYPED" }));
  await dispatch(action());
  // The refusal leads to an alert but no notice, and "TYPED" survives.
  expect([slice().get("config")?.get("workflowId"), alert(), notices]).toEqual(["TYPED", refused, []]);
  await dispatch(action());
  expect([slice().get("config")?.get("workflowId"), notices]).toEqual(["NEW", [done]]);
  // Both attempts go to the same address with the same body, so checking the last request is
  // enough to pin what the successful one sent.
  expect(requests.at(-1)).toEqual([address, body]);
});

test("what somebody else has changed meanwhile stays, and what both have changed is chosen before it is saved", async () => {
  // Compared with the loaded settings, `workflowId` has been changed on both sides, "TYPED" here
  // and "THEIRS" there, while `notifyEmail` has been changed only by the other. So just the first
  // needs a decision.
  const stored = { ...GRANARY, config: { ...SETTINGS, workflowId: "THEIRS", notifyEmail: "new@nhs.net" }, version: 2 };
  // The 412 brings the stored settings with version 2; the save that follows the decision is
  // answered with version 3.
  const answers: unknown[] = [failure(412, stored), { ...stored, success: true, version: 3 }];
  const { dispatch, slice, getState, requests } = start({ [SAVE]: () => answers.shift() });
  await dispatch(Actions.ChangeCurrentPracticeId(GRANARY));
  dispatch(Actions.UpdateConfig({ key: "workflowId", value: "TYPED" }));
  const saving = dispatch(Actions.Save({ ...GRANARY, config: { ...SETTINGS, workflowId: "TYPED" }, version: 1 }));
  // The save now waits for the user. Awaiting `saving` before the prompt is answered would never
  // end, so the test waits for the prompt to appear in the state.
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  // Answering false keeps the other's value, hence "THEIRS" in the body sent next.
  dispatch(UIActions.Actions.HidePrompt(false));
  await saving;
  const body = { meshMailboxId, workflowId: "THEIRS", notifyEmail: "new@nhs.net", available: true };
  expect(requests.at(-1)).toEqual([SAVE, body]);
  // The version must come from the last answer, 3, and not from the 412, as it goes along with the
  // settings on the screen.
  expect([slice().get("config")?.toJS(), slice().get("version")]).toEqual([stored.config, 3]);
});

// The flags are `mailboxValid` and `showMailboxValidError`, in that order. What separates an
// unknown mailbox from a failed attempt is the `error` text: with it the error flag is set and
// there is no alert, without it there is an alert and both flags stay false.
test.each([
  ["found", { success: true }, true, [true, false], ""],
  ["unknown", { success: false, error: "Mailbox error" }, false, [false, true], ""],
  ["not looked for", { success: false }, false, [false, false], "Verification email sent to MESH failure!"],
  ["not reached", failure(500), false, [false, false], "Verification email sent to MESH failure!"],
])("a mailbox that is %s says so", async (_what, answer, success, flags, text) => {
  const { dispatch, slice, alert } = start({ [VERIFY]: answer });
  await dispatch(Actions.ChangeCurrentPracticeId(GRANARY));
  const result = await dispatch(Actions.SendVerificationToMESH({ ccgId: 2, meshMailboxId, workflowId }));
  // Even a 500 resolves to `success: false` instead of rejecting, so a caller can rely on the
  // result alone.
  expect(result).toEqual({ success });
  expect([slice().get("mailboxValid"), slice().get("showMailboxValidError")]).toEqual(flags);
  expect(alert()).toBe(text);
});

test("a mailbox that is found at the second attempt is no longer called unknown", async () => {
  // The first verdict sets the error flag, the second has to clear it as well as set
  // `mailboxValid`; otherwise both would be true at once.
  const answers = [{ success: false, error: "Mailbox error" }, { success: true }];
  const { dispatch, slice } = start({ [VERIFY]: () => answers.shift() });
  const verify = () => dispatch(Actions.SendVerificationToMESH({ ccgId: 2, meshMailboxId, workflowId }));
  await verify();
  await verify();
  expect([slice().get("mailboxValid"), slice().get("showMailboxValidError")]).toEqual([true, false]);
});

test("what comes of a mailbox is not said of the next practice's, nor of another one typed meanwhile", async () => {
  let verdict = laterAnswer();
  // `verdict` is read at each request, which lets the test put a fresh pending answer in its place
  // later on.
  const { dispatch, slice } = start({ [VERIFY]: () => verdict.answer, [`${LOAD}7`]: ABBEY });
  const verify = () => dispatch(Actions.SendVerificationToMESH({ ccgId: 2, meshMailboxId, workflowId }));
  await dispatch(Actions.ChangeCurrentPracticeId(GRANARY));
  const verifying = verify();
  // The mailbox changes while the earlier one is still being verified. The caller is told of the
  // success, but the flag stays false because it would now speak of "OTHER".
  await dispatch(Actions.UpdateConfig({ key: "meshMailboxId", value: "OTHER" }));
  verdict.give({ success: true });
  expect(await verifying).toEqual({ success: true });
  expect(slice().get("mailboxValid")).toBe(false);

  // Loading the practice again brings back the mailbox that is verified next, so this time the
  // verdict applies.
  await dispatch(Actions.ChangeCurrentPracticeId(GRANARY));
  await verify();
  expect(slice().get("mailboxValid")).toBe(true);
  // Has to come before the next `verify`, which would otherwise get the answer already given.
  verdict = laterAnswer();
  const verifyingLate = verify();
  await dispatch(Actions.ChangeCurrentPracticeId(ABBEY));
  // Choosing another practice clears the flag at once, before the outstanding verdict arrives.
  expect(slice().get("mailboxValid")).toBe(false);
  verdict.give({ success: false, error: "Mailbox error" });
  await verifyingLate;
  // The late verdict belongs to the former practice's mailbox, so it must not mark this one's as
  // unknown.
  expect(slice().get("showMailboxValidError")).toBe(false);
});

// Success and a refusal with a `message` are both told as notices. A refusal with an `error` gives
// no notice and sets the flag for an unknown mailbox instead.
test.each([
  [{ success: true }, [`Testing ToC report has been sent to mailBox: ${meshMailboxId}`], false],
  [{ success: false, message: "No room" }, ["ToC report could not be sent to mailBox: No room"], false],
  [{ success: false, error: "Mailbox error" }, [], true],
])("a test report answered with %j says so", async (answer, told, isUnknown) => {
  const { dispatch, slice, requests } = start({ "post /api/admin/sendToCMessage": answer });
  const message = { practiceId: 6, meshMailboxId, workflowId, notifyEmail, nhsNumber: "9990007004" };
  await dispatch(Actions.SendTestMessage({ ...message, params: { firstName: "Alice", nhsNumber: "" } }));
  // `params` carries an empty `nhsNumber`, yet the number of the message itself is sent: the
  // message's own fields win over those in `params`.
  expect(requests).toEqual([["post /api/admin/sendToCMessage", { firstName: "Alice", ...message }]]);
  expect([notices, slice().get("showMailboxValidError")]).toEqual([told, isUnknown]);
});

// A refusal and a server failure both come back as undefined, and neither raises an alert, so the
// caller has to deal with a patient who isn't found.
test.each([
  [{ success: true, patient: { nhsNumber: "9990007004" } }, { nhsNumber: "9990007004" }],
  [{ success: false }, undefined],
  [failure(500), undefined],
])("a patient is looked up without a word: %j", async (answer, found) => {
  // The ampersand and the apostrophe are there to show that such characters reach the request
  // unchanged.
  const details = { firstName: "Ann & Jo", surname: "O'Neil", birthday: "19480211", gender: "female" };
  const { dispatch, requests, alert } = start({ "get /patients/profile": answer });
  expect(await dispatch(Actions.verifyPDS(details))).toEqual(found);
  expect(requests).toEqual([["get /patients/profile", details]]);
  expect(alert()).toBe("");
});
