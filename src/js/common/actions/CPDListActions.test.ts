/*
 * Runs the CPD list's actions against the real reducers and a stubbed server, then checks the
 * state, the address and the requests that were sent. `start` builds the store for a test, with
 * default answers that the test can replace; `review` brings a case under review and writes in it.
 * Requests are recorded as pairs of name and fields, so a test can tell what was asked and in
 * which order.
 */
import { expect, test, vi } from "vitest";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { storeAfter } from "../reducers/fixture";
import { persist } from "../utils/store/persistent";
import { CPDListActions } from "./CPDListActions";
import { failure, laterAnswer, startWith, stubPage } from "./fixture";

const {
  FetchCPDs,
  FetchCPDsAtOffset,
  FieldValueChanged,
  QuestionValueChanged,
  SaveCPD,
  ShowCPDReport,
  ShowCPDReview,
  HideCPDReport,
} = CPDListActions.Actions;

/**
 * Holds just the fields that these tests need, hence the cast; index 0 is the one field and the
 * one question there is to edit.
 */
const REVIEWED = {
  id: 12,
  type: "CALL",
  summary: { fieldValues: [{ name: "learned", value: "" }] },
  request: { question: [{ answer: [{ answer: "" }] }] },
} as unknown as CaseRecord;

/** The real slices before a server that also gives these answers. */
function start(answers: Record<string, unknown> = {}) {
  const { location } = stubPage("/doctor");
  // A count of 21 at 10 a page makes 20 the offset of the third and last page, though the list
  // itself holds just one case.
  const list = { cases: [REVIEWED], count: 21 };
  // The test's answers are spread last, so they win over the defaults of the same name.
  const { requests } = startWith({ "get /user/stats": {}, "get /consultation/cpds": list, ...answers });
  return { ...storeAfter(), requests, location };
}

const listRequests = ({ requests }: ReturnType<typeof start>) =>
  requests.flatMap(([name, fields]) => (name === "get /consultation/cpds" ? [fields] : []));

test("another page keeps the category and the search", async () => {
  const store = start();
  await store.dispatch(FetchCPDs());
  expect(store.location.hash).toBe("#/cpds/unassigned");
  await store.dispatch(FetchCPDs({ state: "CLINICAL", keyword: "skin" }));
  await store.dispatch(FetchCPDsAtOffset(20));
  expect(listRequests(store)).toEqual([
    { state: "UNASSIGNED", keyword: "", offset: 0, max: 10 },
    { state: "CLINICAL", keyword: "skin", offset: 0, max: 10 },
    { state: "CLINICAL", keyword: "skin", offset: 20, max: 10 },
  ]);
  // The cases are compared exactly, the rest only in the named fields.
  const { cpds, ...page } = store.getState().get("cpdList").toJS();
  expect(cpds).toEqual([REVIEWED]);
  expect(page).toMatchObject({ state: "CLINICAL", keyword: "skin", offset: 20, count: 21 });
  expect(store.location.hash).toBe("#/cpds/clinical");
});

test("a list that can't be fetched says so and leaves the former one", async () => {
  const { dispatch, getState } = start({ "get /consultation/cpds": failure(500) });
  await dispatch(FetchCPDs());
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe("CPD cases loading failure");
  // No list was fetched before the failure, so the state is still null.
  expect(getState().getIn(["cpdList", "state"])).toBeNull();
  expect(getState().getIn(["ui", "busy"])).toBe(false);
});

/** A case under review, with the reflection that was written. */
async function review(store: ReturnType<typeof start>) {
  await store.dispatch(ShowCPDReview(persist(REVIEWED)));
  await store.dispatch(FieldValueChanged({ index: 0, valueField: "value", value: "Look twice" }));
  await store.dispatch(QuestionValueChanged({ index: 0, value: "Yes" }));
  // Read back from the store, because the edits make new objects and leave `REVIEWED` as it was.
  const written = store.getState().getIn(["cpdList", "cpdReview"]);
  if (!written) throw new Error("Nothing is under review");
  return written;
}

test("a saved reflection closes and is seen in its list", async () => {
  const store = start({ "post /consultation/cpd": { success: true } });
  await store.dispatch(FetchCPDs({ state: "CLINICAL", offset: 10 }));
  await store.dispatch(SaveCPD(await review(store)));
  expect(store.requests).toContainEqual([
    "post /consultation/cpd",
    {
      ...REVIEWED,
      summary: { fieldValues: [{ name: "learned", value: "Look twice" }] },
      request: { question: [{ answer: [{ answer: "Yes" }] }] },
    },
  ]);
  expect(store.getState().getIn(["cpdList", "ShowCPDReview"])).toBe(false);
  // SaveCPD doesn't wait for the list it fetches again, so the second request may come after the
  // save has ended.
  await vi.waitFor(() => expect(listRequests(store)).toHaveLength(2));
  expect(listRequests(store)[1]).toEqual({ state: "CLINICAL", keyword: "", offset: 10, max: 10 });
});

test("a reflection on a case of another list leaves that list on the screen", async () => {
  const store = start({ "post /consultation/cpd": { success: true } });
  // Brings in a message list while no CPD list has been fetched, so the save has no CPD page to
  // return to.
  store.tell({ type: "FetchedMessages", args: { messages: [], period: "completed", offset: 0, count: 0 } });
  await store.dispatch(SaveCPD(await review(store)));
  await vi.waitFor(() => expect(store.requests.at(-1)?.[0]).toBe("get /user/stats"));
  expect(listRequests(store)).toEqual([]);
  expect(store.getState().getIn(["messageList", "period"])).toBe("completed");
});

// Both a refusal in an ordinary answer and an HTTP error count as unsaved.
test.each([{ success: false }, failure(500)])("a reflection that is not saved stays open as it is", async (answer) => {
  const store = start({ "post /consultation/cpd": answer });
  const written = await review(store);
  await store.dispatch(SaveCPD(written));
  expect(store.getState().getIn(["ui", "showErrorMessage"])).toBe("CPD unsaved ");
  // `toBe` asks for the very same object: the failed save has not rebuilt the review.
  expect(store.getState().getIn(["cpdList", "cpdReview"])).toBe(written);
});

test("a save that ends late does not close the next reflection", async () => {
  const saved = laterAnswer<object>();
  const store = start({ "post /consultation/cpd": () => saved.answer });
  // Not awaited: the save of case 12 is still waiting for its answer when case 13 is opened.
  const saving = store.dispatch(SaveCPD(await review(store)));
  await store.dispatch(ShowCPDReview(persist({ ...REVIEWED, id: 13 })));
  saved.give({ success: true });
  await saving;
  expect(store.getState().getIn(["cpdList", "cpdReview", "id"])).toBe(13);
});

test("a report is open until it is hidden", async () => {
  const { dispatch, getState } = start();
  // A function, so that each call reads the state anew.
  const shown = (): unknown[] => [
    getState().get("cpdList").get("ShowCPDReport"),
    getState().get("cpdList").get("cpdReport"),
  ];
  const report = persist(REVIEWED);
  await dispatch(ShowCPDReport(report));
  expect(shown()).toEqual([true, report]);
  await dispatch(HideCPDReport());
  expect(shown()).toEqual([false, null]);
});
