/*
 * Drives the telephone dialog of a patient record against prepared answers, from asking for a code
 * to saving the number or sending a report to it, and checks the address of a downloaded report.
 * openDialog prepares each test in a fixed order: a patient number in the case, the dialog open, a
 * telephone number typed in. The functions it returns then read the dialog, the saved number and
 * the alert from the store.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../common/actions/fixture";
import type { PdsPatient } from "../../common/records/patients/PdsPatient";
import { persist } from "../../common/utils/store/persistent";
import { laterAnswer, startReferrer } from "./fixture";
import { PatientRecordActions } from "./PatientRecordActions";

const {
  DownloadReportPdfById,
  OpenPatientPhoneEditModal,
  RequestPatientPhoneVerification,
  SavePatientPhoneNumber,
  UpdatePatientPhoneNumber,
  UpdatePatientPhoneVerificationCode,
} = PatientRecordActions.Actions;

/**
 * vi.mock is moved above the imports, before ordinary constants exist; vi.hoisted creates the mock
 * early enough for the factory to use it.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../common/actions/notify", () => ({ notify }));

const REQUEST = "get /patients/requestPhoneVerificationCode";
const SAVE = "post /patients/updateMobilePhoneNumber";
const SEND = "post /patients/setSendPatientReportBySMS";
const NUMBER = "07 700 900 123";
const SAVED = { success: true, patient: { phoneNumber: "07700900123" } };

/** With the dialog open for the patient of the case being built. */
function openDialog(answers: Record<string, unknown>, report = {}) {
  // One mock serves the whole file, so the calls of the test before are wiped first.
  notify.mockClear();
  const page = startReferrer(answers);
  page.tell({ type: "EnteredNHSNumber", args: "9434765919" });
  page.dispatch(OpenPatientPhoneEditModal({ patient: persist<PdsPatient>({ id: 12 }), ...report }));
  page.dispatch(UpdatePatientPhoneNumber(NUMBER));
  const record = () => page.getState().get("patientRecord");
  return {
    ...page,
    // Reads the store at each call, and gives null once the dialog has closed.
    edit: () => record().get("updatingPatientMobileNumber"),
    savedNumber: () => record().get("patient")?.get("phoneNumber"),
    alert: () => String(page.getState().get("ui").get("showErrorMessage") ?? ""),
  };
}

// Each row holds a title, the number, the server's answer, and the parts expected in the notice
// and the alert. An empty notice means that notify isn't called at all. Where the answer is
// undefined, none is prepared for the request.
test.each([
  ["a mobile number is sent a text", NUMBER, { challenge: "c1" }, "sent by text", ""],
  ["a landline is called", "02 079 460 123", { challenge: "c1" }, "called shortly", ""],
  ["without a challenge no code is on its way", NUMBER, {}, "", ""],
  ["a second code takes a minute", NUMBER, failure(409), "", "wait for one minute"],
  ["whoever has died gets none", NUMBER, failure(400, { message: "Recorded as deceased." }), "", "as deceased"],
  ["half a number never reaches the server", "07 700 9__ ___", undefined, "", "invalid"],
])("%s", async (_what, phoneNumber, answer, notice, alert) => {
  const page = openDialog(answer ? { [REQUEST]: answer } : {});
  await page.dispatch(RequestPatientPhoneVerification({ patientRecordId: 12, phoneNumber }));
  expect(notify.mock.calls).toEqual(notice ? [["info", expect.stringContaining(notice)]] : []);
  expect(page.alert()).toContain(alert);
  // The challenge from the answer is kept as the verification, but only in the rows where a code
  // went out.
  expect(page.edit()?.get("verification")).toBe(notice ? "c1" : null);
});

test("the number is the patient's once the server has taken it", async () => {
  const page = openDialog({ [SAVE]: SAVED });
  page.dispatch(UpdatePatientPhoneVerificationCode("123 456"));
  await page.dispatch(SavePatientPhoneNumber(12));
  // The blanks are gone from both entries: "07 700 900 123" is sent as "07700900123" and "123 456"
  // as "123456". The verification is null because this test asked for no code.
  const fields = { patientRecordId: 12, phoneNumber: "07700900123", verificationCode: "123456", verification: null };
  expect(page.requests).toEqual([[SAVE, fields]]);
  expect([page.edit(), page.savedNumber()]).toEqual([null, "07700900123"]);
});

// Three ways to fail with one outcome: success must be there and true, so even an empty answer
// counts as a refusal.
test.each([
  ["a refusal", { success: false }],
  ["an answer that says nothing", {}],
  ["a failure", failure(500)],
])("after %s the number is not kept", async (_what, answer) => {
  const page = openDialog({ [SAVE]: answer });
  await page.dispatch(SavePatientPhoneNumber(12));
  expect(page.alert()).toContain("incorrect or expired");
  expect([page.edit(), page.savedNumber()]).toEqual([null, undefined]);
});

test("a late answer leaves the next patient alone", async () => {
  // The answer is held back until give is called, which leaves room to change patients while the
  // save is under way.
  const { answer, give } = laterAnswer<typeof SAVED>();
  const page = openDialog({ [SAVE]: () => answer });
  const saving = page.dispatch(SavePatientPhoneNumber(12));
  const { LiveCallActions } = await import("./LiveCallActions");
  // Moving the wizard closes the first dialog before its answer has come.
  await page.dispatch(LiveCallActions.Actions.SwitchStep(1));
  expect(page.edit()).toBeNull();
  page.tell({ type: "EnteredNHSNumber", args: "9000000009" });
  page.dispatch(OpenPatientPhoneEditModal({ patient: persist<PdsPatient>({ id: 13 }) }));
  // Only now does the first patient's save succeed, with the second patient's dialog already open.
  give(SAVED);
  await saving;
  // The late answer neither closes the new dialog nor puts the first patient's number into the new
  // case.
  expect(page.edit()).not.toBeNull();
  expect(page.savedNumber()).toBeUndefined();
});

test("a report goes to the number, and the lists are read again", async () => {
  // Sending a report reads the case list again, so that request and the one for the statistics
  // need answers too.
  const page = openDialog(
    { [SEND]: { success: true }, "get /consultation": { cases: [], count: 0 }, "get /user/stats": {} },
    { actionType: "SEND_REPORT", consultationId: 40 },
  );
  await page.dispatch(SavePatientPhoneNumber(12));
  // The order matters: the report is sent before the list is read. Later requests are left out of
  // the comparison.
  expect(page.requests.slice(0, 2)).toMatchObject([
    [SEND, { patientRecordId: 12, consultationId: 40 }],
    ["get /consultation", { outstanding: true, offset: 0 }],
  ]);
  expect(notify).toHaveBeenCalledOnce();
  // A report leaves the case's own number as it was.
  expect(page.savedNumber()).toBeUndefined();
});

test("a report's code stays one value of the address", async () => {
  const page = openDialog({});
  const open = vi.fn();
  Object.assign(window, { open });
  await page.dispatch(DownloadReportPdfById({ code: "a&b=c", p: "1#2" }));
  // Unencoded, "a&b=c" would add a parameter b to the address, and the # in "1#2" would cut it
  // off. As one value each they become a%26b%3Dc and 1%232.
  expect(open).toHaveBeenCalledWith("/consultation/downloadReportPdf?code=a%26b%3Dc&attach=true&p=1%232", "_blank");
});
