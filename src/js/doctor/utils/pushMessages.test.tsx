import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { recordActions } from "../../common/actions/fixture";
import { StatsActions } from "../../common/actions/StatsActions";
import { UserActions } from "../../common/actions/UserActions";
import { userTopic } from "../../common/utils/liveChannel";
import { LiveCallActions } from "../actions/LiveCallActions";
import { pushMessages } from "./pushMessages";

const TOPIC = "/topic/users/7";
const QUESTIONNAIRE = { caseId: 31, patientName: "Ann Bell", nhsNumber: "999-123-4567" };

const dispatched = vi.fn();

function receive(message: { type: string } & Record<string, unknown>): void {
  const handle = userTopic(7, pushMessages({ dispatch: dispatched }))[TOPIC] as (message: unknown) => void;
  handle(message);
}

beforeEach(() => {
  dispatched.mockReset();
  recordActions(LiveCallActions.Actions, "RefreshLiveCall", "TranscribedRecording");
  recordActions(StatsActions.Actions, "FetchStats", "EnableBookingInform");
  recordActions(UserActions.Actions, "ResendPatientToAnswerQuestion", "TranscribedSpeech");
});

test.each([
  [{ type: "call", command: "refresh" }, ["RefreshLiveCall", { type: "call", command: "refresh" }]],
  [{ type: "video", caseId: 3 }, ["RefreshLiveCall", { videocall: true }]],
  [{ type: "stats" }, ["FetchStats"]],
  [{ type: "bookingInform" }, ["EnableBookingInform"]],
  [{ type: "transcribe", transcript: "a" }, ["TranscribedSpeech", { type: "transcribe", transcript: "a" }]],
  [{ type: "recording", uuid: "a" }, ["TranscribedRecording", { type: "recording", uuid: "a" }]],
])("the message %j leads to %j", async (message, action) => {
  receive(message);
  await expect.poll(() => dispatched.mock.calls).toEqual([[action]]);
});

test.each(["message", "toString"])('a message of the type "%s" is none of the referrer\'s', (type) => {
  receive({ type });
  expect(dispatched).not.toHaveBeenCalled();
});

test("an expired questionnaire can be sent again, once", async () => {
  receive({ type: "expired", id: 5, ...QUESTIONNAIRE });
  const resend = page.getByRole("button", { name: "Resend questionnaire link" });
  await userEvent.click(resend);
  expect(dispatched).toHaveBeenCalledWith(["ResendPatientToAnswerQuestion", { id: 5 }]);
  await expect.element(resend).not.toBeInTheDocument();
});

test("a completed questionnaire is one click away", async () => {
  receive({ type: "questionnaireCompleted", patientId: "12/3", ...QUESTIONNAIRE });
  await userEvent.click(page.getByRole("button", { name: "Go to questionnaire" }));
  expect(window.location.hash).toBe("#/patientsReport/12%2F3/31");
});
