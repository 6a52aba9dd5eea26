/*
 * Checks over HTTP who may open, change or receive cases, their files and their reports, mostly by
 * the status of the answer. Before each test a new demo is started, five people sign in with a
 * browser each, and two of the referrer's cases are picked from the lists. Tests may therefore
 * claim, unshare or retire freely. Many of them send the same request from several people, so that
 * a refusal stands beside a success.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { CaseStory } from "../../demo/CaseStory";
import { picture } from "../../demo/caseParts";
import { demoPerson } from "../../demo/people";
import { type Browser, type Demo, startDemo } from "../../testing";

/**
 * Set anew by beforeEach, as are the browsers and cases below. Each browser keeps its own session,
 * so requests of different people can be mixed in one test.
 */
let demo: Demo;
let referrer: Browser;
let colleague: Browser;
let outsider: Browser;
let specialist: Browser;
let practiceManager: Browser;

/** With pictures, waiting for a dermatologist. */
let waiting: CaseListEntry;
/** A draft about another patient. */
let other: CaseListEntry;

beforeEach(async () => {
  demo = await startDemo();
  referrer = await demo.signedIn("referrer");
  colleague = await demo.signedIn("newterms");
  outsider = await demo.signedIn("forgetful");
  specialist = await demo.signedIn("specialist");
  practiceManager = await demo.signedIn("questionnaires");

  const cases = async (query: string) => (await referrer.get(`/consultation?${query}`)).json.cases as CaseListEntry[];
  // The demo must hold an outstanding case with an upload, and a draft; the casts hide a missing
  // one from the compiler, and it would show only when a test reads its fields.
  waiting = (await cases("outstanding=true")).find(({ hasUpload }) => hasUpload) as CaseListEntry;
  other = (await cases("drafts=true"))[0] as CaseListEntry;
});

/**
 * Takes the promise rather than the answer, so a request can be passed in without awaiting it
 * first.
 */
const status = async (answer: Promise<{ status: number }>) => (await answer).status;

test("a sent case is open to the practice's clinicians and the service, and changed by its own people", async () => {
  const read = (browser: Browser, { id }: CaseListEntry) => status(browser.get(`/consultation/case/${id}`));
  const everybody = [referrer, colleague, outsider, specialist, practiceManager];
  // The statuses follow the order of everybody: the outsider and the practice manager are refused
  // the sent case, while the draft opens for the referrer alone.
  expect(await Promise.all(everybody.map((browser) => read(browser, waiting)))).toEqual([200, 200, 403, 200, 403]);
  expect(await Promise.all(everybody.map((browser) => read(browser, other)))).toEqual([200, 403, 403, 403, 403]);
  // Spreading the draft and replacing its id gives a case that does not exist. An unknown id is a
  // 404, unlike the 403 for a case that exists but is closed to the person.
  expect(await read(referrer, { ...other, id: 9 })).toBe(404);

  const finds = async (browser: Browser) => {
    const { folders } = (await browser.get(`/consultation/listFolders?nhsNumber=${other.nhsNumber}`)).json;
    // Searching by the patient's number must not reveal the draft's folder to the colleague, who
    // may not read the draft itself.
    return (folders as PatientFolderRecord[]).some((folder) => folder.id === other.folder?.id);
  };
  expect([await finds(referrer), await finds(colleague)]).toEqual([true, false]);

  const id = String(waiting.id);
  // The colleague could read this case above, so these refusals show that reading gives no right
  // to change. As each step is refused, the case is still there to be claimed below.
  for (const step of ["retract", "rate", "markAsRead", "delete", "remind", "addAdditionalQuestions"]) {
    expect(await status(colleague.post(`/consultation/${step}`, { id }))).toBe(403);
  }
  // Claiming belongs to the specialist's side: the referrer is refused for their own case.
  expect(await status(referrer.post("/consultation/claim", { id }))).toBe(403);
  await specialist.post("/consultation/claim", { id });
  const unlockFiles = (browser: Browser) => status(browser.get(`/consultation/issueAccessCode?id=${id}`));
  // In the order specialist, colleague, referrer: asking for the access code is left to the
  // referrer, even after the specialist's claim.
  expect(await Promise.all([specialist, colleague, referrer].map(unlockFiles))).toEqual([403, 403, 200]);
  const share = { consultationId: id, sharedId: String(other.id) };
  // The referrer may read both cases, yet may not share one with the other.
  expect(await status(referrer.post("/consultation/shareConsultation", share))).toBe(403);
});

test("whoever manages a practice's drafts reads those of colleagues, and nobody else does", async () => {
  const about = { to: "rashes", patient: "9000000203" } as const;
  // The story is neither written nor sent, so it stays a draft of "forgetful", the person signed
  // in as the outsider.
  const { id, folder } = new CaseStory(demo.state, Date.now(), "forgetful", about).consultation;
  // Stored straight into the state, without an upload, and before read is called, because read
  // takes the id of the folder's first file.
  demo.state.folders.store(folder, picture("Elbow.svg", "#e3b59a", "#6d3f2c"), {});
  const read = async (browser: Browser) => [
    await status(browser.get(`/consultation/case/${id}`)),
    await status(browser.get(`/consultation/patientFile?folderId=${folder.id}&fileId=${folder.files[0]?.record.id}`)),
  ];
  expect(await read(outsider)).toEqual([200, 200]);
  expect(await read(referrer)).toEqual([403, 403]);
  // Signing in again in the same browser replaces the person, so from here on the variable
  // referrer stands for "partner".
  await referrer.signIn("partner");
  expect(await read(referrer)).toEqual([200, 200]);
});

test("files stay with their case and their patient", async () => {
  const folderId = String(waiting.folder?.id);
  const fileId = String(waiting.folder?.files?.[0]?.id);
  // The file's id stays fixed and only the folder varies, which lets the test ask for a real file
  // through the wrong folder.
  const file = (browser: Browser, folder: unknown) =>
    status(browser.get(`/consultation/patientFile?folderId=${folder}&fileId=${fileId}`));
  expect(await file(referrer, folderId)).toBe(200);
  expect(await file(specialist, folderId)).toBe(200);
  expect(await file(outsider, folderId)).toBe(403);
  // The referrer may open both folders, but the file is not in this one, so the answer is 404 and
  // not 403.
  expect(await file(referrer, other.folder?.id)).toBe(404);

  const change = (name: string, fields = {}) => referrer.post(`/consultation/${name}`, { folderId, fileId, ...fields });
  // The same rule for deleting: naming a case to which the file does not belong finds nothing, and
  // the file survives for the steps below.
  expect(await status(change("deleteFileFromPatientFolder", { consultationId: String(other.id) }))).toBe(404);
  const { files = [] } = (await change("unshareFileInPatientFolder")).json.folder as PatientFolderRecord;
  // Unsharing raises the version to 2 and touches this file alone; the others in the folder stay
  // shared.
  expect(files[0]).toMatchObject({ shared: false, version: 2 });
  expect(files.slice(1).every(({ shared }) => shared)).toBe(true);
  // The specialist opened this file above. Once unshared it is answered as if it did not exist,
  // with 404.
  expect(await file(specialist, folderId)).toBe(404);
  expect(await status(colleague.post("/consultation/deleteFileFromPatientFolder", { folderId, fileId }))).toBe(403);

  // No new bytes are sent here: the upload names an existing file by id, and must not carry it
  // over to another patient's folder.
  const copy = { folderId: String(other.folder?.id), nhsNumber: String(other.nhsNumber), fileId };
  expect(await status(referrer.upload("/consultation/uploadFileToPatientFolder", copy))).toBe(403);
});

test("a file is stored for the patient it was taken of, if its type is accepted", async () => {
  // The default number is that of the waiting case's patient and is worked out at each call, after
  // beforeEach has set the case.
  const upload = (name: string, type: string, nhsNumber = String(waiting.nhsNumber)) =>
    referrer.upload("/consultation/uploadFileToPatientFolder", {
      file: new File(["bytes"], name, { type }),
      nhsNumber,
      consultationId: String(waiting.id),
      consented: "true",
    });
  const { json } = await upload("letter.pdf", "application/pdf");
  expect(json.file).toMatchObject({ name: "letter.pdf", consented: true, hidden: false });
  // A new file goes to the end of the folder, hence at(-1).
  expect((json.folder as PatientFolderRecord).files?.at(-1)).toMatchObject({ id: json.fileId });
  expect(await status(upload("tool.exe", "application/x-msdownload"))).toBe(415);
  // The type is accepted here, so the 403 comes from the number, which is not that of the case's
  // patient.
  expect(await status(upload("letter.pdf", "application/pdf", String(other.nhsNumber)))).toBe(403);
});

test("a reply takes the files that it names, and no case lists them", async () => {
  const { cases } = (await referrer.get("/consultation")).json as { cases: CaseListEntry[] };
  const { id, nhsNumber } = cases.find(({ replyable }) => replyable) as CaseListEntry;
  const fields = { consultationId: String(id), nhsNumber: String(nhsNumber), hidden: "true" };
  const file = new File(["bytes"], "today.png", { type: "image/png" });
  const attach = async () =>
    (await referrer.upload("/consultation/uploadFileToPatientFolder", { ...fields, file })).json.fileId;
  // The uploads run one after the other, so the order of the ids is settled before it is compared
  // below.
  const fileIds = [await attach(), await attach()];
  await referrer.post("/consultation/markAsRead", { id: String(id) });

  // The key fileIds occurs once for each file, which a plain object could not hold, so the form is
  // built from pairs. The questions travel as JSON text within one field.
  const reply = new URLSearchParams([
    ["id", String(id)],
    ["questions", '["Better?"]'],
    ...fileIds.map((fileId): [string, string] => ["fileIds", String(fileId)]),
  ]);
  // The request goes straight to the app, past the browser helper, so the session cookie has to be
  // passed by hand.
  const headers = { cookie: referrer.cookie, "content-type": "application/x-www-form-urlencoded" };
  const url = "/consultation/addAdditionalQuestions";
  await demo.app.inject({ method: "POST", url, headers, payload: reply.toString() });

  const { call } = (await referrer.get(`/consultation/call?id=${id}`)).json as { call: CaseListEntry };
  expect(call.request?.question?.[0]?.files?.map((each) => each.id)).toEqual(fileIds);
  // The files stay in the folder but are marked hidden. Matching against an array also fixes its
  // length, so the folder holds these two and no more.
  expect(call.folder?.files).toMatchObject([{ hidden: true }, { hidden: true }]);
});

test("a report is mailed to secure addresses alone", async () => {
  const { cases } = (await referrer.get("/consultation")).json as { cases: CaseListEntry[] };
  const mail = (emailAddress: string) =>
    status(referrer.post("/consultation/emailReport", { id: String(cases[0]?.id), emailAddress }));
  expect(await mail("ward@nhs.net")).toBe(200);
  // The address merely contains the accepted domain; what counts is how it ends.
  expect(await mail("ward@nhs.net.evil.test")).toBe(400);
  const check = { "emails[]": "someone@example.test", practiceId: "1" };
  // Here the refusal is told in the body, so the test compares the answer and not a status.
  expect((await referrer.post("/consultation/verifySecureEmails", check)).json).toEqual({
    success: false,
    message: "invalid email",
  });
});

test.each([
  ["referrer", "/doctor"],
  ["specialist", "/specialist"],
] as const)("a %s who has left finds and opens nothing that was theirs there", async (who, page) => {
  const browser = await demo.signedIn(who, page);
  const person = demoPerson(demo.state, who);
  // The empty query asks for the plain list, and the last one leaves the start open and sets an
  // end far ahead, so that it covers every date in between.
  const lists = ["outstanding=true", "missingOutcomes=true", "", "bookings=true", "from=&to=2100-01-01-0000"];
  const listed = async () => {
    const answers = await Promise.all([
      ...lists.map((query) => browser.get(`/consultation?${query}`)),
      browser.get("/api/images"),
      browser.post("/patients/virtualConsultations"),
      browser.post("/consultation/correspondence"),
    ]);
    return answers.map(({ json }) => Number(json.count));
  };
  // The ids must be taken while the person still belongs there, since the lists are empty
  // afterwards.
  const { cases } = (await browser.get("/consultation")).json as { cases: CaseListEntry[] };
  const { id, patient } = cases[0] as CaseListEntry;
  const open = async () => [
    await status(browser.get(`/consultation/case/${id}`)),
    await status(browser.post("/api/gpc/carerecord", { patientRecordId: String(patient?.patientRecord?.id) })),
  ];
  // Without this the zeros below would prove nothing. The maximum is enough: a single list with
  // entries satisfies it.
  expect(Math.max(...(await listed()))).toBeGreaterThan(0);
  expect(await open()).toEqual([200, 200]);

  // Only the memberships end; the browser stays signed in. The refusals below therefore show that
  // access is checked at each request and not just at signing in.
  for (const { organisation } of demo.state.memberships.of(person)) demo.state.memberships.retire(person, organisation);
  // Five lists and the three other requests make eight zeros.
  expect(await listed()).toEqual(Array(lists.length + 3).fill(0));
  expect(await open()).toEqual([403, 403]);
});
