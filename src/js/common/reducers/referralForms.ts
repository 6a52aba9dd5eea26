import { is, List, type MapOf } from "immutable";
import type { PracticeActions } from "../../practice/actions/PracticeActions";
import type { ReferralFormActions } from "../actions/ReferralFormActions";
import type { ReferralForm, ReferralFormField } from "../records/forms/ReferralForm";
import { inAskingOrder, withLivingConditions } from "../utils/cases/formConditions";
import type { FormLayout } from "../utils/cases/referralForm";
import { createReducer, type Reactions } from "../utils/store/createReducer";
import { keepUnchanged } from "../utils/store/keepUnchanged";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { newField, withCopyOf, withNewIds, withoutRow, withRowBelow } from "./formFields";

type Form = Persistent<ReferralForm>;
type Field = Persistent<ReferralFormField>;
type Fields = List<Field>;

/** The forms of the organisation that is managed, and the one open in their designer. */
export type ReferralFormsState = {
  forms: List<Form>;
  /** With the edits that are not saved. */
  form: Form | null;
  /** The same one as the server keeps it. */
  openedForm: Form | null;
  /** Its fields when it was last seen to that each condition can be met. */
  settledFields: Fields;
  /** It takes no edits: it is on its way to the server, or another form on its way to its place. */
  isHeld: boolean;
  /** The server has saved the form, and has not told yet what came of it. */
  isOutdated: boolean;
  formLayout: FormLayout;
  /** Its place among the form's fields. */
  formSelectedField: number | null;
  templateKeys?: List<string>;
};

type State = MapOf<ReferralFormsState>;

export const INITIAL_REFERRAL_FORMS_STATE = mapOf<ReferralFormsState>({
  forms: List(),
  form: null,
  openedForm: null,
  settledFields: List(),
  isHeld: false,
  isOutdated: false,
  formLayout: "desktop",
  formSelectedField: null,
});

/** Without what the designer alone holds of it. */
const asStored = (form: Form | null): Form | null => form?.deleteAll(["changed", "usages"]) ?? null;

/** Whether there is something to lose. `changed`, which a new field leaves as it is, only says what can be saved. */
export function isFormEdited(state: State): boolean {
  return !state.get("isOutdated") && !is(asStored(state.get("form")), state.get("openedForm"));
}

/** A form that was only just created has no list of fields. */
function open(state: State, given: Form | null): State {
  const form = given?.update("fields", (fields: Fields | undefined) => fields ?? List()) ?? null;
  return patch(state, {
    form,
    openedForm: asStored(form),
    settledFields: form?.get("fields") ?? List(),
    isHeld: false,
    isOutdated: false,
  });
}

type FormsAnswer = { forms?: ReferralForm[]; templateKeys?: string[] };

/** The server has told of the organisation anew. What is edited is left alone until it is saved. */
export function refreshed(state: State, { forms: answered = [], templateKeys = [] }: FormsAnswer): State {
  const forms = keepUnchanged(state.get("forms"), persist(answered));
  const told = patch(state, { forms, templateKeys: persist(templateKeys) });
  const form = state.get("form");
  if (form && (state.get("isHeld") || isFormEdited(state))) return told;
  const fresh = forms.find((one) => one.get("id") === form?.get("id"));
  if (!form || !fresh) return open(told, forms.first() ?? null);
  const usages = form.get("usages");
  return open(told, keepUnchanged(form, usages ? fresh.set("usages", usages) : fresh));
}

function selectedIn(state: State): Field | undefined {
  const index = state.get("formSelectedField");
  return index === null ? undefined : state.get("form")?.get("fields").get(index);
}

/** The fields that wait for another one follow its edits; not with each key, but before they are looked at or saved. */
function settled(state: State): State {
  const form = state.get("form");
  if (!form) return state;
  const settledFields = withLivingConditions(form.get("fields"), state.get("settledFields"));
  return patch(state, { form: form.set("fields", settledFields), settledFields });
}

/** Without an open form there is nothing to edit. */
function edit(state: State, change: (form: Form) => Form): State {
  const form = state.get("form");
  return form ? state.set("form", change(form).set("changed", true)) : state;
}

/** What the designer does to the open form. */
const designerReactions = {
  SelectReferralForm: open,
  /** Also with edits, of which the file knows nothing. */
  ExportReferralForm: (state, form) => (form.get("id") === state.get("form")?.get("id") ? state : open(state, form)),
  UsingReferralForm: (state, usages) => {
    const form = state.get("form");
    return form ? state.set("form", form.set("usages", usages ?? null)) : state;
  },
  UpdateReferralForm: (state, changes) => edit(state, (form) => form.merge(persist(changes)) as Form),
  /** What the server has saved is no longer the form that was opened: that one must not come back. */
  DiscardReferralFormChanges: (state) => (state.get("isOutdated") ? state : open(state, state.get("openedForm"))),
  SetReferralFormLayout: (state, formLayout) => patch(state, { formLayout }),

  AddReferralFormField(state) {
    const sound = settled(state);
    const form = sound.get("form");
    if (!form) return state;
    const fields = form.get("fields").push(newField());
    return patch(sound, { form: form.set("fields", fields), formSelectedField: fields.size - 1 });
  },
  SelectReferralFormField(state, field) {
    const index =
      state
        .get("form")
        ?.get("fields")
        .findIndex((one) => one.get("id") === field?.get("id")) ?? -1;
    return patch(settled(state), { formSelectedField: index < 0 ? null : index });
  },
  UpdateSelectedField(state, changes) {
    const field = selectedIn(state);
    const index = state.get("formSelectedField");
    if (!field || index === null) return state;
    return edit(state, (form) =>
      form.update("fields", (fields) => fields.set(index, field.merge(persist(changes)) as Field)),
    );
  },
  LeaveReferralFormOptions: settled,
  RemoveReferralFormField(state, removed) {
    const without = (fields: Fields): Fields => fields.filter((field) => field.get("id") !== removed.get("id"));
    const next = edit(state, (form) => form.update("fields", without));
    return patch(settled(next), { formSelectedField: null });
  },
  CopyReferralFormField(state, { isMobile }) {
    const field = selectedIn(state);
    if (!field) return state;
    return settled(edit(state, (form) => withCopyOf(form, field, isMobile ? "mobile" : "desktop")));
  },
  InsertRow: (state, row) => edit(state, (form) => form.update("fields", (fields) => withRowBelow(fields, row))),
  RemoveRow: (state, row) => edit(state, (form) => form.update("fields", (fields) => withoutRow(fields, row))),

  SavingReferralForm(state) {
    const sound = settled(state);
    const selected = selectedIn(sound);
    const form = sound.get("form")?.update("fields", inAskingOrder);
    if (!form) return state;
    const formSelectedField = selected ? form.get("fields").indexOf(selected) : null;
    return patch(sound, { form, formSelectedField, isHeld: true });
  },
  SavedReferralForm: (state) => patch(state, { isHeld: false, isOutdated: true }),
  MovedReferralForm(state, created) {
    const form = state.get("form");
    if (!form) return state;
    const openedForm = persist({ ...created, fields: created.fields ?? [] });
    const settledFields = withNewIds(form.get("fields"));
    return patch(state, { openedForm, form: patch(form, { id: created.id, fields: settledFields }), settledFields });
  },
  HoldReferralForm: (state) => patch(state, { isHeld: true }),
  ReleaseReferralForm: (state) => patch(state, { isHeld: false }),
} satisfies Reactions<State, typeof ReferralFormActions>;

/** A page of another organisation adds how its forms are fetched. */
export const referralFormsReducer = () =>
  createReducer(INITIAL_REFERRAL_FORMS_STATE)
    .reactTo<typeof ReferralFormActions>(designerReactions)
    .reactTo<typeof PracticeActions>({ FetchedPractice: refreshed });
