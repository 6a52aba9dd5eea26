/*
 * Checks how files and request bodies fare on their way in and out of the application. Each test
 * gets a fresh demonstration and a signed-in referrer, whose cookie also goes along where
 * `app.inject` is called directly to see the raw answer.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import type { CaseListEntry } from "../src/js/common/records/cases/CaseRecord";
import { type Browser, type Demo, startDemo } from "./testing";

let demo: Demo;
let browser: Browser;

beforeEach(async () => {
  demo = await startDemo();
  browser = await demo.signedIn("referrer");
});

// The declared type decides between inline and attachment, not the ending: `page.pdf` sent as HTML
// is saved. The apostrophe becomes `%27` because it delimits the parts of `filename*`.
test.each([
  ["scan.png", "image/png", "inline; filename*=UTF-8''scan.png"],
  ["letter.pdf", "application/pdf", "inline; filename*=UTF-8''letter.pdf"],
  ["study.dcm", "application/dicom", "inline; filename*=UTF-8''study.dcm"],
  ["Märch's notes.docx", "application/msword", "attachment; filename*=UTF-8''M%C3%A4rch%27s%20notes.docx"],
  ["page.pdf", "text/html", "attachment; filename*=UTF-8''page.pdf"],
])("%s, sent as %s, comes back with the disposition %s", async (name, type, disposition) => {
  const { cases } = (await browser.get("/consultation?drafts=true")).json as { cases: CaseListEntry[] };
  const [{ id, nhsNumber, patientFolderId } = {}] = cases;
  const { json } = await browser.upload("/consultation/uploadFileToPatientFolder", {
    file: new File(["<form action='https://evil.test'>"], name, { type }),
    consultationId: String(id),
    nhsNumber: String(nhsNumber),
  });
  const url = `/consultation/patientFile?folderId=${patientFolderId}&fileId=${json.fileId}`;
  const { headers } = await demo.app.inject({ url, headers: { cookie: browser.cookie } });
  expect(headers["content-disposition"]).toBe(disposition);
  expect(headers["content-security-policy"]).toContain("form-action 'none'");
  expect(headers["cache-control"], "once signed out, nobody reads it any more").toBe("no-store");
});

test("what is looked at can be asked for again for an hour, as the browser's own reader does", async () => {
  // Only the date is faked; real timers go on, so the requests can still finish.
  vi.useFakeTimers({ toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const p = demo.state.downloads.keep({ name: "letter.pdf", type: "application/pdf", bytes: Buffer.from("%PDF") });
  const looks: number[] = [];
  // The minutes add up, as each step starts from the faked time: the link is asked for after 0, 59
  // and 61 minutes, and the last is past the hour.
  for (const minutes of [0, 59, 2]) {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    looks.push((await browser.get(`/consultation/patientFileDownload?forView=true&p=${p}`)).status);
  }
  expect(looks).toEqual([200, 200, 404]);
});

/**
 * Breaks off without a closing boundary. Only the fifth row below completes it, to "pixels", and
 * so gets 415 instead of 400.
 */
const PART = '--x\r\nContent-Disposition: form-data; name="avatar"; filename="me.png"\r\n\r\npix';

test.each([
  ["multipart/form-data; boundary=x", PART, 400],
  ["multipart/form-data", PART, 400],
  ["application/json", "{", 400],
  ["application/json", "5", 400],
  ["multipart/form-data; boundary=x", `${PART}els\r\n--x--\r\n`, 415],
  [undefined, undefined, 200],
])("a body of the type %s that reads %j is answered with %i", async (type, payload, status) => {
  // Without a type the header is left out altogether, not sent as undefined.
  const headers = { cookie: browser.cookie, ...(type && { "content-type": type }) };
  const answer = await demo.app.inject({ method: "POST", url: "/user/1/profile", headers, payload });
  expect(answer.statusCode).toBe(status);
});
