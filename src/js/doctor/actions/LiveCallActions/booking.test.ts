/*
 * Runs the booking of calls, video calls and Live Chats against a store with prepared server
 * answers. Most cases start from a wizard that already holds Anne's case, then make the server
 * refuse, fail or answer late. What is checked is the step the wizard ends on, the reason a caller
 * is given, and which requests went out, because a time must not be booked twice or for the wrong
 * patient.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { persist } from "../../../common/utils/store/persistent";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const {
  BookingTextConsultation,
  Cancel,
  ConsultByCallBooking,
  MakingBookingCall,
  SaveSpecialistBookedTime,
  SubmitBookingTextConsultation,
  SubmitTextConsultation,
} = LiveCallActions.Actions;

/**
 * Two different patients, so that a test can tell whose number has ended up in the state or in a
 * request.
 */
const ANNE = "9434765919";
const BEN = "9434765870";

const READ = "get /consultation/read";
const SAVE = "post /consultation/saveSpecialistBookingTimesInParticularDate";
const OFFERS = "get /consultation/availableSpecialistsInNextSlot";
const BOOKED = "get /consultation/allSpecialistBookedTimesInParticularDate";
/**
 * The same slot serves as the wish and, in some tests, as the server's list of booked times. A
 * booking is recognised there by equal from and to together with myBooking.
 */
const SLOT = { date: "2026-03-05", from: 540, to: 555 };
const INES = { id: 8, fullname: "Ines Moreau" };

/** The wizard holds a case for Anne. */
function startWithAnne(answers: Record<string, unknown>) {
  // A test's own answers are spread last and so replace the defaults of the same address. An
  // answer may also be a function, which is asked at each request and can so give a different one
  // the second time.
  const store = startReferrer({
    "post /consultation/availability": { chatAvailable: true, videoBookingAvailable: true },
    "get /consultation/createPatientFolder": { folder: { id: 9, files: [] } },
    "get /consultation/availableHospitalDepartments": { specialities: [] },
    "get /consultation/availableSpecialistsForBook": { success: true, availableSpeciallists: [{ id: 8 }] },
    ...answers,
  });
  const patient = { nhsNumber: ANNE };
  // Told straight to the store, in the order in which a referrer would get there: the wizard
  // opens, the patient is found, then the services, then the chosen one.
  store.tell({ type: "Opened" });
  store.tell({ type: "FetchedNHSNumberDetail", args: { nhsNumber: ANNE } });
  store.tell({ type: "FetchedSpecialities", args: { specialities: [], patient } });
  store.tell({ type: "SelectedSpeciality", args: { specialityId: 1, triageHubName: "Community services" } });
  const newCall = () => store.getState().getIn(["livecall", "newCall"]);
  const alert = () => store.getState().getIn(["ui", "showErrorMessage"]);
  return { ...store, newCall, alert };
}

test.each([
  ["its case exists", { call: { id: 40, type: "VIDEO" } }, 7],
  ["its case could not be created", failure(500), 2],
])("the time of a booking is chosen when %s", async (_when, created, step) => {
  const { dispatch, newCall } = startWithAnne({ "post /consultation/create": created });
  // True asks for a video call, which leads to step 7. When the case can't be created, the wizard
  // stays at step 2 and the specialists are not fetched.
  await dispatch(ConsultByCallBooking(true));
  expect(newCall().get("step")).toBe(step);
  expect(newCall().getIn(["availableSpecialists", 0, "id"])).toBe(step === 7 ? 8 : undefined);
});

test("a booked call begins with its own patient, whoever the wizard held before", async () => {
  const patient = { nhsNumber: BEN };
  const call = { id: 50, type: "CALL", patient, departmentId: 2, hospital: "Saltmarsh", folder: { id: 41 } };
  // The null must not wipe out the pending call: nulls are dropped before newCall is spread into
  // the state, so the id 50 expected below survives.
  const answer = { success: true, call, newCall: { pendingCall: null } };
  const { dispatch, newCall, requests, tell } = startWithAnne({ [READ]: answer });
  // Leaves a hospital of the earlier case behind. The booked call must show Saltmarsh, its own,
  // and not Northmoor.
  tell({ type: "SelectedHospital", args: persist({ hospitalName: "Northmoor", specialities: [] }) });
  // No video, so the wizard is expected at step 4; a video call would go to step 10.
  await dispatch(MakingBookingCall({ id: 50, videocall: false }));
  expect(newCall().toJS()).toMatchObject({
    step: 4,
    nhsNumber: BEN,
    pendingCall: { id: 50 },
    providerName: "Saltmarsh",
    folder: { id: 41 },
    isBookingCall: true,
  });
  // Chosen for Anne in startWithAnne, and gone because the wizard is set back before the booked
  // case is filled in.
  expect(newCall().get("triageHubName")).toBeUndefined();
  // Searches the whole of the recorded requests, so Anne's number would be found wherever it was
  // sent, in an address or among the fields.
  expect(JSON.stringify(requests)).not.toContain(ANNE);
});

test("a booking that was cancelled meanwhile changes nothing", async () => {
  const { dispatch, newCall, alert } = startWithAnne({ [READ]: { success: false } });
  const before = newCall();
  await dispatch(MakingBookingCall({ id: 50, videocall: true }));
  // Identity, not equality: the state must be the very same object, so nothing was written to the
  // wizard at all.
  expect(newCall()).toBe(before);
  expect(String(alert())).toContain("the booking does not exist");
});

test("a slot that is gone is told from a server that does not answer", async () => {
  // Taken in turn: the first save is refused by the server, the second fails with a 500. Just the
  // first may be told as an occupied time.
  const answers = [{ success: false }, failure(500)];
  const { dispatch } = startWithAnne({ [SAVE]: () => answers.shift(), [BOOKED]: { bookedTimes: [] } });
  const save = () => dispatch(SaveSpecialistBookedTime({ ...SLOT, specialistId: 8, type: "CALL" }));
  await expect(save()).rejects.toMatchObject({ type: "occupied" });
  await expect(save()).rejects.toMatchObject({ response: { status: 500 } });
});

test("a booking whose answer was lost counts as what it is", async () => {
  const { dispatch } = startWithAnne({
    [SAVE]: failure(0),
    [BOOKED]: {
      bookedTimes: [{ bookingFrom: SLOT.from, bookingTo: SLOT.to, myBooking: true }],
    },
  });
  const saved = await dispatch(SaveSpecialistBookedTime({ ...SLOT, specialistId: 8, type: "CALL" }));
  // The answer with the case was lost, so the patient's number comes from what the wizard held
  // when the booking was made.
  expect(saved).toMatchObject({ nhsNumber: ANNE });
});

test.each([
  ["refused stays so, though another patient's call is booked then", failure(409), { response: { status: 409 } }],
  ["that may stand is not told as taken by others", failure(0), { message: expect.stringContaining("No answer came") }],
])("a booking %s", async (_what, saving, reason) => {
  // The referrer does have a booking at this time, yet a 409 is a clear refusal: the entry must
  // belong to something else and can't turn the refusal into a success.
  const bookedTimes = [{ bookingFrom: SLOT.from, bookingTo: SLOT.to, myBooking: true }];
  const { dispatch } = startWithAnne({
    [SAVE]: saving,
    [BOOKED]: saving.status === 409 ? { bookedTimes } : failure(0),
  });
  const save = dispatch(SaveSpecialistBookedTime({ ...SLOT, specialistId: 8, type: "CALL" }));
  await expect(save).rejects.toMatchObject(reason);
});

test("the booked case's files do not follow the referrer into the next case", async () => {
  // One held answer serves both the folder and the earlier consultations, so the two requests are
  // still open when the wizard is cancelled.
  const folder = laterAnswer();
  const consultation = { id: 40, folder: { id: 9 }, patient: { nhsNumber: ANNE } };
  const { dispatch, newCall } = startWithAnne({
    [SAVE]: { success: true, consultationBooking: { id: 3, consultation } },
    "get /consultation/fetchPatientFolder": folder.answer,
    "get /consultation/fetchPreviousConsultationsSharedStatus": folder.answer,
  });
  const saved = await dispatch(SaveSpecialistBookedTime({ ...SLOT, specialistId: 8, type: "CALL" }));
  expect(saved).toEqual({ patientFolderId: 9, consultationId: 40, nhsNumber: ANNE });
  await dispatch(Cancel());
  folder.give({ folder: { id: 9 }, cases: [], count: 0 });
  // Waits for a timer, which fires after the pending promise callbacks, so that a late write to
  // the wizard would have happened before the checks.
  await new Promise((resolve) => setTimeout(resolve));
  expect(newCall().has("folder")).toBe(false);
  expect(newCall().has("previousConsultations")).toBe(false);
});

test("a Live Chat slot that was taken meanwhile gives way to what is left, and that may be nothing", async () => {
  // First one offer, then none. The refused save makes the handler ask again, and the second
  // answer replaces the one offer with an empty list, while the wizard stays at step 9.
  const answers = [{ success: true, availableSpecialists: [{ ...SLOT, specialist: INES }] }, { success: false }];
  const { dispatch, newCall } = startWithAnne({ [OFFERS]: () => answers.shift(), [SAVE]: { success: false } });
  const offers = () => newCall().getIn(["bookingTextDetails", "availableSpecialists"])?.size;
  await dispatch(BookingTextConsultation("textBooking"));
  expect([newCall().get("step"), offers()]).toEqual([9, 1]);
  await dispatch(SubmitBookingTextConsultation({ ...SLOT, specialist: INES, type: "TEXT" }));
  expect([newCall().get("step"), offers()]).toEqual([9, 0]);
});

test("no time is taken for a Live Chat whose pathway has closed meanwhile", async () => {
  const signposting = "Send these patients to the walk-in clinic today";
  // This replaces the open pathway of startWithAnne: the check made right before booking now
  // brings signposting instead of an offer.
  const { dispatch, newCall, requests } = startWithAnne({
    "post /consultation/availability": { enableSignposting: true, signposting },
  });
  await dispatch(SubmitBookingTextConsultation({ ...SLOT, specialist: INES, type: "TEXT" }));
  // Proves the order: the offer is checked before the slot is saved, so a closed pathway leaves no
  // booking behind.
  expect(requests.map(([name]) => name)).not.toContain(SAVE);
  expect(newCall().toJS()).toMatchObject({ step: 3, signposting });
});

test("a time that was taken for a Live Chat serves again, if the form could not be opened", async () => {
  // The first attempt to open the form fails after the time was taken; the second one gets its
  // draft.
  const drafts = [failure(500), { call: { newCall: { id: 60 } } }];
  const { dispatch, newCall, requests } = startWithAnne({
    [SAVE]: { success: true, consultationBooking: { id: 3 } },
    "get /consultation/previousConsultations": { cases: [] },
    "post /consultation/create": () => drafts.shift(),
  });
  const choose = () => dispatch(SubmitBookingTextConsultation({ ...SLOT, specialist: INES, type: "TEXT" }));
  await choose();
  expect(newCall().get("step")).not.toBe(5);
  await choose();
  expect(newCall().get("step")).toBe(5);
  // Two choices, one save: the second choice finds the kept booking of the same slot and goes
  // straight on to the form.
  expect(requests.filter(([name]) => name === SAVE)).toHaveLength(1);
});

test("a time that was taken for a Live Chat serves, though its answer is lost", async () => {
  const { dispatch, newCall, requests } = startWithAnne({
    [SAVE]: failure(),
    [BOOKED]: { bookedTimes: [{ bookingFrom: SLOT.from, bookingTo: SLOT.to, myBooking: true }] },
    "get /consultation/previousConsultations": { cases: [] },
    "post /consultation/create": { call: { newCall: { id: 60 } } },
  });
  await dispatch(SubmitBookingTextConsultation({ ...SLOT, specialist: INES, type: "TEXT" }));
  // No booking id is expected here, as the answer that would have brought it was lost; the slot
  // alone carries the booking on.
  expect(newCall().toJS()).toMatchObject({ id: 60, step: 5, bookingDetails: SLOT });
  expect(requests.filter(([name]) => name === SAVE)).toHaveLength(1);
});

test("a Live Chat whose draft never came into being ends with its booking, and names the practice that gets its report", async () => {
  // The created case has an id but no newCall, and the wizard is put at step 5 without a draft's
  // id, so sending has to create the case itself.
  const { dispatch, newCall, requests, tell } = startWithAnne({ "post /consultation/create": { call: { id: 60 } } });
  const bookingDetails = { ...SLOT, specialist: INES, type: "TEXT" as const, consultationBookingId: 3 };
  tell({
    type: "EditDraftConsultation",
    args: { step: 5, option: "textBooking", bookingDetails, selectedSendToPracticeId: 7 },
  });
  await dispatch(SubmitTextConsultation({ draft: false, consultationBookingId: 3 }));
  // The last request must carry both the booking and the chosen practice, since there is no draft
  // on the server from which they could be taken.
  expect(requests.at(-1)?.[1]).toMatchObject({ consultationBookingId: 3, selectedSendToPracticeId: 7 });
  expect(newCall().get("step")).toBe(8);
});
