/*
 * These tests check which view is brought up to date, or left alone, when answers arrive late or
 * in an unexpected order. A questionnaire that is sent again reloads the list or the record opened
 * last, unless something else has taken the screen meanwhile. An opened draft likewise must not be
 * covered by a list that was asked for earlier and arrives after it.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { answerConfirmation, laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from "../MessageListActions";
import { PatientListActions } from "../PatientListActions";
import { LiveCallActions } from ".";

vi.mock("../../../common/actions/notify", () => ({ closeNotice() {}, notify() {} }));

const { EditDraftConsultation, RefreshedLiveCall, ResendExpiredQuestion } = LiveCallActions.Actions;
const { FetchMessages, RefreshMessages } = MessageListActions.Actions;
const { FetchPatient } = PatientListActions.Actions;

const LIST = "get /consultation";
const RECORD = "get /patients/consultations/1";
const openList = FetchMessages({ period: "outstanding" });
const openRecord = FetchPatient({ id: 1 });

/** The referrer has agreed to send the questionnaire of a row once more. */
async function resendFrom(opening: unknown[], answer: unknown) {
  const page = startReferrer({
    "post /patients/interactions/resend/5": answer,
    "get /user/stats": {},
    [LIST]: { cases: [{ id: 12 }], count: 1 },
    [RECORD]: { cases: [{ id: 12 }], count: 1, patient: { id: 100, patient: { id: 1 } } },
  });
  // The pages are opened one after the other, so the last one is what the referrer sees.
  for (const open of opening) await page.dispatch(open as typeof openList);
  // Requests made by opening the pages are dropped, so that only reloads caused by the resend are
  // counted.
  page.requests.length = 0;
  const resent = page.dispatch(ResendExpiredQuestion(5));
  await answerConfirmation(page, true);
  await vi.waitFor(() => expect(page.requests).not.toEqual([]));
  const reloads = () => page.requests.map(([name]) => name).filter((name) => [LIST, RECORD].includes(name));
  // The promise is returned inside an object: returned by itself, it would be awaited by the async
  // function, and no test could act before the resend ends.
  return { ...page, resent, reloads };
}

const SENT = { caseId: 12, patientId: 1 };
const NOT_THEIRS =
  "Only the colleague who has sent this questionnaire can send it again. You can send the patient a new one.";

// The third row expects a reload after a refusal too, as the patient may have the new link by
// then.
test.each([
  ["the patient's record", [openList, openRecord], SENT, RECORD, null],
  ["the cases that wait", [openRecord, openList], SENT, LIST, null],
  ["the record, by a colleague,", [openRecord], failure(403), RECORD, NOT_THEIRS],
])("a questionnaire sent again from %s shows there how it stands", async (_place, opening, answer, reloaded, told) => {
  const { resent, reloads, getState } = await resendFrom(opening, answer);
  await resent;
  expect(reloads()).toEqual([reloaded]);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(told);
});

test.each([[openRecord], [openList]])(
  "a call that is answered while a questionnaire is sent again stays",
  async (open) => {
    const { answer, give } = laterAnswer();
    const { dispatch, resent, reloads, getState } = await resendFrom([open], answer);
    // The answered call takes the screen while the resend still waits, so the reload must be left
    // out.
    await dispatch(RefreshedLiveCall({ call: { id: 40, type: "CALL", status: "ASSIGNED" } }));
    give(SENT);
    await resent;
    expect(reloads()).toEqual([]);
    expect(getState().getIn(["livecall", "call", "id"])).toBe(40);
  },
);

test("a draft stays open when the list below it, brought up to date meanwhile, comes later", async () => {
  const [draft, list] = [laterAnswer(), laterAnswer()];
  // The first list comes at once; the second is held back until the draft is open.
  const lists = [{ cases: [{ id: 12 }], count: 1 }, list.answer];
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /consultation/readDraft/12": draft.answer,
    "get /consultation/previousConsultations": { cases: [], count: 0 },
    [LIST]: () => lists.shift(),
  });
  await dispatch(FetchMessages({ period: "drafts" }));
  const opened = dispatch(EditDraftConsultation(12));
  // The refresh starts after the draft was asked for, so only the claim that holdScreen makes
  // later can outdate it.
  const refreshed = dispatch(RefreshMessages({ noBusy: true }));
  draft.give({ id: 12, status: "TERMINATED" });
  // The list is released only once the draft is on the screen, which fixes the order under test.
  await vi.waitFor(() => expect(getState().getIn(["livecall", "livecall"])).toBe(true));
  list.give({ cases: [{ id: 12 }], count: 1 });
  await Promise.all([opened, refreshed]);
  expect(getState().getIn(["livecall", "livecall"])).toBe(true);
});
