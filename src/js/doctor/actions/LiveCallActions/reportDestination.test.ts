/*
 * Covers the three requests around the report's destination: storing the chosen mailbox, checking
 * typed addresses and sending the e-mails again. The tests run the real handlers against a pretend
 * server and read the state, the recorded requests or the mocked notify. For an assistant the
 * question is whether the mailbox is stored at once or the clinician is asked for first.
 */
import { expect, test, vi } from "vitest";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { UserRecord } from "../../../common/records/people/UserRecord";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const {
  PreSelectConsultationOption,
  ResendExternalCaseEmails,
  UpdateSummaryMailboxWithSelectOption,
  VerifySecureEmails,
} = LiveCallActions.Actions;

/**
 * Vitest moves vi.mock above the imports, so the function its factory uses must be hoisted too, or
 * it would not exist yet.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../../common/actions/notify", () => ({ notify }));

const ASSISTANT: UserRecord = {
  user: { id: 7, username: "amelia", practices: [{ id: 3, name: "Elm Surgery", isDoctorAssistant: true }] },
  currentPracticeId: 3,
};

// The last row has no clinician either, but the case comes from a question, and that is enough for
// the mailbox to be stored.
test.each<[string, UserEntry | null, stored: boolean, fromQuestion?: boolean]>([
  ["nobody yet", null, false],
  ["a clinician", { id: 8 }, true],
  ["a name that is no account", { id: "" }, false],
  ["nobody, from what a patient has answered them", null, true, true],
])("an assistant who writes for %s", async (_whom, clinician, stored, fromQuestion) => {
  const { dispatch, getState, tell } = startReferrer({
    "get /consultation/createPatientFolder": { folder: { id: 9 } },
  });
  dispatch({ type: "UserFetched", args: ASSISTANT });
  if (fromQuestion) tell({ type: "EditQuestionConsultation", args: { id: 40, step: 2, fromQuestion } });
  if (clinician) tell({ type: "SelectDoctorToAssistant", args: clinician });
  dispatch(PreSelectConsultationOption("callBack"));
  await dispatch(UpdateSummaryMailboxWithSelectOption({ mailbox: "elm@nhs.net", decision: "ReferrerPractice" }));
  const newCall = getState().getIn(["livecall", "newCall"]);
  // Exactly one of the two must happen: the mailbox is stored, or the window that asks for the
  // clinician opens. If both did, the choice would have gone through before the question was
  // answered.
  expect(newCall.get("summaryMailbox")).toBe(stored ? "elm@nhs.net" : undefined);
  expect(Boolean(newCall.get("showAssistantRecheckModal"))).toBe(!stored);
});

const ADDRESS = "post /consultation/verifySecureEmails";

// The middle column is a part of the expected confirmation; undefined means that none may be
// shown.
test.each<[object, confirmation: string | undefined, isPassed: boolean]>([
  [{ success: true }, undefined, true],
  [{ success: false, message: "missing practice email" }, "without report destination email", false],
  [{ success: false, message: "invalid email" }, "not from a secure NHS domain", false],
])("typed addresses that are answered with %j", async (answer, confirmation, isPassed) => {
  const callback = vi.fn();
  const { dispatch, getState, requests } = startReferrer({ [ADDRESS]: answer });
  const check = { practiceId: 3, selectedPracticeId: null, emails: ["eye@nhs.net"] };
  await dispatch(VerifySecureEmails({ ...check, callback }));
  // The callback stays in the browser: the request holds the three fields of the check and nothing
  // else.
  expect(requests).toEqual([[ADDRESS, check]]);
  // A caller goes on from the callback, so a refused address must not reach it.
  expect(callback).toHaveBeenCalledTimes(isPassed ? 1 : 0);
  const shown = getState().getIn(["ui", "showConfirmation"]);
  expect(shown ? String(shown.get("message")) : undefined).toEqual(
    confirmation && expect.stringContaining(confirmation),
  );
});

test("e-mails that are sent again are told of", async () => {
  const { dispatch } = startReferrer({ "post /consultation/resendExternalCaseEmails": { success: true } });
  await dispatch(ResendExternalCaseEmails({ id: 70 }));
  // The mock is shared by the tests above, so this also expects that none of their calls to notify
  // are still counted.
  expect(notify).toHaveBeenCalledExactlyOnceWith("success", expect.stringContaining("has been resent"), {
    key: "resend-external-case-emails",
    corner: "topRight",
  });
});
