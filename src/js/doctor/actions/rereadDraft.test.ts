/*
 * Plays a writer who returns to an open draft, on fake timers. Each case opens draft 40, types
 * while saving is refused, then switches the server over with `isBack` and rereads the draft. At
 * the end it compares the text in the form, the saves that went out after the return, and the
 * message shown.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { failure } from "../../common/actions/fixture";
import type { NewCall } from "../../common/records/cases/NewCall";
import { saveWork } from "../../common/utils/typing/unsavedWork";
import { forgetWaitingSave } from "./draftSaving";
import { startReferrer } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { rereadDraft } from "./rereadDraft";

const { ChangeInputFormValue, EditDraftConsultation } = LiveCallActions.Actions;

const READ = "get /consultation/readDraft/40";
const SAVE = "post /consultation/saveDraft";

const draft = (value: string): NewCall => ({
  id: 40,
  step: 5,
  status: "TERMINATED",
  patient: { nhsNumber: "9434765919" },
  inputForm: { id: 1, name: "Advice", fields: [{ id: 11, componentType: "Text", cleanedName: "Question", value }] },
});

beforeEach(() => void vi.useFakeTimers());
// The waiting save is dropped first, while the timers are still fake, so that nothing of one case
// runs into the next.
afterEach(() => {
  forgetWaitingSave();
  vi.useRealTimers();
});

/**
 * Served twice where it is the answer: once to the rereading, and once more when the draft is
 * opened again to put it into the form.
 */
const NEWER = draft("Itching. Allergic.");

/** `typedOn`: under the overlay, until the draft has been read. */
type Case = { typed?: string; typedOn?: string; served: unknown[]; shown: string; saved?: string[]; told?: RegExp };

test.each<[what: string, Case]>([
  ["goes on with what they wrote elsewhere", { served: [NEWER, NEWER], shown: "Itching. Allergic." }],
  [
    "can copy what they had typed here, where there is a newer text",
    { typed: "Itching now", served: [NEWER, NEWER], shown: "Itching. Allergic.", told: /Question:\nItching now$/ },
  ],
  [
    "can copy what they typed until the newer text came",
    { typedOn: "Itching at night", served: [NEWER, NEWER], shown: "Itching. Allergic.", told: /:\nItching at night$/ },
  ],
  [
    "goes on with what they had typed here, where nobody has changed it since",
    {
      typed: "Itching now",
      served: [failure(500), draft("Itching")],
      shown: "Itching now",
      saved: ["Itching now"],
    },
  ],
  [
    "hears that a text is not saved which may be old",
    { typed: "Itching now", served: [], shown: "Itching now", told: /could not be read again/ },
  ],
  [
    "hears that it was sent elsewhere",
    {
      served: [1, 2].map(() => ({ ...NEWER, status: "CALLED" })),
      shown: "Itching",
      told: /not saved any more: it was sent/,
    },
  ],
])("who comes back to an open draft %s", async (_what, { typed, typedOn, served, shown, saved = [], told = /^$/ }) => {
  let isBack = false;
  const { dispatch, getState, requests } = startReferrer({
    // Takes the served answers one by one. Once they are used up every read fails, so an empty
    // list means that all three tries fail.
    [READ]: () => (isBack ? (served.shift() ?? failure(500)) : draft("Itching")),
    "get /consultation/previousConsultations": { cases: [], offset: 0, max: 10, count: 0 },
    // Before the return every save is refused with 401, so that what was typed has not arrived
    // when the rereading begins.
    [SAVE]: () => (isBack ? {} : failure(401)),
  });
  await dispatch(EditDraftConsultation(40));
  if (typed) await dispatch(ChangeInputFormValue({ id: 11, value: typed }));
  await vi.advanceTimersByTimeAsync(3000);
  isBack = true;
  // Forgets the saves tried before the return; only later ones are counted in `sent`.
  requests.length = 0;

  const context = { currentState: getState, dispatch } as unknown as Parameters<typeof rereadDraft>[0];
  const isRead = rereadDraft(context, (id) => dispatch(EditDraftConsultation(id)));
  // Asks for a save while the draft is still being read. One that went out now would show up in
  // `sent`, although a newer text may be on its way.
  void saveWork();
  if (typedOn) await dispatch(ChangeInputFormValue({ id: 11, value: typedOn }));
  // Long enough for the worst case: three failed tries with 2000 ms after each make 6000 ms.
  await vi.advanceTimersByTimeAsync(10_000);
  await isRead;
  await saveWork();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(getState().getIn(["livecall", "newCall", "inputForm", "fields", 0, "value"])).toBe(shown);
  const sent = requests.filter(([name]) => name === SAVE).map(([, fields]) => fields as { inputForms: string[] });
  // Each save carries its answers as JSON texts; the form has one field, so the first holds the
  // whole text.
  expect(sent.map(({ inputForms }) => JSON.parse(inputForms[0] ?? "").value)).toEqual(saved);
  // Without `told` the pattern matches only an empty text, so an unexpected message fails the
  // case.
  expect(String(getState().getIn(["ui", "showErrorMessage"]) ?? "")).toMatch(told);
});
