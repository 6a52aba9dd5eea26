/*
 * Drives the referral actions against prepared server answers and checks what reaches the store,
 * the alerts and the callbacks. The chain of creating a referral is run to its end, run while
 * another case is opened, and broken at each of its three requests. The service search is run with
 * a found, an unavailable and a refused answer. Answers are keyed by method and address, so a test
 * can replace one step and keep the others.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { CreateErsReferral, OpenedCompletedCall, SearchForErsService } = LiveCallActions.Actions;

const SEARCH = "post /api/ers/patientServiceSearch";
const CREATE = "post /api/ers/createReferral";
const UPLOAD = "post /api/ers/uploadFile";
const LETTER = "post /api/ers/maintainReferralLetter";

const WRITTEN = { type: "TEXT", status: "ASSIGNED" } as const;
const CASE = { ...WRITTEN, id: 40, patient: { nhsNumber: "9434765919" }, ersServiceLink: { id: 3, serviceId: 77 } };
const OTHER = { ...WRITTEN, id: 41, patient: { nhsNumber: "9434765870" } };

/**
 * The good answer of each step. The upload must answer 201 where the others answer 200.
 */
const CHAIN = {
  [CREATE]: { status: 200, id: "0001 2345" },
  [UPLOAD]: { status: 201, fileLink: "link" },
  [LETTER]: { status: 200 },
};

/**
 * The session already has the role that the steps ask for.
 */
function start(answers: Record<string, unknown>) {
  const page = startWithCase(CASE, answers);
  const ersSession = { businessFunction: "REFERRING_CLINICIAN" };
  page.dispatch({ type: "UserFetched", args: { user: { id: 9 }, ersSession } });
  const callbacks = { success: vi.fn(), error: vi.fn() };
  return { ...page, callbacks };
}

test("a referral is made in three steps, and its reference stays with the case", async () => {
  const { dispatch, callbacks, shown, sent } = start(CHAIN);
  dispatch(CreateErsReferral(callbacks));
  // `CreateErsReferral` returns nothing to await, so the end of the chain is seen by its callback.
  await vi.waitFor(() => expect(callbacks.success).toHaveBeenCalledOnce());
  expect(shown()?.toJS()).toMatchObject({ ersReferral: { status: "completed" }, ersReferralUbrn: "0001 2345" });
  expect(sent(LETTER)).toEqual([{ caseId: 40, ubrn: "0001 2345", fileLink: "link" }]);
});

test("another case that is opened meanwhile has no part in it", async () => {
  // Taken out of the promise so that the test decides when the create request is answered.
  let created = (_answer: unknown): void => {};
  const { dispatch, callbacks, shown, sent } = start({
    ...CHAIN,
    [CREATE]: new Promise((resolve) => {
      created = resolve;
    }),
  });
  dispatch(CreateErsReferral(callbacks));
  // Case 41 is opened while the create request is still pending; the steps that follow must go on
  // sending 40.
  dispatch(OpenedCompletedCall({ call: OTHER }));
  created(CHAIN[CREATE]);
  await vi.waitFor(() => expect(callbacks.success).toHaveBeenCalledOnce());
  expect(sent(UPLOAD)).toEqual([{ caseId: 40, ubrn: "0001 2345" }]);
  expect(shown()?.get("id")).toBe(41);
  expect(shown()?.get("ersReferralUbrn")).toBeUndefined();
  expect(shown()?.get("ersReferral")).toBeUndefined();
});

// The rows are a 422 with a listed cause, a 422 whose text must come out escaped, an unforeseen
// status inside an answer, and a request that fails altogether. The last column is the status
// handed to `error`.
test.each([
  [CREATE, { status: 422, error: { code: "NO_REG_GP_PRACTICE" } }, /registered GP practice.*NO_REG_GP_PRACTICE/s, 422],
  [UPLOAD, { status: 422, error: { code: "PATIENT_ERROR", text: "<b>" } }, /Error PATIENT_ERROR: &lt;b&gt;/, 422],
  [LETTER, { status: 500 }, /finalising the referral letter on e-RS. \(Error Code: 500\)/, 500],
  [UPLOAD, failure(503), /contacting e-RS. \(Error Code: 503\)/, 503],
])("a refusal of %s is told once, and ends the chain", async (address, answer, text, status) => {
  const { dispatch, callbacks, alert } = start({ ...CHAIN, [address]: answer });
  dispatch(CreateErsReferral(callbacks));
  await vi.waitFor(() => expect(callbacks.error).toHaveBeenCalledExactlyOnceWith(status));
  expect(alert()).toMatch(text);
  expect(callbacks.success).not.toHaveBeenCalled();
});

// A refusal stores null, which reads back here as no status at all.
test.each([
  [{ status: 200, foundEntry: {} }, "found", /^$/],
  [{ status: 404 }, undefined, /configured service \(77\) is not available/],
  [{ status: 422, error: { code: "REFERENCE_NOT_FOUND" } }, undefined, /not found in PDS/],
])("the service is open to the patient, or not: %o", async (answer, status, text) => {
  const { dispatch, shown, alert } = start({ [SEARCH]: answer });
  await dispatch(SearchForErsService(vi.fn()));
  expect(shown()?.getIn(["ersReferral", "status"])).toBe(status);
  expect(alert()).toMatch(text);
});
