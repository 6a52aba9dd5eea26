/*
 * Sends messages through the user's topic and checks what pushMessages makes of them. The action
 * creators are replaced by recorders, so an action shows up as a list of its name and arguments,
 * and dispatch is a mock whose answers a test can choose. The dictation cases also rely on the
 * mark that dictatedCase keeps between messages; a recording message clears it, so each case ends
 * without one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { recordActions, stopClock } from "../../common/actions/fixture";
import { StatsActions } from "../../common/actions/StatsActions";
import { UserActions } from "../../common/actions/UserActions";
import { userTopic } from "../../common/utils/server/liveChannel";
import { claimWizard } from "../actions/caseInWizard";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { pushMessages } from "./pushMessages";

const TOPIC = "/topic/users/7";
const QUESTIONNAIRE = { caseId: 31, patientName: "Ann Bell", nhsNumber: "999-123-4567" };

const dispatched = vi.fn();

/**
 * The handlers are reached by way of userTopic, so the choice of a handler by the message's type
 * is tested too.
 */
function receive(message: { type: string } & Record<string, unknown>): void {
  const handle = userTopic(7, pushMessages({ dispatch: dispatched }))[TOPIC] as (message: unknown) => void;
  handle(message);
}

beforeEach(() => {
  // By default a dispatch resolves to an empty list, which for a transcript means that no field
  // took the words.
  dispatched.mockReset().mockResolvedValue([]);
  recordActions(LiveCallActions.Actions, "RefreshLiveCall", "TranscribedRecording");
  recordActions(MessageListActions.Actions, "LookForNewReport");
  recordActions(StatsActions.Actions, "FetchStats", "EnableBookingInform");
  recordActions(UserActions.Actions, "ResendPatientToAnswerQuestion", "TranscribedSpeech");
});

test.each([
  [{ type: "call", command: "refresh" }, ["RefreshLiveCall", { type: "call", command: "refresh" }]],
  [{ type: "video", caseId: 3 }, ["RefreshLiveCall", { videocall: true }]],
  [{ type: "stats" }, ["FetchStats"], ["LookForNewReport"]],
  [{ type: "bookingInform" }, ["EnableBookingInform"]],
  [{ type: "transcribe", transcript: "a" }, ["TranscribedSpeech", { type: "transcribe", transcript: "a" }]],
])("the message %j leads to %j", async (message, ...actions) => {
  receive(message);
  // Some handlers load the live call actions first, so their dispatch comes only after receive has
  // returned.
  await expect.poll(() => dispatched.mock.calls).toEqual(actions.map((action) => [action]));
});

/**
 * The field lies within an element that has the data-new-case attribute, which is how a dictation
 * into the case is recognised.
 */
const inCase = (): Element => {
  const wizard = document.createElement("section");
  wizard.dataset.newCase = "";
  return wizard.appendChild(document.createElement("input"));
};
const inLetter = (): Element => document.createElement("textarea");

// Each row names the fields that take the words one after another, and may add a step that happens
// before the recording arrives. In the last row claimWizard is called again, so the earlier claim
// no longer holds.
test.each<[what: string, isTaken: boolean, fields: Element[], then?: () => unknown]>([
  ["the case that is being written", true, [inCase()]],
  ["another page of the speaker", false, []],
  ["a letter and the case", false, [inLetter(), inCase()]],
  ["a case that was left for another one since", false, [inCase()], claimWizard],
])("of a dictation into %s the recording goes with the case: %s", async (_what, isTaken, fields, then) => {
  for (const field of fields) {
    // The next dispatch resolves to this field, as if the transcript had been written there.
    dispatched.mockResolvedValueOnce([field]);
    receive({ type: "transcribe", transcript: "Itching" });
    // The handler waits on the same promise and did so first, so the field has been noted when
    // this line continues.
    await dispatched.mock.results.at(-1)?.value;
  }
  then?.();
  dispatched.mockClear();
  receive({ type: "recording", uuid: "a" });
  // The video message gives the poll something to wait for. Once its action has arrived, a
  // recording sent before it would have shown up too, so its absence means that it was ignored.
  receive({ type: "video" });
  const video = [["RefreshLiveCall", { videocall: true }]];
  const recording = [["TranscribedRecording", { type: "recording", uuid: "a" }]];
  await expect.poll(() => dispatched.mock.calls).toEqual(isTaken ? [recording, video] : [video]);
});

// "toString" is inherited by the object of handlers and must not be mistaken for one of them.
test.each(["message", "toString"])('a message of the type "%s" is none of the referrer\'s', (type) => {
  receive({ type });
  expect(dispatched).not.toHaveBeenCalled();
});

test("an expired questionnaire can be sent again, once", async () => {
  stopClock();
  receive({ type: "expired", id: 5, ...QUESTIONNAIRE });
  const resend = page.getByRole("button", { name: "Resend questionnaire link" });
  await userEvent.click(resend);
  expect(dispatched).toHaveBeenCalledWith(["ResendPatientToAnswerQuestion", { id: 5 }]);
  // The notice goes away with the click, so there is no button left to send the link a second
  // time.
  await expect.element(resend).not.toBeInTheDocument();
});

test("a completed questionnaire is one click away", async () => {
  stopClock();
  receive({ type: "questionnaireCompleted", patientId: "12/3", ...QUESTIONNAIRE });
  await userEvent.click(page.getByRole("button", { name: "Go to questionnaire" }));
  // The slash in the patient's id is encoded, so the address still has two parts after its name.
  expect(window.location.hash).toBe("#/patientsReport/12%2F3/31");
});
