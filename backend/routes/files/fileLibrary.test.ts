/*
 * Runs the file library's routes against the demo server. The tests act through the requests of
 * people who are signed in, then compare the answers with what demo.state holds, so a refusal must
 * also leave the stored files as they were. Where a test needs a case, a CaseStory takes it
 * through steps such as sending, claiming or answering, because the right to change a file depends
 * on how far its case has come.
 */
import { unzipSync } from "fflate";
import { expect, test } from "vitest";
import type { ImagePage } from "../../../src/js/common/records/files/PatientFolderRecord";
import { CaseStory } from "../../demo/CaseStory";
import { picture } from "../../demo/caseParts";
import { ORGANISATIONS } from "../../demo/organisations";
import { usernameOf } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Folder } from "../../state/files/folders";
import type { State } from "../../state/State";
import { type Browser, startDemoAt } from "../../testing";

test("patients' files are mailed to secure addresses alone", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const { items } = (await browser.get<ImagePage>("/api/images")).json;
  const mailTo = async (emailAddress: string) =>
    (await browser.post(`/api/images/email?ids=${items?.[0]?.id}`, { emailAddress })).status;
  const received = (address: string) => demo.state.outbox.list().filter(({ to }) => to === address).length;
  for (const elsewhere of ["someone@example.test", "someone@nhs.net.example.test", "a@nhs.net, b@example.test"]) {
    expect(await mailTo(elsewhere)).toBe(403);
    expect(received(elsewhere)).toBe(0);
  }
  // Array elements are evaluated from left to right, so the outbox is counted after the mail has
  // been answered.
  expect([await mailTo("clinic@nhs.net"), received("clinic@nhs.net")]).toEqual([200, 1]);
});

test("a mail with files tells who sends them, and whose each one is", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const { state } = demo;
  // No NHS number is given, which is why the mail shows "-" for this patient.
  const newborn = { practiceId: "1", firstName: "Baby", surname: "Jones", birthday: "2026-12-01" };
  await browser.post("/patients/create", newborn);
  const known = state.patients.of(ORGANISATIONS.abbeyLane);
  const files = ["Ellison", "Jones"].map((name) => {
    const patient = known.find(({ details }) => details.surname === name);
    if (!patient) throw new Error(`The practice has no ${name}`);
    return state.folders.store(state.folders.create(patient), picture(`${name}.svg`, "#e6bfa8", "#a8453a"), {});
  });
  const ids = files.map(({ record }) => `ids=${record.id}`).join("&");
  await browser.post(`/api/images/email?${ids}`, { emailAddress: "clinic@nhs.net" });
  // The files are listed in the order of the ids in the query, since chosen looks them up one by
  // one.
  expect(state.outbox.list()[0]?.text.split("\n")).toEqual([
    "Amelia Hart sends you 2 file(s):",
    "Margaret Ellison, born 12 Apr 1951, NHS number 943-476-5919: Ellison.svg",
    "Baby Jones, born 01 Dec 2026, NHS number -: Jones.svg",
  ]);
});

test("a file that is sent again after a lost answer is there once, as it was sent last", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const countFiles = async () => (await browser.get<ImagePage>("/api/images")).json.count ?? 0;
  const before = await countFiles();
  const send = async (uuid: string, name: string): Promise<number> => {
    const file = new File(["rash"], name, { type: "image/png" });
    const answer = await browser.upload("/consultation/uploadPatientImage", {
      nhsNumber: NHS_NUMBERS.usual,
      uuid,
      file,
    });
    return answer.json.fileId as number;
  };
  await send("a", "Rash.png");
  const id = await send("a", "Rash, cropped.png");
  await send("b", "Other.png");
  // Three uploads add two files: the second "a" replaces the first, while "b" stays a file of its
  // own although its content is the same.
  expect(await countFiles()).toBe(before + 2);
  // The id is that of the second upload, because the first file has been removed and its id with
  // it.
  expect(demo.state.folders.withFile(id)?.file(id).record.name).toBe("Rash, cropped.png");
});

test.each([
  ["doctor", "practice"],
  ["specialist", "service"],
])("what a GP who is a specialist as well uploads on the page %s is the %s's", async (appId, kind) => {
  const { brookStreet, castleHill } = ORGANISATIONS;
  const { demo, browser } = await startDemoAt("/specialist", "partner");
  // The session now has a current practice as well as a current service, so that appId alone
  // decides which of the two gets the file.
  await browser.get(`/doctor?id=${brookStreet.id}`);
  const file = new File(["rash"], "Rash.png", { type: "image/png" });
  const { json } = await browser.upload("/consultation/uploadPatientImage", { nhsNumber: "9000000084", appId, file });
  expect(demo.state.folders.withFile(Number(json.fileId))?.patient.practice.kind).toBe(kind);
  // This practice has the same number as the service.
  const { items } = (await browser.get<ImagePage>(`/api/images?origin=false&practiceId=${castleHill.id}`)).json;
  // Numbers are unique only within a kind of organisation, so a search that went by the number
  // alone would show the service's file among this practice's.
  expect(items?.map(({ id }) => id)).not.toContain(json.fileId);
});

test.each<[string, (story: CaseStory, state: State) => void]>([
  ["its answer", (story) => story.answer("A rash.")],
  [
    "its referrer's leaving",
    ({ consultation: { requester, patient } }, { memberships }) => memberships.retire(requester, patient.practice),
  ],
])("until %s only a case's own people delete its files, and nobody a part of their choice", async (_when, end) => {
  const { demo, browser: colleague } = await startDemoAt("/doctor?id=1", "newterms");
  const referrer = await demo.signedIn("referrer");
  const about = { to: "rashes", patient: NHS_NUMBERS.usual } as const;
  const story = new CaseStory(demo.state, Date.now(), "referrer", about).write("What is this?").send();
  const { folder, id } = story.consultation;
  const { folders } = demo.state;
  // One file lies in a new folder outside any case and the other in the case's folder, so the
  // choice mixes what the colleague may change with what they may not.
  const files = [folders.create(folder.patient), folder].map((each) =>
    folders.store(each, picture("Arm.svg", "#e6bfa8", "#a8453a"), {}),
  );
  const remove = async (browser: Browser) =>
    (await browser.post(`/api/images/delete?${files.map(({ record }) => `ids=${record.id}`).join("&")}`, {})).json;
  const deleted = () => files.map(({ record }) => record.hidden === true);

  // Only the second file belongs to the open case, yet the first one stays as it was too: the
  // route asks about all the files before it changes one.
  expect(await remove(colleague)).toMatchObject({ success: false, errors: expect.stringContaining(`Case ${id}`) });
  expect(deleted()).toEqual([false, false]);
  expect(await remove(referrer)).toEqual({ success: true });
  expect(deleted()).toEqual([true, true]);
  // Either ending must leave whyClosed without a reason to give the colleague: an answered case is
  // completed, and a case whose referrer has left has nobody to refer them to.
  end(story, demo.state);
  // Deleting toggles. The referrer has hidden both files, so the same request brings them back,
  // and false in the next line means that it worked.
  expect(await remove(colleague)).toEqual({ success: true });
  expect(deleted()).toEqual([false, false]);
});

test("a specialist turns and flags the pictures of their own cases, and nobody else at the service does", async () => {
  const { demo, browser: specialist } = await startDemoAt("/specialist?id=1", "specialist");
  const about = { to: "rashes", patient: NHS_NUMBERS.usual } as const;
  const story = new CaseStory(demo.state, Date.now(), "referrer", about).write("What is this?").send();
  const store = (name: string) =>
    demo.state.folders.store(story.consultation.folder, picture(name, "#e6bfa8", "#a8453a"), {});
  const [arm, keptBack] = [store("Arm.svg"), store("Kept back.svg")];
  // The picture stays in the case's folder but is no longer shared, and so the specialist gets 404
  // for it even after claiming the case.
  keptBack.record.shared = false;
  const change = async (browser: Browser, { record }: typeof arm) => {
    // Both requests are under way at once, but Promise.all keeps their order: the first status is
    // that of the turn, the second that of the flag.
    const steps = ["rotate", "makeImageSensitive"].map((step) => browser.post(`/api/images/${record.id}/${step}`));
    return (await Promise.all(steps)).map(({ status }) => status);
  };

  expect(await change(specialist, arm), "not claimed yet").toEqual([404, 404]);
  story.claim();
  // One reads the service's figures, and with them its cases; the other looks at its files.
  for (const who of ["analyst", "viewer"]) expect(await change(await demo.signedIn(who), arm)).toEqual([404, 404]);
  // A refused request must leave no trace. The flag is undefined rather than false because the
  // picture was stored without marks.
  expect([arm.quarterTurns, arm.record.sensitiveFlag]).toEqual([0, undefined]);
  expect(await change(specialist, keptBack)).toEqual([404, 404]);
  expect(await change(specialist, arm)).toEqual([200, 200]);
  expect([arm.quarterTurns, arm.record.sensitiveFlag]).toEqual([1, true]);
});

test("what patients have sent counts as seen once its clinician opens it, not an administrator in their name", async () => {
  const { demo, browser: clinician } = await startDemoAt("/doctor?id=1", "referrer");
  const acting = await demo.signedIn("system");
  // From here on both browsers act as the same person, and only the session tells the
  // administrator from the clinician.
  await acting.post("/login/switch", { username: usernameOf("referrer") });
  await acting.get("/doctor?id=1");
  const unread = async () => (await clinician.get("/user/current")).json.unreadFilesCount;
  const folder = demo.state.folders.list().find(({ consultationId }) => consultationId);
  if (!folder) throw new Error("The demonstration has no video consultation.");
  const { record } = demo.state.folders.store(folder, picture("Arm.svg", "#e6bfa8", "#a8453a"), {
    uploadFromPatient: true,
  });
  const fields = { folderId: String(folder.id), fileId: String(record.id) };
  const open = async (browser: Browser) => [
    (await browser.post("/consultation/selectFileInPatientFolder", fields)).status,
    (await browser.post("/consultation/selectFileInPatientVirtualFolder", fields)).status,
    (await browser.get("/api/images")).status,
  ];
  // Counted after the patient's file is stored, so that there is something unread for the
  // clinician to bring down.
  const before = await unread();
  // The statuses matter: they show that the administrator did get at the file, so the count stays
  // the same because nothing was marked and not because nothing was opened.
  expect(await open(acting)).toEqual([200, 200, 200]);
  expect(await unread()).toBe(before);
  await open(clinician);
  // The exact number is left open, since listing the library marks every file on the page as seen
  // and not just the one stored here.
  expect(await unread()).toBeLessThan(Number(before));
});

test("files that are downloaded together have names that every computer takes, and say whose they are of several patients", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const add = async (nhsNumber: string) => {
    const file = new File(["rash"], "Arm: before?.png", { type: "image/png" });
    return (await browser.upload("/consultation/uploadPatientImage", { nhsNumber, file })).json.fileId;
  };
  const namesOf = async (ids: unknown[]) => {
    const query = ids.map((id) => `ids=${id}`).join("&");
    let p: unknown;
    // An answer may come without p, so the link is asked for again until there is one. The loop
    // has no other end.
    while (!p) p = (await browser.get(`/api/images/zipLink?${query}`)).json.p;
    // The archive is needed as raw bytes, so the request goes to the app directly and has to carry
    // the browser's cookie itself.
    const headers = { cookie: browser.cookie };
    const { rawPayload } = await demo.app.inject({ url: `/api/images/zipDownload?p=${p}`, headers });
    return Object.keys(unzipSync(rawPayload));
  };
  const [first, second, others] = [await add("9434765919"), await add("9434765919"), await add("9434765870")];
  // Windows allows neither ":" nor "?" in a file name, so "Arm: before?.png" becomes "Arm-
  // before-.png". The number in front keeps two files of the same name apart in the zip.
  expect(await namesOf([first, second])).toEqual(["1 Arm- before-.png", "2 Arm- before-.png"]);
  // With two NHS numbers among the files, each name also gets its patient's name and number.
  expect(await namesOf([first, others])).toEqual([
    "1 Margaret Ellison, 943-476-5919, Arm- before-.png",
    "2 Thomas Okafor, 943-476-5870, Arm- before-.png",
  ]);
});

test("what a case gets from the library keeps its marks, and the service sees a recording that it is given", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  // "%2B" stands for a plus sign, which would be read as a space if it were written as it is.
  const { items } = (await browser.get<ImagePage>("/api/images?mimeTypes=video/mp4%2BvideoConsultationId")).json;
  const fileId = Number(items[0]?.id);
  const library = demo.state.folders.withFile(fileId) as Folder;
  const { record } = library.file(fileId);
  record.metadata = { ...record.metadata, "Vornalix/ImageClassificationLabel": "Gait" };
  for (const change of ["makeImageSensitive", "rotate"]) await browser.post(`/api/images/${fileId}/${change}`);
  // This toggles, so hasPid is true further down only because the recording starts without the
  // mark.
  await browser.post("/consultation/togglePatientFilePid", { fileId: String(fileId) });

  const { nhsNumber } = library.patient;
  const about = { to: "rashes", patient: nhsNumber } as const;
  const story = new CaseStory(demo.state, Date.now(), "referrer", about).write("What is this?");
  const { folder } = story.consultation;
  const copy = { fileId: String(fileId), nhsNumber, folderId: String(folder.id) };
  // No file is sent along: fileId names the one in the library that is to be copied into the
  // case's folder.
  const { json } = await browser.upload("/consultation/uploadFileToPatientFolder", copy);
  story.send().claim();
  const specialist = await demo.signedIn("specialist");
  const received = (await specialist.get(`/consultation/fetchPatientFolder?id=${folder.id}`)).json.folder;
  expect(received).toMatchObject({ files: [{ id: json.fileId, sensitiveFlag: true, hasPid: true }] });
  // quarterTurns belongs to the stored file and not to its record, so it is looked up in the state
  // and not in the specialist's answer.
  expect(folder.file(Number(json.fileId))).toMatchObject({
    quarterTurns: 1,
    record: { metadata: { "Vornalix/ImageClassificationLabel": "Gait" } },
  });
});

test("whoever says no to teaching means a chosen picture as well as its copy, and what was refused stays refused", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const { items } = (await browser.get<ImagePage>("/api/images?consented=true")).json;
  const fileId = Number(items[0]?.id);
  const library = demo.state.folders.withFile(fileId) as Folder;
  const { nhsNumber } = library.patient;
  const { folder } = (await browser.get(`/consultation/createPatientFolder?nhsNumber=${nhsNumber}`)).json;
  const copy = { fileId: String(fileId), nhsNumber, folderId: String((folder as Folder).id) };
  // The order matters, as each step starts from what the one before has left. An upload without an
  // answer keeps the consent as it stands: true at first, and still false after the refusal. The
  // library's own file has to follow along with the new copy.
  for (const [answer, isConsented] of [
    [{}, true] as const,
    [{ consented: "false" }, false] as const,
    [{}, false] as const,
  ]) {
    const { json } = await browser.upload("/consultation/uploadFileToPatientFolder", { ...copy, ...answer });
    expect(json.file).toMatchObject({ consented: isConsented });
    expect(library.file(fileId).record.consented).toBe(isConsented);
  }
});
