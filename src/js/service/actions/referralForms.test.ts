/*
 * Tests how the forms of a service are designed, saved, copied and deleted against a fake server.
 * openDesigner starts each test with the service fetched and its first form open. The tests then
 * dispatch actions as the page would, and look at the designer's state, the alert and the requests
 * sent. Where the moment matters, laterAnswer holds an answer back until the test gives it, so
 * that the state in between can be seen.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { ReferralFormActions } from "../../common/actions/ReferralFormActions";
import { UIActions } from "../../common/actions/UIActions";
import type { ReferralForm, ReferralFormField } from "../../common/records/forms/ReferralForm";
import { isFormEdited } from "../../common/reducers/referralForms";
import { plain } from "../../common/utils/store/persistent";
import { ADDRESS, CARDIOLOGY, startManager } from "./fixture";
import { ServiceActions } from "./ServiceActions";

const {
  AddReferralFormField,
  ArchiveReferralForm,
  CopyReferralFormField,
  CreateSpecialistForm,
  DiscardReferralFormChanges,
  InsertRow,
  RemoveReferralFormField,
  RemoveRow,
  SaveReferralForm,
  SelectReferralFormField,
  SetZendeskAndSaveReferralForm,
  UpdateReferralForm,
  UpdateReferralFormUsage,
  UpdateSelectedField,
  UsingReferralForm,
} = ReferralFormActions.Actions;

/**
 * The same hospital and department as in ADDRESS, from which the expected requests are built.
 */
const OWNER = { entityType: "service", hospitalId: 4, departmentId: 31 } as const;
const FORMS = `${ADDRESS}/forms`;

/**
 * Question 71 stands first although it waits for 72 to be answered with "Yes", so a save has
 * something to put in order. The condition names its question by text, "72", while the id itself
 * is a number.
 */
const LESION: ReferralForm = {
  id: 7,
  name: "Lesion",
  gridTemplateRows: "0fr  1fr 20px",
  fields: [
    {
      id: 71,
      componentType: "Text",
      name: "Since when?",
      row: 1,
      col: 2,
      dependentFieldId: "72",
      dependentValue: "Yes",
    },
    { id: 72, componentType: "Radios", description: "No\nYes", row: 2, col: 1, rowMobile: 4, colMobile: 1 },
  ],
};
const RASH: ReferralForm = { id: 8, name: "Rash", fields: [] };

/** The service's forms are there, and the first one is open. */
async function openDesigner(answers: Record<string, unknown> = {}) {
  // An object whose list the tests replace, to play what a colleague or a save has changed. The
  // answer below reads it at each request, so the next fetch brings the new list.
  const server = { forms: [LESION, RASH] };
  const page = startManager({
    [`get ${ADDRESS}`]: () => ({ department: { ...CARDIOLOGY, forms: server.forms } }),
    ...answers,
  });
  await page.dispatch(ServiceActions.Actions.FetchService());
  const designer = () => page.getState().get("referralForms");
  const form = () => plain<ReferralForm>(designer().get("form"));
  // Takes the id of a question, though the designer keeps the selection as a position. An unknown
  // id clears the selection.
  const select = (id: number) => {
    const field = designer()
      .get("form")
      ?.get("fields")
      .find((one) => one.get("id") === id);
    page.dispatch(SelectReferralFormField(field ?? null));
    return field;
  };
  return { ...page, server, designer, form, select, fetch: () => page.dispatch(ServiceActions.Actions.FetchService()) };
}

/**
 * One property of all questions, in the order of the form.
 */
const placesOf = (form: ReferralForm | undefined, key: keyof ReferralFormField) =>
  form?.fields.map((field) => field[key]);

test("whatever is fetched leaves an edited form alone; it is edited as long as it differs from the server's", async () => {
  const { dispatch, server, designer, form, fetch } = await openDesigner();
  server.forms = [{ ...LESION, name: "Lesion, renamed elsewhere" }, RASH];
  await fetch();
  // Nothing has been edited yet, so the open form follows the server.
  expect(form()?.name).toBe("Lesion, renamed elsewhere");

  // A new field alone can't be saved yet, but it can be lost.
  dispatch(AddReferralFormField());
  await fetch();
  expect(form()).toMatchObject({ fields: [{}, {}, { name: "Sample prompt...", required: true }] });
  // The new question has survived the fetch although the form isn't marked as changed: the mark
  // alone doesn't decide what is kept.
  expect(form()?.changed).toBeUndefined();
  // The selection is a position counted from 0: the new question is the third.
  expect(designer().get("formSelectedField")).toBe(2);

  dispatch(DiscardReferralFormChanges());
  dispatch(UpdateReferralForm({ name: "L" }));
  expect(isFormEdited(designer())).toBe(true);
  // Typing the server's name again undoes the edit; what counts is the difference, not that
  // something was typed.
  dispatch(UpdateReferralForm({ name: "Lesion, renamed elsewhere" }));
  expect(isFormEdited(designer())).toBe(false);
  server.forms = [RASH];
  await fetch();
  // The open form is gone from the server and has no edits, so the first one left takes its place.
  expect(form()?.name).toBe("Rash");
});

test("a form is saved with its questions in a sound order, takes no edits meanwhile and comes back as the server keeps it", async () => {
  const saved = laterAnswer<{ success: boolean }>();
  const { dispatch, designer, form, select, server, requests } = await openDesigner({
    [`postJson ${FORMS}/7`]: () => saved.answer,
  });
  select(72);
  // Renames the very option that question 71 waits for; its condition has to follow, as the
  // request below shows.
  dispatch(UpdateSelectedField({ description: "No\nYes, it does" }));
  const saving = dispatch(SaveReferralForm(OWNER));
  // The request isn't the first thing a save does, so the test waits for it before it looks at
  // what is held.
  await vi.waitFor(() => expect(requests.at(-1)?.[0]).toBe(`postJson ${FORMS}/7`));
  expect(designer().get("isHeld")).toBe(true);
  // 72 now comes before 71, which depends on it.
  expect(requests.at(-1)?.[1]).toMatchObject({
    entityType: "service",
    name: "Lesion",
    fields: [{ id: 72 }, { id: 71, dependentFieldId: "72", dependentValue: "Yes, it does" }],
  });
  // The id stands in the address and not among the fields.
  expect(requests.at(-1)?.[1]).not.toHaveProperty("id");
  // The selection has followed.
  expect(designer().get("formSelectedField")).toBe(0);

  // A name that was never typed here: if it shows up, the form has come from the server and not
  // from the edits.
  server.forms = [{ ...LESION, name: "As saved" }];
  saved.give({ success: true });
  await saving;
  expect(form()).toEqual(server.forms[0]);
  expect(designer().toObject()).toMatchObject({ isHeld: false, isOutdated: false });
});

// The typed name is "<Lesion>", and the message must hold it escaped, as it is shown as markup.
// Other failures get a general text.
test.each([
  [409, /The name “&lt;Lesion&gt;” has already been used by another form/],
  [500, "There was an issue saving the form. Please contact your system administrator."],
])("a save that is refused with %i says why, and the edits stay", async (status, text) => {
  const { dispatch, designer, form, alert } = await openDesigner({ [`postJson ${FORMS}/7`]: failure(status) });
  dispatch(UpdateReferralForm({ name: "<Lesion>" }));
  await dispatch(SaveReferralForm(OWNER));
  expect(alert()).toMatch(text);
  // Still marked as changed and no longer held, so the user can correct the name and save again.
  expect(form()).toMatchObject({ name: "<Lesion>", changed: true });
  expect(designer().get("isHeld")).toBe(false);
});

test("a form that was saved, made or deleted without an answer counts as that, one whose request was lost does not", async () => {
  // Whether the next request reaches the server. The answer is a failure in both cases, so the
  // page can tell them apart just by fetching again.
  let arrives = false;
  const lost = (change: () => void) => () => {
    if (arrives) change();
    return failure();
  };
  const { dispatch, server, designer, form, select, alert } = await openDesigner({
    [`postJson ${FORMS}/7`]: lost(() => {
      const [first, ...others] = LESION.fields;
      // The server keeps the new question with an id of its own, the type in small letters and a
      // further field. It must still be recognised as the one that was sent. newField is set
      // further down, before the first request can run this.
      const added = { ...newField, id: 73, type: "text", cleanedName: "Where?" };
      server.forms = [
        { ...LESION, fields: [{ ...first, name: "When?" } as ReferralFormField, ...others, added] },
        RASH,
      ];
    }),
    [`postJson ${ADDRESS}/specialistForms`]: lost(() => {
      server.forms = [...server.forms, { id: 9, name: "Mole", fields: [] }];
    }),
    [`delete ${FORMS}/9`]: lost(() => {
      server.forms = server.forms.filter(({ id }) => id !== 9);
    }),
  });
  select(71);
  dispatch(UpdateSelectedField({ name: "When?" }));
  dispatch(AddReferralFormField());
  dispatch(UpdateSelectedField({ name: "Where?" }));
  // Taken before the save, while the question still has the id that the page gave it.
  const newField = form()?.fields.at(-1) as ReferralFormField;
  // Runs the same action first with its request lost, which must be refused, and then with just
  // the answer lost, which must count as done.
  const twice = async (act: () => unknown, refusal: RegExp) => {
    arrives = false;
    await act();
    expect(alert()).toMatch(refusal);
    // The old message would otherwise still be there after the second try and be taken for a new
    // one.
    dispatch(UIActions.Actions.HideErrorModal());
    arrives = true;
    await act();
    expect(alert()).not.toMatch(refusal);
    expect(isFormEdited(designer())).toBe(false);
  };
  await twice(() => dispatch(SaveReferralForm(OWNER)), /issue saving/);
  // This order and the id 73 are the server's, so the form on the screen is the fetched one.
  expect(form()?.fields.map(({ id }) => id)).toEqual([71, 72, 73]);
  await twice(() => dispatch(CreateSpecialistForm({ ...OWNER, name: "Mole" })), /try again/);
  expect(form()?.id).toBe(9);
  await twice(() => dispatch(ArchiveReferralForm({ ...OWNER, id: 9 })), /try again/);
  // The deleted form was the open one; the first of those left is opened instead.
  expect(form()?.id).toBe(7);
});

test("a saved form that could not be fetched takes no edits until it is there", async () => {
  // Turns false within the save itself, so the save succeeds and the fetch after it fails.
  let isReachable = true;
  const { dispatch, designer, form, fetch } = await openDesigner({
    [`get ${ADDRESS}`]: () => (isReachable ? { department: { ...CARDIOLOGY, forms: [LESION] } } : failure(500)),
    [`postJson ${FORMS}/7`]: () => {
      isReachable = false;
      return { success: true };
    },
  });
  dispatch(UpdateReferralForm({ name: "Other" }));
  await dispatch(SaveReferralForm(OWNER));
  expect(designer().get("isOutdated")).toBe(true);
  // The edits are on the server already, even if the form on the screen is still the old copy.
  expect(isFormEdited(designer()), "there is nothing to lose").toBe(false);
  // Its view is left: what was there before the save would overwrite it later.
  dispatch(DiscardReferralFormChanges());
  // Discarding must not bring back "Lesion", and the form stays outdated until a fetch succeeds.
  expect([form()?.name, designer().get("isOutdated")]).toEqual(["Other", true]);
  isReachable = true;
  await fetch();
  expect(designer().get("isOutdated")).toBe(false);
});

test("a save keeps what a colleague has added, and asks about what both have changed", async () => {
  const { dispatch, getState, server, requests } = await openDesigner({ [`postJson ${FORMS}/7`]: { success: true } });
  dispatch(UpdateReferralForm({ name: "Mole" }));
  const added = { id: 73, componentType: "Text", name: "How large?" } as const;
  // The name has changed on both sides, from "Lesion" to "Spot" and to "Mole", so the user is
  // asked. Question 73 was added on one side alone and is taken over without a word.
  server.forms = [{ ...LESION, name: "Spot", fields: [...LESION.fields, added] }, RASH];
  const saving = dispatch(SaveReferralForm(OWNER));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  expect(String(getState().getIn(["ui", "showPrompt", "message"]))).toMatch(/Spot.*Mole/);
  // Answers the prompt in favour of the user's own name, as the request below shows.
  dispatch(UIActions.Actions.HidePrompt(true));
  await saving;
  const sent = requests.find(([name]) => name === `postJson ${FORMS}/7`)?.[1] as ReferralForm;
  // The colleague's question is kept, and 72 again goes before 71, which depends on it.
  expect([sent.name, sent.fields.map(({ id }) => id)]).toEqual(["Mole", [72, 71, 73]]);
});

test("a form that a colleague has deleted says so, stays on the screen, and can be kept as a new one", async () => {
  const NEW: ReferralForm = { id: 9, name: "Mole", fields: [] };
  const { dispatch, getState, server, form, designer, requests, fetch } = await openDesigner({
    // Creating answers with an empty form; its questions follow in a second request, to the new id
    // 9.
    [`postJson ${FORMS}`]: () => {
      server.forms = [RASH, NEW];
      return NEW;
    },
    [`postJson ${FORMS}/9`]: { success: true },
  });
  dispatch(UpdateReferralForm({ name: "Mole" }));
  server.forms = [RASH];
  // Saves, waits for the question about the deleted form and answers it: true keeps the form as a
  // new one, false leaves it unsaved.
  const answer = async (isKept: boolean) => {
    const saving = dispatch(SaveReferralForm(OWNER));
    const question = () => getState().get("ui").get("showConfirmation");
    await vi.waitFor(() => expect(question()?.get("title")).toBe("This form has been deleted"));
    dispatch(UIActions.Actions.HideConfirmation(isKept));
    await saving;
  };
  await answer(false);
  await fetch();
  // Even a fetch that no longer brings form 7 leaves it open, since its edits exist nowhere else.
  expect([form()?.name, designer().get("isHeld")]).toEqual(["Mole", false]);
  await answer(true);
  const sent = requests.filter(([name]) => name.startsWith("postJson"));
  // Both requests belong to the second save: the refused one before it has sent nothing. First the
  // form is made with its name, then its questions are saved under the new id.
  expect(sent).toMatchObject([
    [`postJson ${FORMS}`, { name: "Mole", entityType: "service" }],
    [`postJson ${FORMS}/9`, { name: "Mole", fields: [{ componentType: "Radios" }, { name: "Since when?" }] }],
  ]);
  // Two people may keep it: each of their forms has questions of its own.
  const [, saved] = sent.map(([, fields]) => fields as ReferralForm);
  // The radios come first in the saved order, the question that waits for them second.
  const [awaited, waiting] = saved?.fields ?? [];
  expect([71, 72]).not.toContain(awaited?.id);
  expect([71, 72]).not.toContain(waiting?.id);
  // The condition must point to the new id of the radios; with the old 72 it would refer to a
  // question of another form.
  expect(waiting?.dependentFieldId).toBe(awaited?.id);
  expect(form()?.id).toBe(9);
});

const TICKET = "https://help.vornalix.test/tickets/12";

// What is typed and what is then saved with the form; undefined in the second place means that
// nothing may be sent. A blank before the address is enough for a refusal, while null, a prompt
// without an answer, saves the form without a ticket.
test.each<[answer: string | null, saved: object | undefined]>([
  [TICKET, { zendeskTicketUrl: TICKET }],
  [` ${TICKET}`, undefined],
  ["", { zendeskTicketUrl: undefined }],
  [null, { zendeskTicketUrl: undefined }],
])("with %o as the help desk's ticket", async (answer, saved) => {
  const { dispatch, getState, alert, requests } = await openDesigner({ [`postJson ${FORMS}/7`]: { success: true } });
  const saving = dispatch(SetZendeskAndSaveReferralForm(OWNER));
  // The prompt is open as soon as dispatch returns, so it can be answered without waiting. The
  // save hangs on this answer and is awaited only afterwards.
  getState().get("ui").get("showPrompt")?.get("callback")?.(answer);
  await saving;
  const sent = requests.find(([name]) => name === `postJson ${FORMS}/7`)?.[1];
  // Nothing was sent, and the alert says how the address has to start.
  if (saved) expect(sent).toMatchObject(saved);
  else expect([sent, alert()]).toEqual([undefined, expect.stringContaining("must start with")]);
});

test("a name in use brings no new form, and loses none of the open one's edits", async () => {
  // Holds the server's answer back, so that the test can look at the designer while the new form
  // is being made.
  const asked = laterAnswer<void>();
  let isTaken = true;
  const { dispatch, designer, form, alert, server } = await openDesigner({
    [`postJson ${ADDRESS}/specialistForms`]: async () => {
      await asked.answer;
      if (isTaken) throw failure(409);
      return { id: 9, name: "Rash" };
    },
  });
  dispatch(UpdateReferralForm({ name: "Edited" }));
  const creating = dispatch(CreateSpecialistForm({ ...OWNER, name: "Rash" }));
  // What was typed now would go with the open form.
  await vi.waitFor(() => expect(designer().get("isHeld")).toBe(true));
  asked.give();
  await creating;
  expect(alert()).toContain("“Rash”");
  expect(form()?.name).toBe("Edited");
  // After the refusal the open form can be edited again.
  expect(designer().get("isHeld")).toBe(false);

  isTaken = false;
  // The answer to the creation has no questions; the whole form comes with the fetch that follows.
  server.forms = [LESION, RASH, { id: 9, name: "Rash", fields: [] }];
  await dispatch(CreateSpecialistForm({ ...OWNER, name: "Rash" }));
  expect(form()).toEqual({ id: 9, name: "Rash", fields: [] });
});

test("fields move with the rows, a copy takes the next free one, and a condition falls with its question", async () => {
  const { dispatch, form, select } = await openDesigner();
  select(71);
  // Set so that the copy can be seen to drop it: the copy below must have none.
  dispatch(UpdateSelectedField({ originalFieldId: 5 }));
  dispatch(CopyReferralFormField({ isMobile: false }));
  // Skips question 72, which lies between the original and the copy.
  const [original, , copy] = form()?.fields ?? [];
  // Question 71 is in row 1 and 72 in row 2, so the copy gets row 3, the last of the three, and
  // its first column.
  expect(copy).toEqual({ ...original, id: expect.any(Number), originalFieldId: undefined, row: 3, col: 1 });
  expect(copy?.id).not.toBe(71);
  dispatch(CopyReferralFormField({ isMobile: false }));
  // All three rows are taken now, so the second copy has no place: its row is null.
  expect(placesOf(form(), "row")).toEqual([1, 2, 3, null]);

  dispatch(InsertRow({ rowName: "row", insertRow: 1 }));
  // The new row comes after row 1: what was in row 1 stays, 2 becomes 3 and 3 becomes 4. A
  // question without a place remains without one.
  expect(placesOf(form(), "row")).toEqual([1, 3, 4, null]);
  dispatch(RemoveRow({ rowName: "row", insertRow: 3 }));
  // Question 72 was in the removed row 3 and loses its place, but stays in the form; the copy
  // moves up from 4 to 3.
  expect(placesOf(form(), "row")).toEqual([1, null, 3, null]);
  // Rows of the other layout are counted separately and don't move along.
  expect(placesOf(form(), "rowMobile")).toEqual([undefined, 4, undefined, undefined]);

  const awaited = select(72);
  if (awaited) dispatch(RemoveReferralFormField(awaited));
  // The original and both of its copies waited for 72, and all three lose their condition.
  expect(placesOf(form(), "dependentFieldId")).toEqual([null, null, null]);
});

test("a copy lies on no question of the other layout, either, which gets a row for it", async () => {
  const { dispatch, form, select } = await openDesigner();
  select(72);
  // In the mobile layout question 72 now covers rows 4 and 5, the last two of the five that the
  // next line sets.
  dispatch(UpdateSelectedField({ rowSpanMobile: 2 }));
  dispatch(UpdateReferralForm({ gridTemplateRowsMobile: "0fr 0fr 0fr 0fr 0fr" }));
  dispatch(CopyReferralFormField({ isMobile: false }));
  expect(placesOf(form(), "row")).toEqual([1, 2, 3]);
  // Row 5 is covered by the question above it, so the copy starts in row 6.
  expect(placesOf(form(), "rowMobile")).toEqual([undefined, 4, 6]);
  // Two rows are added, not one, because the copy spans two like its original: 6 and 7.
  expect(form()?.gridTemplateRowsMobile).toBe("0fr 0fr 0fr 0fr 0fr 0fr 0fr");

  dispatch(CopyReferralFormField({ isMobile: true }));
  // Copied in the mobile layout, this one has no place there yet but does get one in the other
  // layout: the new row 4.
  expect(form()?.fields.at(-1)).toMatchObject({ row: 4, col: 1, rowMobile: null, colMobile: null });
  // The fourth row is added at the end; the double blank of the original template has become a
  // single one.
  expect(form()?.gridTemplateRows).toBe("0fr 1fr 20px 0fr");
});

test("uses change one after the other, and the service is fetched after the last one", async () => {
  const first = laterAnswer<{ success: boolean }>();
  const { dispatch, requests, alert } = await openDesigner({
    [`postJson ${ADDRESS}/pathways/3/triagehubs/7/inputForm/7/usage`]: () => first.answer,
    [`delete ${ADDRESS}/prescreenForm/7/usage`]: failure(500),
  });
  // The usage actions take just the ids, without the kind of owner.
  const { entityType: _, ...service } = OWNER;
  // Not awaited, as its answer is held back: the next change and the closing have to be dispatched
  // while it is still under way.
  const on = dispatch(
    UpdateReferralFormUsage({ ...service, pathwayId: 3, triageHubId: 7, id: 7, use: true, formType: "inputForm" }),
  );
  const off = dispatch(UpdateReferralFormUsage({ ...service, id: 7, use: false, formType: "prescreenForm" }));
  const closing = dispatch(UsingReferralForm());
  // The fetch by openDesigner and the first change. The second change isn't sent before the first
  // one has its answer.
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  first.give({ success: true });
  // A failed change ends with false instead of throwing, and the alert tells the user.
  expect(await Promise.all([on, off])).toEqual([true, false]);
  expect(alert()).toBe("Unable to complete your request, please try again");
  await closing;
  // The service is fetched after the last change, even though that one has failed.
  expect(requests.map(([name]) => name).slice(-2)).toEqual([
    `delete ${ADDRESS}/prescreenForm/7/usage`,
    `get ${ADDRESS}`,
  ]);
});

test("a new form can be worked on while its service is fetched again", async () => {
  const late = laterAnswer<object>();
  // Used up one by one: the first fetch gets a service without forms, the second has to wait for
  // the late answer.
  const answers = [{ department: { ...CARDIOLOGY, forms: [] } }, late.answer];
  const { dispatch, form, getState } = await openDesigner({
    [`get ${ADDRESS}`]: () => answers.shift(),
    [`postJson ${ADDRESS}/specialistForms`]: { id: 9, name: "Moles", fields: [] },
  });
  const end = dispatch(CreateSpecialistForm({ ...OWNER, name: "Moles" }));
  // The new form opens from the answer to its creation, before the service has come again.
  await expect.poll(() => form()?.id).toBe(9);
  // An empty queue means that the second fetch is under way, so the next check really looks at the
  // time in between.
  await expect.poll(() => answers).toHaveLength(0);
  expect(getState().get("ui").get("busy")).toBeFalsy();
  late.give({ department: CARDIOLOGY });
  // Lets the action finish within this test, so that it doesn't run on into another.
  await end;
});
