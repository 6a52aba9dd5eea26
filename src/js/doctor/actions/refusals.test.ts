/*
 * Checks what a referrer meets when the server turns a request down. The first table runs each
 * operation against a store whose single request answers with a refusal or a failure, and looks
 * for the message, the dialog that was open before, the busy flag and the number of requests. The
 * second table submits the record of a call while the store is told of a live call, and checks
 * which call stays on the screen and whether the reflection does.
 */
import { expect, test } from "vitest";
import { failure } from "../../common/actions/fixture";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { persist, plain } from "../../common/utils/store/persistent";
import { CallListActions } from "./CallListActions";
import { startReferrer } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { MessageListActions } from "./MessageListActions";
import { PatientListActions } from "./PatientListActions";

/**
 * The tables call these creators inside functions, so that every operation is dispatched into the
 * store of its own round.
 */
const messages = MessageListActions.Actions;
const patients = PatientListActions.Actions;

/**
 * Kept as a persistent record, as it is dispatched from here; the second table makes it plain
 * again before it changes fields.
 */
const CASE = persist<CaseRecord>({ id: 12, type: "TEXT", status: "COMPLETED" });
const REPLY = { id: 12, questions: '["And now?"]' };
const NOT_COMPLETED = "Unable to complete your request, please try again";
const REPLY_FAILED = "There was an error sending your reply. Please check all required fields and try again.";

/**
 * Gets the round's own dispatch. Saving a patient record and sharing a previous consultation must
 * also reject, so these two wrap their dispatch in an expectation; the others must resolve, or the
 * awaited operation fails the test. The check of e-mail addresses passes `expect.fail` as its
 * callback, so going on after a refusal fails as well.
 */
type Operation = (dispatch: Dispatch) => Promise<unknown>;

test.each<[string, Operation, string]>([
  [
    "post /consultation/remind",
    (dispatch) => dispatch(messages.SendReminder(12)),
    "The specialist could not be reminded.",
  ],
  [
    "post /consultation/resubmit",
    (dispatch) => dispatch(messages.ResubmitConsultation(12)),
    "Case : 12 re-submission failure",
  ],
  [
    "post /consultation/updateDraftText",
    (dispatch) => dispatch(messages.SaveDraftConsultation({ id: 12, post: true })),
    "Case : 12 could not be sent.",
  ],
  [
    "post /consultation/addAdditionalQuestions",
    (dispatch) => dispatch(patients.AddFurtherQuestion(REPLY)),
    REPLY_FAILED,
  ],
  [
    "post /consultation/emailReport",
    (dispatch) => dispatch(messages.EmailReport({ id: 12, emailAddress: "a@nhs.test" })),
    "There was an e-mail sending the report via e-mail.",
  ],
  [
    "post /patients/delete",
    (dispatch) => dispatch(patients.DeletePatientRecord({ id: 12 })),
    "There was an error removing the patient record.",
  ],
  [
    "post /patients/save",
    (dispatch) => expect(dispatch(patients.SavePatientRecord({ id: 12 }))).rejects.toThrow(),
    "Save patient record failure",
  ],
  [
    "post /consultation/unshareFileInPatientFolder",
    (dispatch) => dispatch(messages.ShareFile({ folderId: 1, fileId: 2, shared: false })),
    NOT_COMPLETED,
  ],
  [
    "post /consultation/shareConsultation",
    (dispatch) =>
      expect(
        dispatch(messages.SharePreviousConsultation({ consultationId: 12, sharedId: 11, share: true })),
      ).rejects.toThrow(),
    NOT_COMPLETED,
  ],
  [
    "post /consultation/verifySecureEmails",
    (dispatch) =>
      dispatch(messages.VerifyExternalSecureEmails({ practiceId: 3, emails: ["a@nhs.test"], callback: expect.fail })),
    NOT_COMPLETED,
  ],
])(
  "%s that is refused or fails says so, and nothing goes on as if it had been done",
  async (request, operate, message) => {
    // An answer that says no, an error with status 500, and a failure without a status: each must
    // end in the same message.
    for (const answer of [{ success: false }, failure(500), failure()]) {
      // A fresh store for each answer, since a message or request left over from the round before
      // would satisfy the checks below.
      const { dispatch, getState, requests } = startReferrer({ [request]: answer });
      // Opened before every operation, even those that have nothing to do with it, so that the
      // check below can tell if a failure closes it.
      dispatch(messages.ShowFurtherQuestionModal(CASE));

      await operate(dispatch);

      // Only contained, not equal, so the message may carry more text around it.
      expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain(message);
      expect(getState().getIn(["messageList", "showAddFurtherQuestion"]), "what was written stays").toBe(true);
      expect(getState().getIn(["ui", "busy"])).toBe(false);
      // A second request would mean that the operation was repeated, or that something followed it
      // in spite of the refusal.
      expect(requests).toHaveLength(1);
    }
  },
);

test.each<[string, isSaved: boolean, shown: Partial<CaseRecord>]>([
  ["was not saved stays as it was written, and so does its call", false, {}],
  ["is saved while another call goes on leaves that one on the screen", true, { id: 13 }],
  ["is saved while its specialist calls again leaves them on the screen", true, { followupCallStatus: "CONNECTED" }],
])("a reflection that %s", async (_what, isSaved, shown) => {
  const { dispatch, getState, requests, tell } = startReferrer({
    "post /consultation/submitRecord": { success: isSaved },
  });
  // The call the store hears of: case 12 itself in the first row, a call with id 13 in the second,
  // and case 12 with a connected follow-up in the third.
  const call = { ...plain<CaseRecord>(CASE), ...shown };
  dispatch(LiveCallActions.Actions.Reflect(CASE));
  // Comes after the reflection has begun and before the record is submitted, so the answer to the
  // submission meets a store that already knows this call.
  tell({ type: "RefreshedLiveCall", args: { call } });
  await dispatch(CallListActions.Actions.SubmitRecord({ id: 12, record: "Ask earlier." }));
  expect(getState().getIn(["livecall", "call", "id"])).toBe(call.id);
  // Left in place only by the failed submission, where what was written is still needed.
  expect(Boolean(getState().getIn(["livecall", "reflectedCall"]))).toBe(!isSaved);
  expect(requests).toHaveLength(1);
});
