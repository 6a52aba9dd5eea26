/*
 * Follows requests to patients from the choice of the patient to the notice that something was
 * sent, with server answers that can be refused, missing or late. Late ones are made with promises
 * that the test resolves by hand, so that it can open another request or follow a link in between.
 * Some tests open a request with a plain action, which puts it into the state without the prompt
 * and the server requests that normally come first. The upload test runs on the doctor page's
 * store, with the camera and the host shell replaced by small fakes.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { storeAfter } from "../../../doctor/reducers/fixture";
import type { Camera } from "../../../platform/camera";
import type { UploadFileEntry } from "../../records/files/ImageEditing";
import type { PatientInvitation } from "../../records/patients/PatientInteraction";
import { failure, startWith, stopClock } from "../fixture";
import { StatsActions } from "../StatsActions";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const { ImageActions } = await import("../ImageActions");
/**
 * The handlers import these two modules only when they need them, and get the same instances as
 * here, so spies set on their Actions take effect.
 */
const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
const { PatientListActions } = await import("../../../doctor/actions/PatientListActions");

const {
  ArrangePatientFileUpload,
  ArrangePatientImageRequest,
  ArrangePatientVideoCall,
  CancelPatientImageRequest,
  InvitePatientToAnswerQuestion,
  InvitePatientToUploadImage,
  ResendPatientToAnswerQuestion,
  ShowQuestionnaire,
} = UserActions.Actions;

test("a request that cannot be sent stays open; one that was sent leads home and to the patient", async () => {
  stopClock();
  const invite = "post /patients/interactions/invite/5/12";
  const reason = "The patient has been recorded as deceased.";
  // The first attempt is refused with a reason, and the second is accepted.
  const answers = [failure(400, { message: reason }), { caseId: 77, patientId: 5 }];
  const { dispatch, getState, requests } = startWith({ [invite]: () => answers.shift() });
  const request = () => getState().get("user").get("imageRequest");
  const invitation = { phoneNumber: "07700900123", questionnaire: 4, ifManualPatientPhoneNumber: true };
  // Opened without the handler, so no page is being watched: closing leads home although the hash
  // changes on the next line.
  dispatch({ type: "ArrangePatientImageRequest", args: { id: 12, patient: { id: 5 } } });
  window.location.hash = "/patients";

  await dispatch(InvitePatientToAnswerQuestion(invitation));
  expect(request()).toBeTruthy();
  expect(getState().get("ui").get("showErrorMessage")).toBe(reason);
  await dispatch(InvitePatientToAnswerQuestion(invitation));
  expect(requests[1]).toEqual([invite, invitation]);
  expect(request()).toBeNull();
  expect(window.location.hash).toBe("#/");

  const done: unknown[] = [];
  // Never settles. The patient's record must open all the same, which shows that it doesn't wait
  // for the statistics.
  const countForEver = (): Promise<void> => new Promise(() => done.push("stats"));
  vi.spyOn(StatsActions.Actions, "FetchStats").mockReturnValue(countForEver);
  vi.spyOn(PatientListActions.Actions, "FetchPatient").mockImplementation((args) => async () => void done.push(args));
  await expect.element(page.getByText("Patient questionnaire (Case ID:77) has been sent!")).toBeVisible();
  await page.getByRole("button", { name: "Go to Patient record" }).click();
  await expect.poll(() => done).toEqual(["stats", { id: 5 }]);
});

// Each row names the end of the address that its action posts to: patient 5 and request 12 for the
// first two, the id alone for sending again.
test.each([
  ["an invitation", "photo/5/12", InvitePatientToUploadImage({ type: "photo" } as PatientInvitation)],
  ["a questionnaire", "invite/5/12", InvitePatientToAnswerQuestion({ questionnaire: 4 })],
  ["a questionnaire that is sent again", "resend/12", ResendPatientToAnswerQuestion({ id: 12 })],
])("of %s that got no answer nobody says that the patient has none", async (_what, address, send) => {
  // A failure without a status stands for a request that got no answer, so nobody can know whether
  // the invitation went out.
  const { dispatch, getState } = startWith({ [`post /patients/interactions/${address}`]: failure() });
  dispatch({ type: "ArrangePatientImageRequest", args: { id: 12, patient: { id: 5 } } });
  await dispatch(send);
  expect(getState().get("ui").get("showErrorMessage")).toMatch("it may have been sent, or not");
  expect(getState().get("user").get("imageRequest")).toBeTruthy();
});

test("a late answer takes no other patient's place, nor follows a link, and closing leaves alone what was opened meanwhile", async () => {
  // Holds the resolve function of each request that is waiting, under the name given to answerTo;
  // calling it delivers the answer.
  const answer: Record<string, (answer: unknown) => void> = {};
  const answerTo = (name: string) => () =>
    new Promise((resolve) => {
      answer[name] = resolve;
    });
  const { dispatch, getState } = startWith({
    "post /patients/create": ({ nhsNumber }: { nhsNumber: string }) =>
      nhsNumber === "4" ? answerTo("record")() : { patient: { id: Number(nhsNumber) } },
    "post /patients/interactions/photo/1": answerTo("creation"),
    "post /patients/interactions/videoconference/1": answerTo("room"),
    "post /patients/interactions/photo/2": { id: 12, patient: { id: 2 } },
    "post /patients/interactions/photo/3": { id: 13, patient: { id: 3 } },
    "post /patients/interactions/photo/2/12": answerTo("invitation"),
  });
  const openId = () => getState().get("user").get("imageRequest")?.get("id");
  // Starts a request and answers its question for the NHS number at once. The promise returned
  // settles when the whole handler is done, which may depend on an answer held back above.
  const arrange = (nhsNumber: string, ask = ArrangePatientImageRequest) => {
    const arranged = dispatch(ask());
    dispatch(UIActions.Actions.HideNhsNumberPrompt({ nhsNumber }));
    return arranged;
  };
  window.location.hash = "/live";

  // Patient 1's request is still being created when patient 2's is opened; its answer must then
  // not replace number 12.
  const late = arrange("1");
  await arrange("2");
  answer.creation?.({ id: 11, patient: { id: 1 } });
  await late;
  expect(openId()).toBe(12);

  // Sent for request 12 but answered when 13 is open. Closing compares the ids and leaves 13
  // alone.
  const invited = dispatch(InvitePatientToUploadImage({ type: "photo" } as PatientInvitation));
  await arrange("3");
  answer.invitation?.({});
  await invited;
  expect(openId()).toBe(13);

  // Request 13 was opened over "/live". As the hash has changed since, closing it doesn't lead
  // home.
  window.location.hash = "/documents";
  dispatch(CancelPatientImageRequest());
  expect(openId()).toBeUndefined();
  expect(window.location.hash).toBe("#/documents");

  // The browser reports a new hash only later, so the promise waits for the event before the test
  // goes on.
  const follow = (address: string) => {
    window.location.hash = address;
    return new Promise((resolve) => window.addEventListener("hashchange", resolve, { once: true }));
  };
  // Three handlers stop at different points: creating the image request, creating the video call,
  // and creating the patient's record for an upload.
  const left = [arrange("1"), arrange("1", ArrangePatientVideoCall), arrange("4", ArrangePatientFileUpload)];
  await follow("/app/newphoto/2");
  answer.creation?.({ id: 11, patient: { id: 1 } });
  answer.room?.({ id: 14, patient: { id: 1 } });
  answer.record?.({ patient: { id: 4 } });
  // The patient is to come from another program, and the next link is followed before that has
  // happened. The number given below must then open nothing.
  left.push(dispatch(ArrangePatientImageRequest({ noConfirmation: true })));
  await follow("/app/newcase/3");
  expect(getState().get("ui").get("showPrompt")).toBeFalsy();
  expect(getState().get("user").get("videoConsultation")).toBeFalsy();
  dispatch(UIActions.Actions.HideNhsNumberPrompt({ nhsNumber: "2" }));
  // All four have to be finished before the last check, or a late one could still open a request
  // after it.
  await Promise.all(left);
  expect(openId()).toBeUndefined();
});

test("files that a clinician chooses for a patient are sent as one upload", async () => {
  // Has just the two methods of a picture file that gathering needs, and both files chosen below
  // come from this one object.
  const picture = { open: async () => new Blob(["x"]), remove: async () => {} };
  const camera = {
    askPermissions: async () => true,
    getPicture: async () => "/1.jpg",
    resolveFile: async () => picture,
  };
  const postMessage = vi.fn();
  globalThis.PLATFORM = { camera: camera as unknown as Camera, hostShell: { postMessage } };
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
  });
  // Called for its server answer alone; the store comes from storeAfter below, as the chosen files
  // are kept in the doctor page's state.
  startWith({ "post /patients/create": { patient: { id: 5, surname: "Bell", patient: { id: 5001 } } } });
  // Catches what would be uploaded, including the callback that the test calls itself further
  // down.
  const upload = vi.spyOn(LiveCallActions.Actions, "UploadImage").mockReturnValue(async () => {});
  const { dispatch, getState } = storeAfter();
  const prompt = () => getState().get("ui").get("showPrompt");
  const review = () => getState().get("images").get("editingImages");
  const chosen = () => review()?.get("files") as UploadFileEntry[];

  const arranged = dispatch(ArrangePatientFileUpload({ emisInitiatedCase: "77" }));
  const patient = { nhsNumber: "9434765919" };
  dispatch(UIActions.Actions.HideNhsNumberPrompt(patient));
  await vi.waitUntil(prompt);
  expect(prompt()?.get("patient")?.get("surname")).toBe("Bell");
  // Stands for the press of the button that opens the file chooser.
  dispatch(UIActions.Actions.HidePrompt(true));
  await vi.waitUntil(review);
  dispatch(ImageActions.Actions.AddMoreImage(chosen()));
  await vi.waitUntil(() => chosen()?.length === 2);
  dispatch(ImageActions.Actions.EditedImages(chosen()));
  await arranged;

  const [sent] = upload.mock.lastCall ?? [];
  expect(sent).toMatchObject({ ...patient, patient, consented: false, emisInitiatedCase: "77" });
  // Both entries hold the same picture, so only their own ids tell them apart.
  expect(new Set(sent?.files.map(({ uuid }) => uuid)).size).toBe(2);
  // The clock must be faked before the callback runs, or its timer would be a real one that
  // advancing by 3000 doesn't fire.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  sent?.callback?.();
  vi.advanceTimersByTime(3000);
  expect(postMessage).toHaveBeenCalledExactlyOnceWith("close");
});

// A refusal is told in words about the questionnaire, any other failure in the general ones.
test.each([
  ["is somebody else's", failure(403), "You do not have permission to view the questionnaire."],
  ["the server can't send", failure(500), "Unable to complete your request, please try again"],
])("a questionnaire that %s is not shown", async (_what, answer, text) => {
  const { dispatch, getState } = startWith({ "get /patients/interactions/12/questionnaire": answer });
  await dispatch(ShowQuestionnaire(12));
  expect(getState().get("ui").get("showErrorMessage")).toBe(text);
  expect(getState().get("user").get("questionnaire")).toBeNull();
});
