/*
 * Plays a video consultation through over HTTP from both ends: a signed-in clinician, and a
 * patient without a session who proves who they are with the link's code and a date of birth. The
 * setup opens both browsers and counts in `pushed` what the clinician's own topic is sent. `begin`
 * creates the patient and the consultation, and returns the address for the clinician's requests
 * and the code for the patient's. The tests then go from invitation through waiting room,
 * admission and end, and check who may reach the files that both sides share.
 */
import { beforeEach, expect, test } from "vitest";
import type {
  ImagePage,
  PatientFileRecord,
  PatientFolderRecord,
} from "../../../src/js/common/records/files/PatientFolderRecord";
import type { VirtualConsultation } from "../../../src/js/common/records/patients/PatientInteraction";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemoAt } from "../../testing";

/**
 * The outbox is expected to hold this number as 07700900301, so the spaces also check that they
 * are dropped on the way.
 */
const NUMBER = "07700 900 301";
/**
 * Day first. It has to fit the patient behind `NHS_NUMBERS.usual`: one day later, 13/04/1951, is
 * refused with 403 further down.
 */
const BORN = { dateOfBirth: "12/04/1951" };

let demo: Demo;
let clinician: Browser;
let patient: Browser;
/** How often the clinician's room was told to ask again. */
let pushed: number;

beforeEach(async () => {
  ({ demo, browser: clinician } = await startDemoAt("/doctor?id=1", "referrer"));
  patient = demo.openBrowser();
  pushed = 0;
  // The topic belongs to the same person who is signed in as `clinician`. Messages of another type
  // are left out, so the expected numbers depend on announced consultations alone.
  demo.state.topics.subscribe(userTopic(demoPerson(demo.state, "referrer").id), ({ type }) => {
    if (type === "virtualconsultation") pushed += 1;
  });
});

/** Returns the consultation's address and the link's code. */
async function begin(by = clinician, organisation: Record<string, string> = { practiceId: "1" }) {
  const created = await by.post("/patients/create", { nhsNumber: NHS_NUMBERS.usual, ...organisation });
  const { id: patientId } = created.json.patient as { id: number };
  // This only begins the consultation. Nobody is invited until a phone number is posted to the
  // address that is returned.
  const { json } = await by.post(`/patients/interactions/videoconference/${patientId}`);
  return { address: `/patients/interactions/videoconference/${patientId}/${json.id}`, code: String(json.code), json };
}

/**
 * Asked as the clinician, whichever browser a test works with. Tests compare the count before and
 * after, as the demo may have past consultations of its own.
 */
const past = async (filter = "") => (await clinician.post("/patients/virtualConsultations", { filter })).json;

test("a consultation from its invitation to the list of past ones", async () => {
  const { address, code } = await begin();
  const before = Number((await past()).count);
  // A landline number is refused, while the mobile number in the next request is taken.
  expect((await clinician.post(address, { phoneNumber: "01632 960 301" })).status).toBe(400);
  await clinician.post(address, { phoneNumber: NUMBER, proxy: "true", proxyName: "Her son" });
  expect(demo.state.outbox.list()[0]).toMatchObject({ to: "07700900301", link: `/patient.html?code=${code}` });
  // The patient has not come in yet, so `admit()` fails and the status is not "Engaged" either.
  expect((await clinician.post(`${address}/admit`)).status).toBe(400);

  await patient.get(`/patients/interactions/${code}`);
  const waiting = await patient.post(`/patients/interactions/${code}`, BORN);
  expect(waiting.json).toMatchObject({ status: "Interacted" });
  // A token at this point would let the patient into the room before the clinician has admitted
  // them.
  expect(waiting.json).not.toHaveProperty("twilioVideoToken");

  await clinician.post(`${address}/notes`, { notes: "Walks better." });
  await clinician.post(`${address}/admit`);
  const { json: room } = await clinician.get(address);
  expect(room).toMatchObject({ status: "Engaged", notes: "Walks better.", proxyName: "Her son" });
  // The same request that brought no token from the waiting room brings one now, since the
  // clinician has admitted the patient in between.
  const { json: admitted } = await patient.post(`/patients/interactions/${code}`, BORN);
  expect(admitted.twilioVideoToken).toMatch(/^local:/);
  expect(admitted.twilioVideoToken).not.toBe(room.twilioVideoToken);
  expect(JSON.stringify(admitted)).not.toContain("Walks better.");
  const live = await clinician.postJson("/patients/liveVirtualConsultations/");
  // The list leads to the page and not to the endpoint: /patients/interactions/videoconference/5/9
  // becomes #/videoconsultation/5/9.
  const reOpenLink = address.replace("/patients/interactions/videoconference", "#/videoconsultation");
  expect(live.json.items).toContainEqual(expect.objectContaining({ reOpenLink }));
  // Neither the saved room notes nor the refused admission is in this count: the one route
  // announces nothing, the other throws before it does.
  expect(pushed).toBe(4);

  await clinician.delete(address);
  // Closed twice on purpose. The second `cancel()` returns false, so the count goes from 4 to 5
  // and not to 6.
  await clinician.delete(address);
  expect(pushed).toBe(5);
  expect(demo.state.videoRooms.knows(String(room.twilioVideoToken))).toBe(false);
  await clinician.post(`${address}/newnotes`, { notes: "Sent for an X-ray." });
  const { items, count } = await past();
  expect(count).toBe(before + 1);
  // The latest end comes first, so this is the one just closed. Its notes start with those from
  // the room, followed by what was added afterwards.
  const [latest] = items as VirtualConsultation[];
  expect(latest?.notes?.map(({ notes }) => notes)).toEqual(["Walks better.", "Sent for an X-ray."]);
});

test("past consultations are found by the NHS number; one without an invitation never was one", async () => {
  const { address } = await begin();
  const { count } = await past("943 476");
  // It ends without ever having been invited, so the count taken before must still be right.
  await clinician.delete(address);
  expect(await past("943 476")).toMatchObject({ count, filter: "943 476", max: 10, offset: 0 });
  expect(await past("111")).toMatchObject({ items: [], count: 0 });
});

test("nobody but its clinician opens a consultation, and each side has its own selection of files", async () => {
  const { address, code, json } = await begin();
  await clinician.post(address, { phoneNumber: NUMBER });
  const { id: folderId } = json.folder as PatientFolderRecord;
  const [file0, file1] = ["Knee.png", "Hip.png"].map((name) => new File(["x"], name, { type: "image/png" }));
  // The number ties a flag to its file: `sensitiveFlag1` belongs to `file1`, so Hip.png comes out
  // as sensitive and Knee.png does not.
  await clinician.upload(`/patients/interactions/${code}/virtualFiles`, {
    file0: file0 as File,
    file1: file1 as File,
    sensitiveFlag1: "true",
    filesCount: "2",
    consented: "true",
  });
  const [knee, hip] = ((await clinician.get(address)).json.folder as PatientFolderRecord).files ?? [];
  expect([knee?.sensitiveFlag, hip?.sensitiveFlag]).toEqual([false, true]);

  // Both sides use one endpoint. The session speaks for the clinician, while the patient has to
  // send the code and the birth date as `proof`.
  const select = (by: Browser, fileId: unknown, proof: Record<string, string> = {}) =>
    by.post("/consultation/selectFileInPatientVirtualFolder", {
      folderId: String(folderId),
      fileId: String(fileId),
      ...proof,
    });
  expect((await select(clinician, knee?.id)).json.folder).toMatchObject({ selectedFileId: knee?.id });
  expect((await select(patient, hip?.id, { code, ...BORN })).json.folder).toMatchObject({ selectedFileId: hip?.id });
  // In the clinician's view `selectedFileId` is their own choice, and the patient's stands under
  // `specialistSelectedFileId`. Neither selection has overwritten the other.
  expect((await clinician.get(address)).json.folder).toMatchObject({
    selectedFileId: knee?.id,
    specialistSelectedFileId: hip?.id,
  });

  const remove = (by: Browser, proof = {}) =>
    by.post("/consultation/deleteFileFromVirtualPatientFolder", {
      folderId: String(folderId),
      fileId: String(knee?.id),
      ...proof,
    });
  const colleague = await demo.signedIn("partner");
  const proof = `code=${code}&dateOfBirth=12%2F04%2F1951`;
  const file = `/consultation/patientFile?folderId=${folderId}&fileId=${hip?.id}`;
  // Read this next to the statuses below. No proof at all gives 401; a wrong birth date, or a step
  // that is not for this person, gives 403. With the right proof the patient may see a file and
  // its thumbnail, but not delete one.
  expect([
    (await select(patient, knee?.id)).status,
    (await select(patient, knee?.id, { code, dateOfBirth: "13/04/1951" })).status,
    (await remove(patient, { code, ...BORN })).status,
    (await remove(colleague)).status,
    (await colleague.get(address)).status,
    (await patient.get(file)).status,
    (await patient.get(`${file}&${proof}`)).status,
    (await patient.get(`/consultation/patientVirtualFileThumbnail?fileId=${hip?.id}&${proof}`)).status,
  ]).toEqual([401, 403, 403, 403, 403, 401, 200, 200]);

  // Earlier steps may have pushed messages too, so only the difference made by the removal is
  // checked.
  const heard = pushed;
  await remove(clinician);
  expect(pushed).toBe(heard + 1);
  // The removed file was the clinician's selected one. The selection has to become null, or it
  // would point to a file that is gone.
  expect((await clinician.get(address)).json.folder).toMatchObject({ files: [{ id: hip?.id }], selectedFileId: null });
});

test("what both sides show each other is in the library, but not among what may be used for teaching", async () => {
  const { address, code } = await begin();
  await clinician.post(address, { phoneNumber: NUMBER });
  const show = (by: Browser, name: string, proof = {}) => {
    const file0 = new File(["x"], name, { type: "image/png" });
    const fields = { file0, filesCount: "1", consented: "true", ...proof };
    return by.upload(`/patients/interactions/${code}/virtualFiles`, fields);
  };
  await show(clinician, "Exercise.png");
  await show(patient, "Knee.png", BORN);
  // Both uploads said `consented: "true"`, and still they have to turn up in the list that is
  // asked for with `consented=false`.
  const { items } = (await clinician.get("/api/images?consented=false")).json as ImagePage;
  expect(items.map(({ fileName }) => fileName)).toEqual(expect.arrayContaining(["Exercise.png", "Knee.png"]));
});

test("a colleague sees the patient's files, but not the recording of what was said", async () => {
  const isRecording = ({ metadata }: PatientFileRecord) => metadata?.videoConsultationId !== undefined;
  // Taken from the demo's own data, as no test here makes a recording.
  const folder = demo.state.folders.list().find(({ files }) => files.some(({ record }) => isRecording(record)));
  const colleague = await demo.signedIn("registrar");
  for (const { record } of folder?.files ?? []) {
    const address = `/consultation/patientFile?folderId=${folder?.id}&fileId=${record.id}`;
    expect((await clinician.get(address)).status).toBe(200);
    expect((await colleague.get(address)).status).toBe(isRecording(record) ? 404 : 200);
  }
  // Without a folder the loop above would run zero times and prove nothing; this check then fails.
  expect(folder?.files.length).toBeGreaterThan(1);
});

test("specialists invite patients for their service, and no case takes the files", async () => {
  const specialist = await demo.signedIn("specialist");
  const service = String(
    demo.state.memberships.of(demoPerson(demo.state, "specialist"), "service")[0]?.organisation.id,
  );
  const { address } = await begin(specialist, { practiceId: "", departmentId: service });
  expect((await specialist.post(address, { phoneNumber: NUMBER })).status).toBe(200);
  const file = new File(["x"], "Letter.pdf", { type: "application/pdf" });
  await specialist.get("/specialist");
  const uploaded = await specialist.upload("/consultation/uploadPatientImage", { nhsNumber: NHS_NUMBERS.usual, file });
  expect(uploaded.status).toBe(200);

  const { json } = await begin();
  const { folders } = (await clinician.get(`/consultation/listFolders?nhsNumber=${NHS_NUMBERS.usual}`)).json;
  const { id } = json.folder as PatientFolderRecord;
  // The consultation's folder belongs to the same patient, yet it must not be offered among the
  // folders that are listed by NHS number.
  expect((folders as PatientFolderRecord[]).map((folder) => folder.id)).not.toContain(id);
});
