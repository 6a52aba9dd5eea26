/*
 * Checks how retracting, deleting and rating a case end when the server agrees, refuses, fails or
 * leaves no answer. The prepared server gives one answer to the operation and another to the
 * question how the case stands now, and the tests compare the message and, where it matters, the
 * requests that follow. Retractions are also checked for what they reload, and for leaving a newly
 * answered call alone.
 */
import { expect, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from "../LiveCallActions";
import { PatientListActions } from "../PatientListActions";
import { MessageListActions } from ".";

const { DeleteConsultation, FetchMessages, RateCase, RetractConsultation } = MessageListActions.Actions;
const { RefreshedLiveCall } = LiveCallActions.Actions;
const { FetchPatient } = PatientListActions.Actions;

const LIST = "get /consultation";
const RECORD = "get /patients/consultations/1";

// Each row opens one or two places in turn and names the request that must be repeated. In the
// last row both were opened, and the later one, the list, is reloaded.
test.each([
  ["the patient's record", [FetchPatient({ id: 1 })], RECORD],
  ["a case list", [FetchMessages({ period: "outstanding" })], LIST],
  ["a case list that came after the record", [FetchPatient({ id: 1 }), FetchMessages({ period: "outstanding" })], LIST],
])("a case that was retracted from %s is gone there", async (_place, opening, reloaded) => {
  const { dispatch, requests } = startReferrer({
    "post /consultation/retract": { success: true },
    "get /user/stats": {},
    [LIST]: { cases: [{ id: 12 }], count: 1 },
    [RECORD]: { cases: [{ id: 12 }], count: 1, patient: { id: 100, patient: { id: 1 } } },
  });
  for (const open of opening) await dispatch(open);
  // Opening the place has already sent the same request, so the record is emptied to count only
  // what the retraction causes.
  requests.length = 0;

  await dispatch(RetractConsultation(12));
  // The action does not wait for its reload, so the request may come after it has resolved.
  await vi.waitFor(() => expect(requests.map(([name]) => name)).toContain(reloaded));
});

test("a call that is answered while a case is retracted stays", async () => {
  // Holds the server's answer back until give is called, which leaves time for a call to come in
  // between.
  const { answer, give } = laterAnswer();
  const { dispatch, requests, getState } = startReferrer({
    "post /consultation/retract": answer,
    "get /user/stats": {},
    [LIST]: { cases: [{ id: 12 }], count: 1 },
  });
  await dispatch(FetchMessages({ period: "outstanding" }));
  requests.length = 0;
  // Not awaited, so that call 40 is assigned while the retraction is still under way.
  const retracted = dispatch(RetractConsultation(12));
  await dispatch(RefreshedLiveCall({ call: { id: 40, type: "CALL", status: "ASSIGNED" } }));
  give({ success: true });
  await retracted;
  // The retraction itself succeeded. Only the reload is left out, because the list would push the
  // call off the page.
  expect(requests.map(([name]) => name)).not.toContain(LIST);
  expect(getState().getIn(["livecall", "call", "id"])).toBe(40);
});

/**
 * A sent text case unless told otherwise. The given fields are spread last, so a department of
 * undefined takes the default one away.
 */
const stands = (fields: Partial<CaseRecord>) => ({
  call: { id: 12, type: "TEXT", department: "Cardiology", ...fields },
});
const withAnn = { specialist: { id: 5, name: "Ann Lee" } };
const refused = { success: false };

// The columns are the answer to the retraction, the case as it is found afterwards, the message,
// and whether the list is loaded again. The same refusal gives four different messages, depending
// only on the case that is found.
test.each<[string, unknown, unknown, string, boolean]>([
  [
    "is done, though its answer is lost,",
    failure(),
    stands({ draft: true }),
    "Case 12 has been saved to drafts.",
    true,
  ],
  ["comes after a colleague's", refused, stands({ draft: true }), "Case 12 has been saved to drafts.", true],
  [
    "comes after a claim",
    refused,
    stands(withAnn),
    "Case 12 is with Ann Lee now. It can't be saved to drafts any more.",
    true,
  ],
  [
    "comes after the report",
    refused,
    stands({ ...withAnn, status: "COMPLETED", summary: {} }),
    "Case 12 has been answered by Ann Lee. It can't be saved to drafts any more.",
    true,
  ],
  [
    "comes after its patient was asked instead",
    refused,
    stands({ department: undefined }),
    "Case 12 has gone to its patient. It can't be saved to drafts any more.",
    true,
  ],
  [
    "fails",
    failure(500),
    stands({}),
    "Case 12 could not be saved to drafts. Please refresh the list and try again.",
    false,
  ],
])("a retraction that %s says so, and the list follows", async (_what, answer, found, told, isReloaded) => {
  const { dispatch, requests, getState } = startReferrer({
    "post /consultation/retract": answer,
    "get /consultation/case/12": found,
    "get /user/stats": {},
    [LIST]: { cases: [{ id: 12 }], count: 1 },
  });
  await dispatch(FetchMessages({ period: "outstanding" }));
  requests.length = 0;
  await dispatch(RetractConsultation(12));
  // The message is markup, so its tags are removed before the texts are compared.
  expect(String(getState().getIn(["ui", "showErrorMessage"])).replace(/<[^>]*>/g, "")).toBe(told);
  await vi.waitFor(() => expect(requests.some(([name]) => name === LIST)).toBe(isReloaded));
});

// A deletion whose answer is lost counts as done if the case is not found, or if it is found with
// draft set to false. A case that has a department id was sent, and so was not deleted. Null in
// the third column means that no case is prepared, as a refusal is not looked into.
test.each<[string, unknown, unknown, string | null]>([
  ["is refused", refused, null, "Case : 12 deletion failure"],
  ["fails", failure(500), stands({ draft: true }), "Case : 12 deletion failure"],
  ["is done, though its answer is lost,", failure(), failure(404), null],
  ["leaves a patient's answers, though its own is lost,", failure(), stands({ draft: false }), null],
  ["comes after the case was sent, and is lost,", failure(), stands({ departmentId: 1 }), "Case : 12 deletion failure"],
])("a deletion that %s says so", async (_what, answer, found, told) => {
  const { dispatch, getState } = startReferrer({
    "post /consultation/delete": answer,
    ...(found !== null && { "get /consultation/case/12": found }),
    "get /user/stats": {},
    [LIST]: { cases: [], count: 0 },
  });
  await dispatch(DeleteConsultation(12));
  // Null stands for no message at all: a deletion that worked is not announced.
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(told);
});

// In the last row 4 stars are refused because 2 were given elsewhere. The action still returns
// true and shows nothing, since the case has its rating.
test.each<[string, unknown, unknown, string | null]>([
  ["are refused", refused, stands({}), NOT_COMPLETED],
  ["fail", failure(500), stands({}), NOT_COMPLETED],
  ["arrive, though the answer is lost,", failure(), stands({ rating: 4 }), null],
  ["come after those of another tab", refused, stands({ rating: 2 }), null],
])("stars that %s are asked for again only if there are none", async (_what, answer, found, told) => {
  const { dispatch, getState } = startReferrer({
    "post /consultation/rate": answer,
    "get /consultation/case/12": found,
  });
  expect(await dispatch(RateCase({ id: 12, rating: 4 }))).toBe(told === null);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(told);
});
