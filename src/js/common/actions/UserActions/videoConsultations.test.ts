/*
 * Drives the handlers for video consultations, picture requests and text messages through a real
 * store with scripted server answers, then checks which requests went out, in what order, and what
 * the store and the page's address hold afterwards. Each test calls `start` first, which usually
 * opens a room as if a call had just been arranged. Tests about timing hold an answer back with
 * `laterAnswer`, do something else meanwhile, and release it. Many actions are therefore
 * dispatched without awaiting them at once, because their handlers wait for a prompt, a
 * confirmation or a held answer that the test supplies next.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import type { PatientInteraction } from "../../records/patients/PatientInteraction";
import { registerAbilities } from "../../utils/pages/abilities";
import { joinCall } from "../../utils/session/pressedCall";
import type { DeferredAction } from "../../utils/store/buildActions";
import { askBy } from "../../utils/typing/unsavedWork";
import { askToLeave } from "../askToLeave";
import { failure, laterAnswer, startWith, stubPage } from "../fixture";
import { claimMainView } from "../placeOnScreen";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const {
  AdmitPatientToVideoCall,
  ArrangePatientImageRequest,
  ArrangePatientVideoCall,
  CancelPatientVideoCall,
  ComposeLetter,
  FetchPatientVideoCall,
  InvitePatientVideoCall,
  RefetchPatientVideoCall,
  UpdatePatientVideoCallNotes,
} = UserActions.Actions;
const { HideConfirmation, HideNhsNumberPrompt } = UIActions.Actions;

/**
 * The record's own id, 5, goes into the addresses that follow, not the 5001 of the patient inside
 * it.
 */
const RECORD = { id: 5, patient: { id: 5001, nhsNumber: "9434765919" } };
/**
 * Matches what the handlers build from `OPEN`: the id of its patient, 5, and then its own, 12.
 * Both must change together.
 */
const ROOM = "/patients/interactions/videoconference/5/12";
const NOTES = `post ${ROOM}/notes`;
const OPEN = { id: 12, status: "Engaged", notes: "", patient: { id: 5 } } as PatientInteraction;

/**
 * Keys of `answers` are method and path; a value answers every such request alike, while a
 * function is called to choose the answer. Pass null for `open` to begin without a room. The
 * question about unsaved work is hooked up to this store, and must be unhooked after the test
 * because the hook lives outside the store.
 */
function start(answers: Record<string, unknown>, open: PatientInteraction | null = OPEN) {
  const page = stubPage("/doctor");
  const store = startWith(answers);
  onTestFinished(askBy(askToLeave(store)));
  if (open) store.dispatch({ type: "ArrangePatientVideoCall", args: open });
  const user = () => store.getState().get("user");
  const room = () => user().get("videoConsultation");
  /** As the room's field does. */
  const type = (notes: string) => {
    // Reads the room anew for each edit, and does nothing once it is closed. The promise of the
    // save is returned, so a test can wait for it or go on typing.
    const videoConsultation = room();
    if (videoConsultation) return store.dispatch(UpdatePatientVideoCallNotes({ videoConsultation, notes }));
  };
  return { ...store, ...page, user, room, type };
}

test.each([
  [
    "a video consultation",
    ArrangePatientVideoCall,
    "videoconference",
    "videoConsultation",
    "enabledVirtualConsultation",
  ],
  ["pictures", ArrangePatientImageRequest, "photo", "imageRequest", "enabledPatientUpload"],
] as const)(
  "%s: asked for once the patient is known and the practice may",
  async (_what, arrange, type, key, right) => {
    const address = `post /patients/interactions/${type}/5`;
    const { dispatch, getState, requests } = start(
      { "post /patients/create": { patient: RECORD }, [address]: OPEN },
      null,
    );
    const practices = (isEnabled: boolean) => [{ id: 3, name: "Abbey Lane Surgery", [right]: isEnabled }];
    const signIn = (isEnabled: boolean) =>
      dispatch({
        type: "UserFetched",
        args: {
          user: { id: 1, username: "amelia", isDoctor: true, practices: practices(isEnabled) },
          currentPracticeId: 3,
        },
      });

    // The same user signs in twice, first without the practice's right and then with it, so only
    // the right differs between the two halves.
    signIn(false);
    // Not awaited here: the handler stops at the prompt for the NHS number until the next line
    // answers it, and awaiting it first would hang.
    const refused = dispatch(arrange({ emisInitiatedCase: "77" }));
    await dispatch(HideNhsNumberPrompt({ nhsNumber: "9434765919" }));
    await refused;
    expect(getState().get("ui").get("showErrorMessage")).toContain("does not have permission");
    // Permission is checked before the patient record is created, so a refusal must leave no
    // record behind on the server either.
    expect(requests).toEqual([]);

    signIn(true);
    const arranged = dispatch(arrange({ emisInitiatedCase: "77" }));
    await dispatch(HideNhsNumberPrompt({ nhsNumber: "9434765919" }));
    await arranged;
    // `toEqual` treats an undefined field like an absent one, so these lines don't prove that the
    // undefined fields are passed on.
    expect(requests).toEqual([
      ["post /patients/create", { nhsNumber: "9434765919", practiceId: 3, departmentId: undefined }],
      [address, { systemOneInitiatedCase: undefined, emisInitiatedCase: "77" }],
    ]);
    expect(getState().getIn(["user", key, "id"])).toBe(12);
    expect(getState().get("ui").get("busy")).toBe(false);
  },
);

test.each([
  [ArrangePatientVideoCall, "videoconference", "videoConsultation", "enabledVirtualConsultation"],
  [ArrangePatientImageRequest, "photo", "imageRequest", "enabledPatientUpload"],
] as const)(
  "of two patients asked for one after the other the later stays on the screen",
  async (arrange, type, key, right) => {
    const late = laterAnswer<PatientInteraction>();
    const record = { ...RECORD, id: 6 };
    const patients = [{ patient: RECORD }, { patient: record }];
    const { dispatch, getState, requests } = start(
      {
        "post /patients/create": () => patients.shift(),
        // The record ids 5 and 6 give two addresses, so the first patient's answer can be held
        // back while the second's comes at once.
        [`post /patients/interactions/${type}/5`]: () => late.answer,
        [`post /patients/interactions/${type}/6`]: { ...OPEN, id: 13, patient: record },
      },
      null,
    );
    const practices = [{ id: 3, name: "Abbey Lane Surgery", [right]: true }];
    dispatch({ type: "UserFetched", args: { user: { id: 1, isDoctor: true, practices }, currentPracticeId: 3 } });
    const ask = (nhsNumber: string) => {
      const arranged = dispatch(arrange());
      dispatch(HideNhsNumberPrompt({ nhsNumber }));
      return arranged;
    };
    const first = ask("9434765919");
    // Creating the record and asking for the consultation make two requests. Waiting for both
    // ensures that the first patient has taken record 5 and hangs on the held answer before the
    // second is asked for.
    await vi.waitFor(() => expect(requests).toHaveLength(2));
    await ask("9434765870");
    // The older answer, with id 12, arrives last. The second request has claimed the place since,
    // so 12 is dropped and 13 stays.
    late.give(OPEN);
    await first;
    expect(getState().getIn(["user", key, "id"])).toBe(13);
  },
);

test.each<[what: string, arrange: () => DeferredAction<unknown>]>([
  ["a video invitation", () => ArrangePatientVideoCall()],
  ["a request for pictures", () => ArrangePatientImageRequest()],
  ["a text message", () => ComposeLetter({ correspondenceType: "SMS", text: "" })],
])("%s in training reaches test patients alone, and a specialist's any", async (_what, arrange) => {
  // Abilities are registered outside the store, so a new store doesn't reset them and they would
  // leak into the next test.
  onTestFinished(() => registerAbilities([]));
  // Only whether a request goes out matters here; the failure ends the work right after the first
  // one.
  const { dispatch, getState, requests } = start({ "post /patients/create": failure(500) }, null);
  dispatch({ type: "UserFetched", args: { user: { id: 1, trainingMode: true } } });
  const isCreated = async (isReferrer: boolean, test?: boolean) => {
    registerAbilities(isReferrer ? ["ownCases"] : ["namedViews"]);
    // Emptied in place, since the page stub goes on recording into this same array.
    requests.length = 0;
    const arranged = dispatch(arrange());
    await dispatch(HideNhsNumberPrompt({ nhsNumber: "9434765919", test }));
    await arranged;
    return requests.length > 0;
  };
  expect(await isCreated(true)).toBe(false);
  expect(String(getState().get("ui").get("showErrorMessage"))).toContain("You are currently in training mode");
  // With "ownCases" the patient must be marked as a test patient; with "namedViews" an unmarked
  // one will do.
  expect([await isCreated(true, true), await isCreated(false)]).toEqual([true, true]);
});

test.each(["testing", "demo"])("nobody texts a real patient from a practice in %s mode", async (mode) => {
  onTestFinished(() => registerAbilities([]));
  registerAbilities(["ownCases"]);
  const { dispatch, getState, requests } = start({}, null);
  const practices = [{ id: 3, name: "Abbey Lane Surgery", [mode]: true }];
  dispatch({ type: "UserFetched", args: { user: { id: 1, practices }, currentPracticeId: 3 } });
  const composed = dispatch(ComposeLetter({ correspondenceType: "SMS", text: "" }));
  await dispatch(HideNhsNumberPrompt({ nhsNumber: "9434765919" }));
  await composed;
  expect(String(getState().get("ui").get("showErrorMessage"))).toContain(`practice is currently in ${mode} mode`);
  expect(requests).toEqual([]);
});

test("notes are saved one after the other, the latest text last; closing waits for them", async () => {
  const first = laterAnswer<object>();
  const answers = [first.answer, {}];
  const { dispatch, location, requests, room, type } = start({
    [NOTES]: () => answers.shift(),
    [`delete ${ROOM}`]: {},
  });
  type("c");
  // The first save must be under way before more is typed, otherwise "c" could be replaced before
  // it was ever sent.
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  type("co");
  // "co" is overtaken while "c" is still being saved, so it is not sent at all: the requests carry
  // "c", then "cough".
  type("cough");
  // Dispatched while a save is pending: the handler finishes the notes before it sends the delete,
  // which is why the delete comes third.
  const closed = dispatch(CancelPatientVideoCall());
  first.give({});
  await closed;
  expect(requests).toEqual([
    [NOTES, { notes: "c" }],
    [NOTES, { notes: "cough" }],
    [`delete ${ROOM}`, undefined],
  ]);
  expect(room()).toBeNull();
  expect(location.hash).toBe("/virtualconsultations");
});

test("closing leads back to the call about a case that goes on", async () => {
  const { dispatch, location } = start({ [`delete ${ROOM}`]: {} });
  let mark = "";
  // One value serves for all names, which is enough to remember the call that is joined below.
  vi.stubGlobal("sessionStorage", {
    getItem: () => mark,
    setItem: (_name: string, value: string) => {
      mark = value;
    },
  });
  await joinCall(9);
  await dispatch(CancelPatientVideoCall());
  expect(location.hash).toBe("/live");
});

test("notes that cannot be saved are given up only by the clinician", async () => {
  const { dispatch, getState, requests, room, type } = start({ [NOTES]: failure(500), [`delete ${ROOM}`]: {} });
  const question = () => getState().get("ui").get("showConfirmation");
  // The save fails with 500, yet awaiting it doesn't throw and no error is shown; the failure
  // comes up only on closing.
  await type("cough");
  expect(getState().get("ui").get("showErrorMessage")).toBeFalsy();

  const kept = dispatch(CancelPatientVideoCall());
  await vi.waitFor(() => expect(question()?.get("message")?.toString()).toContain("could not be saved"));
  // Declining makes the handler return before the delete, so the room stays open with its text.
  dispatch(HideConfirmation(false));
  await kept;
  expect(room()?.get("notes")).toBe("cough");

  const closed = dispatch(CancelPatientVideoCall());
  await vi.waitFor(() => expect(question()).toBeTruthy());
  dispatch(HideConfirmation(true));
  await closed;
  expect(room()).toBeNull();
  expect(requests.at(-1)?.[0]).toBe(`delete ${ROOM}`);
});

test("news of the room keep what is typed and the file that is open, and cover nothing", async () => {
  const news = laterAnswer<PatientInteraction>();
  const { dispatch, getState, room, type } = start({ [`get ${ROOM}`]: () => news.answer, [NOTES]: {} });
  dispatch({ type: "VCSelectedFile", args: { folder: { id: 8, selectedFileId: 3 }, showLightbox: true } });
  // The fetch starts while the notes are empty and file 3 is selected. Both change before the
  // answer, which still tells the old state, so the newer "cough" and file 4 win while the status
  // is taken from the answer.
  const fetched = dispatch(RefetchPatientVideoCall());
  await type("cough");
  dispatch({ type: "VCSelectedFile", args: { folder: { id: 8, selectedFileId: 4 }, showLightbox: true } });
  // A refetch must not cover the screen, even while its answer is outstanding.
  expect(getState().get("ui").get("busy")).toBe(false);
  news.give({ ...OPEN, status: "Completed", notes: "", folder: { id: 8, selectedFileId: 3 } });
  await fetched;
  expect(room()?.getIn(["folder", "selectedFileId"])).toBe(4);
  expect(room()?.toObject()).toMatchObject({ status: "Completed", notes: "cough", showLightbox: true });
});

test("what is answered after closing opens nothing", async () => {
  const news = laterAnswer<PatientInteraction>();
  const { dispatch, requests, room } = start({ [`get ${ROOM}`]: () => news.answer, [`delete ${ROOM}`]: {} });
  const fetched = dispatch(RefetchPatientVideoCall());
  await dispatch(CancelPatientVideoCall());
  news.give(OPEN);
  await fetched;
  expect(room()).toBeNull();
  // With no room open a refetch has nothing to ask about, so the count of requests must stay the
  // same.
  const asked = requests.length;
  await dispatch(RefetchPatientVideoCall());
  expect(requests).toHaveLength(asked);

  // Opening by link works after closing, unlike a refetch. The ids are strings here, as they would
  // be when read from an address, and lead to the same room.
  await dispatch(FetchPatientVideoCall({ patientRecordId: "5", id: "12" }));
  expect(room()?.get("id")).toBe(12);
});

test("news of the room that is left neither keep the next one shut nor take its place", async () => {
  const [next, news] = [laterAnswer<PatientInteraction>(), laterAnswer<PatientInteraction>()];
  const { dispatch, room } = start({
    [`get ${ROOM}`]: () => news.answer,
    "get /patients/interactions/videoconference/6/13": () => next.answer,
  });
  const opened = dispatch(FetchPatientVideoCall({ patientRecordId: 6, id: 13 }));
  // News of room 12 only joins the current claim on the room. If it made a claim of its own, the
  // answer for room 13 would be void and that room would not open.
  const fetched = dispatch(RefetchPatientVideoCall());
  next.give({ ...OPEN, id: 13, patient: { id: 6 } });
  await vi.waitFor(() => expect(room()?.get("id")).toBe(13));
  // Room 13 is open by now, so news of 12 no longer concerns the open room and is dropped.
  news.give(OPEN);
  await Promise.all([opened, fetched]);
  expect(room()?.get("id")).toBe(13);
});

test("notes that were not saved are there when their room opens again", async () => {
  const { dispatch, room, type } = start({
    [NOTES]: failure(500),
    [`get ${ROOM}`]: OPEN,
    "get /patients/interactions/videoconference/6/13": { ...OPEN, id: 13, notes: "other", patient: { id: 6 } },
  });
  await type("cough");
  await dispatch(FetchPatientVideoCall({ patientRecordId: 6, id: 13 }));
  expect(room()?.get("notes")).toBe("other");
  // The server still answers with empty notes; the text that failed to save is kept under the
  // address of its room and takes precedence. Room 13 has another address, so it showed its own
  // "other".
  await dispatch(FetchPatientVideoCall({ patientRecordId: 5, id: 12 }));
  expect(room()?.get("notes")).toBe("cough");
});

test("who is invited and then admitted", async () => {
  const invitation = { phoneNumber: "07700900123", recorded: false, proxy: true, proxyName: "Her son" };
  const { dispatch, location, requests, room } = start(
    {
      [`post ${ROOM}`]: {},
      [`post ${ROOM}/admit`]: {},
      [`get ${ROOM}`]: OPEN,
    },
    { ...OPEN, status: "Interacted" },
  );
  await dispatch(InvitePatientVideoCall(invitation));
  expect(requests).toEqual([[`post ${ROOM}`, { ...invitation, emailAddress: undefined }]]);
  expect(location.hash).toBe("/videoconsultation/5/12");

  const videoConsultation = room();
  if (videoConsultation) await dispatch(AdmitPatientToVideoCall({ videoConsultation }));
  expect(room()?.get("status")).toBe("Engaged");
});

test("who is invited and then admitted without an answer, and a consultation that ends so", async () => {
  const lost = failure();
  // Each read takes the next status: "Invited" proves that the invitation arrived, the first
  // "Engaged" that the admission did, the second answers the refetch after it, and "Completed"
  // proves the end. Another read in a handler would shift this order.
  const found = ["Invited", "Engaged", "Engaged", "Completed"].map((status) => ({ ...OPEN, status }));
  const { dispatch, getState, location, room } = start(
    {
      [`post ${ROOM}`]: lost,
      [`post ${ROOM}/admit`]: lost,
      [NOTES]: {},
      [`delete ${ROOM}`]: lost,
      [`get ${ROOM}`]: () => found.shift(),
    },
    { ...OPEN, status: "Pending" },
  );
  await dispatch(InvitePatientVideoCall({ phoneNumber: "07700900123", recorded: false, proxy: false }));
  expect(location.hash).toBe("/videoconsultation/5/12");
  const videoConsultation = room();
  if (videoConsultation) await dispatch(AdmitPatientToVideoCall({ videoConsultation }));
  expect(room()?.get("status")).toBe("Engaged");
  await dispatch(CancelPatientVideoCall());
  expect(room()).toBeNull();
  // All three lost requests turned out to have worked, so none may be reported as an error.
  expect(getState().get("ui").get("showErrorMessage")).toBeNull();
});

test("an invitation that is sent slowly opens no room over what has taken the screen meanwhile", async () => {
  const sent = laterAnswer<object>();
  const { dispatch, location } = start({ [`post ${ROOM}`]: sent.answer });
  const end = dispatch(InvitePatientVideoCall({ phoneNumber: "07700900123", recorded: false, proxy: false }));
  // Something else takes the main view after the invitation was begun and before it is answered.
  // The handler joined the earlier claim, finds it void and doesn't follow the link, so the
  // address stays empty.
  claimMainView();
  sent.give({ success: true });
  await end;
  expect(location.hash).toBe("");
});
