/*
 * Runs the consultation dialog and the call behind it in a real browser, with tracks from the
 * browser's own devices but a faked room. The fake connect keeps the event handlers it is given,
 * and the tests call them to play what the server or the other people do. What is captured, what
 * is sent and how often somebody joined are read from the shared records opened, published and the
 * calls of connect, which are emptied after each test. Most steps go through the store and the
 * buttons; the patient's side uses ConsultationCall directly.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createLocalTracks, type LocalTrack, listCameras } from "../../../../platform/LocalTrack";
import type { RoomEvents, VideoRoom } from "../../../../platform/video";
import { failure, laterAnswer, startWith } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import { connectStore } from "../../../immutable-store";
import type { PatientInteraction } from "../../../records/patients/PatientInteraction";
import type { CommonState } from "../../../reducers/CommonState";
import { lossesInOtherTabs } from "../../../utils/session/otherTabs";
import { keepToOnePerson, noteSignIn } from "../../../utils/session/sharedSession";
import { Theme } from "../../frame/Theme";
import { ConsultationCall } from "./ConsultationCall";
import { VideoConsultationModal } from "./VideoConsultationModal";

const { FetchedPatientVideoCall } = UserActions.Actions;

/**
 * The path ends with the patient's id and the consultation's id, 5 and 12, so it has to agree with
 * PENDING below.
 */
const CONSULTATION = "get /patients/interactions/videoconference/5/12";
const INVITATION = "post /patients/interactions/videoconference/5/12";
const PENDING: PatientInteraction = {
  id: 12,
  status: "Pending",
  patient: { id: 5, fullName: "Ann Bell" },
  twilioVideoToken: "first",
};
const ENGAGED: PatientInteraction = { ...PENDING, status: "Engaged", dateInteracted: "now" };
/**
 * Options for a call from the patient's side, which asks for the camera from the start and here
 * has no elements to show pictures in.
 */
const PATIENTS = { room: "consultation 1", startsWithCamera: true, own: () => null, others: () => null };

/**
 * Holds the tracks made through the fake platform, stopped ones too, so that a test can see
 * whether a device was released.
 */
let opened: LocalTrack[] = [];
const published = new Set<LocalTrack>();
/**
 * Belongs to whichever call connected last. A test with two calls has to keep in mind whose
 * handlers it is using.
 */
let events: RoomEvents;
const room = {
  publish: (track) => published.add(track),
  unpublish: (track) => published.delete(track),
  leave: vi.fn(),
} satisfies VideoRoom;
const video = {
  // Adds a camera that no browser has, so that choosing it from the menu really fails to open.
  listCameras: async () => [...(await listCameras()), { deviceId: "gone", label: "Unplugged" } as MediaDeviceInfo],
  connect: vi.fn(async (_options: { token: string }, heard: RoomEvents): Promise<VideoRoom> => {
    events = heard;
    return room;
  }),
  createLocalTracks: vi.fn(async (constraints: MediaStreamConstraints) => {
    const tracks = await createLocalTracks(constraints);
    opened.push(...tracks);
    return tracks;
  }),
};
const button = (name: string) => page.getByRole("button", { name });
/**
 * The kinds of the devices still being captured. An empty list means that microphone and camera
 * were both let go.
 */
const live = () => opened.filter(({ media }) => media.readyState === "live").map(({ kind }) => kind);
/**
 * The tracks in the room in the order they were published, each with whether it is turned on: a
 * muted microphone is still there, as audio and false.
 */
const sent = () => [...published].map(({ kind, isEnabled }) => [kind, isEnabled]);
/**
 * There is one entry for each join, so the same token twice means that the room was entered twice.
 */
const tokens = () => video.connect.mock.calls.map(([{ token }]) => token);

/**
 * Starts the page without a consultation and then dispatches one, so the dialog opens through the
 * store as it does in use. It waits for the title, and returns the store for further dispatches
 * and a look at the requests.
 */
async function open(consultation: PatientInteraction, answers = {}) {
  const run = startWith(answers);
  const Page = connectStore<CommonState>(
    (props) => (
      <Theme>{props.store.get("user").get("videoConsultation") && <VideoConsultationModal {...props} />}</Theme>
    ),
    run,
  );
  await render(<Page />);
  run.dispatch(FetchedPatientVideoCall(consultation));
  await expect.element(page.getByText(`Virtual Consultation Room (ID: ${consultation.id})`)).toBeVisible();
  return run;
}

/** Somebody who is in the room with sound alone. */
async function arrive(): Promise<void> {
  // Uses the imported function and not the one of the fake platform, so this track is not in
  // opened and live() does not count it among the user's own devices.
  const [microphone] = await createLocalTracks({ audio: true });
  if (microphone) events.onTrack(microphone);
}

beforeEach(() => {
  globalThis.PLATFORM = { video };
  vi.spyOn(console, "error").mockReturnValue();
});

afterEach(() => {
  // The tracks have to be stopped before the list is emptied, or the devices would stay open into
  // the next test.
  for (const track of opened) track.stop();
  opened = [];
  published.clear();
  sessionStorage.clear();
  globalThis.PLATFORM = undefined;
  vi.clearAllMocks();
});

test("a consultation that is fetched again goes on, another one has a room of its own, an ended one none", async () => {
  const { dispatch } = await open(ENGAGED);
  await expect.poll(sent).toEqual([["audio", true]]);
  expect(live()).toEqual(["audio"]);

  // Same id, so the dialog stays mounted and the room goes on with the token it joined with; the
  // new token causes no second connect.
  dispatch(FetchedPatientVideoCall({ ...ENGAGED, twilioVideoToken: "second" }));
  expect(tokens()).toEqual(["first"]);

  // Another id gives the dialog another key: the old one is unmounted and leaves its room, and the
  // new one joins with its own token.
  dispatch(FetchedPatientVideoCall({ ...ENGAGED, id: 13, twilioVideoToken: "other" }));
  await expect.poll(tokens).toEqual(["first", "other"]);
  expect(room.leave).toHaveBeenCalledTimes(1);
  await expect.poll(live).toEqual(["audio"]);

  // An ended consultation passes no token to the room, which makes it leave and stop the
  // microphone.
  dispatch(FetchedPatientVideoCall({ ...ENGAGED, id: 13, status: "Completed", twilioVideoToken: "other" }));
  await expect.element(page.getByText("The virtual consultation has ended")).toBeVisible();
  await expect.poll(live).toEqual([]);
  expect(room.leave).toHaveBeenCalledTimes(2);
});

test("the camera shows the clinician only when asked to, whichever camera it is", async () => {
  await open(ENGAGED);
  await expect.poll(sent).toEqual([["audio", true]]);
  await button("Turn on video").click();
  await expect.poll(sent).toEqual([
    ["audio", true],
    ["video", true],
  ]);
  await button("Turn off video").click();
  const [camera] = await listCameras();
  await button("Choose camera").click();
  await page.getByRole("menuitem", { name: camera?.label }).click();
  // The microphone was the first request, the camera the second, and the chosen camera is the
  // third.
  await expect.poll(() => video.createLocalTracks.mock.calls.length).toBe(3);
  await expect.poll(sent).toEqual([
    ["audio", true],
    ["video", false],
  ]);
  // A single video entry shows that the earlier camera was stopped when the new one took its
  // place. The new one stays turned off, as the clinician had left it.
  expect(live()).toEqual(["audio", "video"]);

  await button("Choose camera").click();
  await page.getByRole("menuitem", { name: "Unplugged" }).click();
  await expect.element(page.getByText("Your camera could not be opened.")).toBeVisible();
  await expect.element(button("Turn on video")).toBeVisible();
});

test("without a camera a patient is still heard; a clinician needs one", async () => {
  const changed = vi.fn();
  const call = new ConsultationCall(PATIENTS, changed);
  // Only the first request is refused. The call then asks again for the microphone alone, and this
  // one succeeds.
  video.createLocalTracks.mockRejectedValueOnce(new Error("no camera"));
  await call.join("patient");
  expect(sent()).toEqual([["audio", true]]);
  expect(changed).toHaveBeenCalledWith(expect.objectContaining({ paused: true, cameraFailed: true }));
  call.close();
  // The choices of the first call are handed to the next one. A camera that failed is not a choice
  // to turn it off, so the next call tries it again.
  const next = new ConsultationCall(PATIENTS, changed, call.pressed);
  await next.join("patient");
  expect(live(), "nobody has turned it off").toEqual(["audio", "video"]);
  next.close();

  const refusal = laterAnswer<Error>();
  // The refusal is held back until give is called, so that the hint about permissions can be seen
  // while the question is still open.
  video.createLocalTracks.mockReturnValueOnce(refusal.answer.then((error) => Promise.reject(error)));
  await open(ENGAGED);
  await expect.element(page.getByText(/please choose “Allow”/)).toBeVisible();
  refusal.give(new Error("no camera"));
  await expect.element(page.getByText(/without a functioning webcam and microphone/)).toBeVisible();
  // Both entries come from the patient's calls above. The clinician's token is missing because the
  // room is not entered without the devices.
  expect(tokens()).toEqual(["patient", "patient"]);
  expect(live()).toEqual([]);
});

test("a patient whose microphone ends can join with another one, or is told that there is none", async () => {
  const changed = vi.fn();
  const call = new ConsultationCall(PATIENTS, changed);
  await call.join("patient");
  const microphone = opened.find(({ kind }) => kind === "audio");
  microphone?.stop();
  // Stopping a track from code fires no "ended" event, so the test sends it by hand to imitate a
  // microphone that was pulled out.
  microphone?.media.dispatchEvent(new Event("ended"));
  events.onEnded();
  expect(changed).toHaveBeenLastCalledWith(expect.objectContaining({ status: "lost" }));
  expect(live()).toEqual([]);
  call.close();

  // Two refusals are needed: one for camera and microphone together, and one for the second try
  // with the microphone alone.
  video.createLocalTracks.mockRejectedValueOnce(new Error("gone")).mockRejectedValueOnce(new Error("gone"));
  await new ConsultationCall(PATIENTS, changed).join("patient");
  expect(changed).toHaveBeenLastCalledWith(expect.objectContaining({ status: "error", microphoneFailed: true }));
});

test("a link goes only to the number on the screen", async () => {
  const run = await open(PENDING, { [INVITATION]: { success: true } });
  const invitations = () => run.requests.filter(([name]) => name === INVITATION).map(([, fields]) => fields);
  const number = page.getByRole("textbox", { name: "Mobile phone number" });
  await expect.element(number).toHaveFocus();
  await userEvent.keyboard("08700900123{Tab}");
  await expect.element(page.getByText("Please check the mobile phone number")).toBeVisible();
  await number.fill("07700900123");
  await userEvent.tab();
  await number.fill("07700900456");
  await userEvent.keyboard("{Enter}");
  // The field was left with 07700900123, so the first Enter only takes 07700900456 and shows it
  // for a look; the next one sends it.
  expect(invitations()).toEqual([]);
  await userEvent.keyboard("{Enter}");
  await expect.poll(() => invitations()).toMatchObject([{ phoneNumber: "07700900456", proxy: false }]);
});

test("what the clinician sees of a proxy, from the invitation to the voice call", async () => {
  const invited = { ...PENDING, status: "Invited", proxy: true, proxyName: "Tom, her son" };
  const { dispatch } = await open(invited);
  await expect.element(page.getByText("Proxy has opened the private link: not yet")).toBeVisible();
  await expect.element(button("Start Consultation")).not.toBeInTheDocument();
  // Both dates arrive together here, which ticks the remaining steps and brings the start button.
  dispatch(FetchedPatientVideoCall({ ...invited, dateOpenedLink: "now", dateInteracted: "now" }));
  await expect.element(page.getByText("Proxy has confirmed patient identity: done")).toBeVisible();
  await expect.element(button("Start Consultation")).toBeVisible();

  await arrive();
  await expect.element(page.getByText("You are in a voice call with Tom, her son.")).toBeVisible();
  // With neither sound nor picture from the other side, the voice call text gives way to the muted
  // line.
  events.onTurned("audio", false);
  await expect.element(page.getByText("Tom, her son has muted the microphone")).toBeVisible();
});

test("behind the lock nobody is in the room, and whoever went on in another place stays there", async () => {
  keepToOnePerson(() => 1);
  // Signs the first person in again at the end, so that the lock does not reach into the next
  // test.
  onTestFinished(() => noteSignIn({ id: 1 }));
  await open(ENGAGED);
  await expect.poll(sent).toEqual([["audio", true]]);
  // Another person's sign-in locks the page: the devices are let go, and the controls stay
  // disabled until the first person is back.
  noteSignIn({ id: 2 });
  await expect.poll(live).toEqual([]);
  await expect.element(button("Turn off microphone")).toBeDisabled();

  noteSignIn({ id: 1 });
  await expect.element(button("Turn off microphone")).toBeEnabled();
  expect(live()).toEqual(["audio"]);

  events.onEnded("replaced");
  // Locks and unlocks the page once more. A room that was replaced must not be joined again by
  // that.
  for (const id of [2, 1]) {
    noteSignIn({ id });
    await expect.element(button("Go on here")).toBeVisible();
  }
  // One join at the start and one after the first unlocking; the second unlocking added none.
  expect(tokens()).toEqual(["first", "first"]);
});

test("a patient who was let in hears nobody whom the clinician meets in another tab, and patients' pages part nobody", async () => {
  // A channel does not deliver messages to the object that posted them, so this second object can
  // play the other tab and also hear what the page sends.
  const otherTab = new BroadcastChannel("vornalix_unsaved_work");
  onTestFinished(() => otherTab.close());
  const told = vi.fn();
  otherTab.onmessage = ({ data }) => told(data);
  // The clinician is in the room, but the status is not yet "Engaged". Until it is, a meeting in
  // another tab does not part this one.
  const { dispatch } = await open({ ...ENGAGED, status: "Interacted" }, { [CONSULTATION]: ENGAGED });
  await expect.poll(sent).toEqual([["audio", true]]);
  otherTab.postMessage("meeting");
  const patients = new ConsultationCall(PATIENTS, vi.fn());
  await patients.join("patient");
  // The patient's call connected last, so this arrival is reported to it and not to the
  // clinician's room.
  events.onArrived();
  patients.close();
  await expect.element(button("Turn off microphone")).toBeEnabled();
  expect(told).not.toHaveBeenCalled();

  dispatch(FetchedPatientVideoCall(ENGAGED));
  await expect.element(button("Start Consultation")).not.toBeInTheDocument();
  otherTab.postMessage("meeting");
  await expect.element(page.getByText("You went on in another tab or on another device.")).toBeVisible();
  expect(live()).toEqual([]);
  await button("Go on here").click();
  await expect.poll(live).toEqual(["audio"]);
  events.onArrived();
  await expect.poll(() => told.mock.calls).toEqual([["meeting"]]);
  events.onArrived();
  // Makes the page post a "question" on the same channel. As messages keep their order, a second
  // "meeting" from the arrival before it would show up ahead of it.
  await lossesInOtherTabs();
  expect(told.mock.calls, "who comes back parts nobody").toEqual([["meeting"], ["question"]]);
});

test("a room that was lost or joined in another place can be joined again, seen and heard as before", async () => {
  // Each fetch takes the next answer: the first belongs to "Connect again", the failure and the
  // last one to the two presses of "Go on here".
  const answers = [{ ...ENGAGED, notes: "On a phone." }, failure(500), { ...ENGAGED, notes: "Written there." }];
  const server = { [CONSULTATION]: () => answers.shift() };
  const { dispatch, getState } = await open({ ...ENGAGED, notes: "Written here." }, server);
  await expect.poll(sent).toEqual([["audio", true]]);
  await arrive();
  await button("Turn on video").click();
  await expect.poll(live).toEqual(["audio", "video"]);
  await button("Turn off microphone").click();
  // The fake leave does not empty this set, so it is cleared by hand. What is found later was
  // published by the second join.
  published.clear();
  // Lets five seconds pass at once after the loss. Real timers return before the next click, since
  // the waiting steps need time that runs.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  events.onEnded();
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  expect(live()).toEqual([]);
  await button("Connect again").click();
  // The microphone was off and the camera on when the connection was lost, and both come back that
  // way.
  await expect.poll(sent).toEqual([
    ["audio", false],
    ["video", true],
  ]);
  await button("Turn on microphone").click();
  const notes = page.getByLabelText("Virtual consultation notes");
  await expect.element(notes).toHaveValue("On a phone.");

  events.onEnded("replaced");
  await expect.element(button("Go on here")).toBeVisible();
  expect(live()).toEqual([]);
  await expect.element(notes).not.toBeInTheDocument();
  await button("Go on here").click();
  await expect.poll(() => getState().get("ui").get("showErrorMessage")).toContain("Unable");
  expect(live(), "with old notes nobody goes on").toEqual([]);
  await button("Go on here").click();
  await expect.element(button("Turn off microphone")).toBeEnabled();
  await expect.element(notes).toHaveValue("Written there.");

  events.onEnded("replaced");
  await expect.element(notes).not.toBeInTheDocument();
  // Once the consultation has ended the notes are final, so they are shown even though the room
  // had been replaced.
  dispatch(FetchedPatientVideoCall({ ...ENGAGED, status: "Completed", notes: "Written last." }));
  await expect.element(notes).toHaveValue("Written last.");
});
