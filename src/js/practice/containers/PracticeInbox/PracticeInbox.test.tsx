/*
 * Runs the inbox in a real browser page against canned server answers and checks what is sent,
 * stored and shown. Each test goes through open, which prepares the answers, mounts the inbox and
 * dispatches ShowInbox before anything is clicked. The answers are functions over the test's own
 * objects, so a test changes the server's data by changing those objects and causing another
 * request.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import type { PracticeInboxEntry } from "../../../common/records/cases/PracticeInbox";
import { ADDRESS } from "../../actions/fixture";
import { PracticeActions } from "../../actions/PracticeActions";
import { openPart } from "../fixture";
import { PracticeInbox } from "./PracticeInbox";

/**
 * The key under which the answer for the lists is registered: method, then address.
 */
const LISTS = `post ${ADDRESS}/practiceConsultations`;

/**
 * A completed text case unless the fields say otherwise; they are spread last and so win.
 */
const caseOf = (id: number, fields: Partial<PracticeInboxEntry> = {}): PracticeInboxEntry => ({
  id,
  type: "TEXT",
  status: "COMPLETED",
  ...fields,
});

const button = (name: string) => page.getByRole("button", { name });
const box = (name: string) => page.getByRole("checkbox", { name });

type Cases = { answered?: PracticeInboxEntry[]; waiting?: PracticeInboxEntry[] };

/**
 * The counts are taken from the arrays, so the numbers in the tabs follow from the cases given.
 * The deleted list is empty throughout.
 */
const listsOf = ({ answered = [], waiting = [] }: Cases) => ({
  ...{ inboxItems: answered, inboxCount: answered.length, inboxPathways: [] },
  ...{ awaitingItems: waiting, awaitingCount: waiting.length, awaitingPathways: [] },
  ...{ deletedItems: [], deletedCount: 0, deletedFilterPathways: [] },
});

/**
 * Further answers are spread after the standard ones, so a test can add to them or replace one
 * with the same key.
 */
async function open(cases: Cases, answers: Record<string, unknown> = {}) {
  const clinicians = [
    { id: 1, firstName: "Ann", surname: "Bell" },
    { id: 2, firstName: "Carol", surname: "Young" },
  ];
  const part = await openPart(PracticeInbox, {
    // As they are at the time of the request.
    [LISTS]: () => listsOf(cases),
    // Copies the clinicians anew for each answer, so that someone pushed into the array later
    // shows up only after another request.
    [`get ${ADDRESS}/practiceConsultationFilter`]: () => ({
      ...{ inboxClinicians: [...clinicians], awaitingClinicians: [] },
      ...{ inboxServices: [], awaitingServices: [] },
    }),
    ...answers,
  });
  // Awaited, so that tests start after the inbox has been asked for.
  await part.dispatch(PracticeActions.Actions.ShowInbox());
  // The clinicians are returned as the same array that the answer reads, which lets a test add to
  // it.
  return { ...part, clinicians };
}

beforeEach(() => page.viewport(1280, 900));

test("a report that waits for the second of two GP systems is let into that one", async () => {
  // The case was started from both systems, but only the EMIS side is approved and synced below,
  // so SystemOne is the one still waiting.
  const started = { emisInitiatedCase: true, systemOneInitiatedCase: true };
  const call = caseOf(12, { ...started, emisReportApproved: true, emisSyncStatus: "Synced" });
  const { sent } = await open({ answered: [call] }, { "post /consultation/approveSystemReport/12": { success: true } });
  await button("Sync to record").click();
  // Polled, because the request may go out some time after the click has returned.
  await expect.poll(() => sent().map(([name]) => name)).toContain("post /consultation/approveSystemReport/12");
});

test("a questionnaire that its patient has answered is read like a report, until it goes to a service", async () => {
  const answered = { subType: "PatientQuestionnaire", questionnaire: { id: 5, status: "Completed" } } as const;
  // The two cases differ, apart from their ids, only in the departmentId of 13, so that field has
  // to account for the different outcome.
  const { getState } = await open({ waiting: [caseOf(12, answered), caseOf(13, { ...answered, departmentId: 3 })] });
  const opened = () => {
    const practice = getState().get("practice");
    return [practice.get("selectedReport")?.get("id"), practice.get("selectedRequest")?.get("id")];
  };
  await page.getByRole("tab", { name: "Awaiting response (2)" }).click();
  await button("12").click();
  // Case 12 has landed in selectedReport, and no request has been opened yet.
  expect(opened()).toEqual([12, undefined]);
  await button("13").click();
  // Case 13 went to selectedRequest; the 12 is still the report opened before.
  expect(opened()).toEqual([12, 13]);
});

test("whoever joins comes ticked, as long as nobody has been left out", async () => {
  const { clinicians, dispatch, sent } = await open({ answered: [caseOf(12)] });
  const searched = () => {
    // Looks at the latest request only, whichever that is.
    const { inboxFilter } = (sent().at(-1)?.[1] ?? {}) as Record<string, string>;
    // The filter travels as a JSON string inside the body, so it has to be parsed before its
    // clinicians can be compared.
    return JSON.parse(inboxFilter ?? "").clinicians;
  };
  await button("Filter By clinician").click();
  await box("Ann Bell").click();
  // Both were ticked at first, so clearing Ann, id 1, leaves Carol, id 2.
  await expect.poll(searched).toEqual([2]);
  await box("Ann Bell").click();
  // With everybody ticked again the field is absent from the JSON, which is not the same as a list
  // of 1 and 2: that would leave out anyone who joins later.
  await expect.poll(searched).toBeUndefined();

  clinicians.push({ id: 3, firstName: "Edmund", surname: "Thorne" });
  // Fetches the clinicians again without touching the filter, so the tick on the new name comes
  // from the missing restriction alone.
  await dispatch(PracticeActions.Actions.FetchPracticeConsultationFilter());
  await expect.element(box("Edmund Thorne")).toBeChecked();
});

test("whoever comes back to the window finds what was answered meanwhile", async () => {
  const cases: Cases = { waiting: [caseOf(12, { status: "TERMINATED" })] };
  await open(cases);
  await expect.element(page.getByRole("tab", { name: "Awaiting response (1)" })).toBeVisible();
  // Changes the object that open was given, not a copy, so the next request for the lists sees
  // case 12 as answered.
  Object.assign(cases, { answered: [caseOf(12)], waiting: [] });
  // Stands for the user's return to the window; no other step here causes the new request.
  window.dispatchEvent(new Event("focus"));
  // The case has moved over: awaiting goes from 1 to 0 and the shared inbox from 0 to 1.
  await expect.element(page.getByRole("tab", { name: "Awaiting response (0)" })).toBeVisible();
  await expect.element(page.getByRole("tab", { name: "Shared inbox (1)" })).toBeVisible();
});
