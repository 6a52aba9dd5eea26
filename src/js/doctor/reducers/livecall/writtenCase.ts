import { List } from "immutable";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import { isSameNhsNumber } from "../../../common/utils/cases/isSameNhsNumber";
import { type AnswerChange, withAnswer, withoutAnswers } from "../../../common/utils/cases/referralForm";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { INITIAL_ASSISTANT_SEARCH_STATE, type LiveCallSlice } from "./LiveCallState";
import { build, type LiveCallReactions, numberOf, WITHOUT_GP_SYSTEM } from "./newCall";

type Form = Persistent<ReferralForm>;

const changeForm = (state: LiveCallSlice, change: (form: Form) => Form): LiveCallSlice =>
  state.update("newCall", (newCall) => newCall.update("inputForm", (form) => form && change(form)));

/** The service may have changed its form since it was fetched: answers to the former one would be lost. */
function withAnswersOf(held: Form, served: Form): Form {
  const answers = held.get("fields").flatMap((field): AnswerChange[] => {
    const value = field.get("value");
    const valueField = field.get("valueField");
    // What the case presets has no typed answer yet.
    const isShown = valueField && field.has(valueField);
    return value === undefined ? [] : [{ id: field.get("id"), value, valueField: isShown ? valueField : undefined }];
  });
  return answers.reduce(withAnswer, withoutAnswers(served));
}

const isUnset = (value: unknown): boolean =>
  value === null || value === undefined || value === "" || (Array.isArray(value) && value.length === 0);

/** A case that the server keeps takes the place of the one being built. */
function reopen(state: LiveCallSlice, kept: NewCall): LiveCallSlice {
  const newCall = persist(kept);
  const opened = patch(state, { call: null, livecall: true, newCall });
  // Staged files, an assistant's clinician and a GP system's patient number belong to the patient whom they came with.
  return isSameNhsNumber(numberOf(state.get("newCall")), numberOf(newCall))
    ? opened
    : patch(opened, {
        stagedFiles: List(),
        assistantSearching: INITIAL_ASSISTANT_SEARCH_STATE,
        ...WITHOUT_GP_SYSTEM,
      });
}

/** The written request, its draft and its dictated recordings. */
export const writtenCaseReactions: LiveCallReactions = {
  ConsultingByMail: (state, option) => build(state, { step: 5, option }),
  FieldsStarted: (state, answers) => changeForm(state, (form) => answers.reduce(withAnswer, form)),
  ChangeInputFormValue: (state, change) => changeForm(state, (form) => withAnswer(form, change)),

  SaveByDraft: (state) => build(state, { saveByDraft: true }),
  /** The server's answers are as old as the request: what was said since then counts for more. */
  SaveDraftConsultation: (state, { specialities: _, inputForm, ...fields }) => {
    const news = Object.fromEntries(Object.entries(fields).filter(([, value]) => !isUnset(value)));
    const opened = build(patch(state, { call: null, livecall: true }), news);
    if (!inputForm) return opened;
    const served = persist(inputForm);
    return opened.update("newCall", (newCall) =>
      newCall.update("inputForm", (held) => (held ? withAnswersOf(held, served) : served)),
    );
  },
  DeletedDraft: (state) => changeForm(state, withoutAnswers),
  /** No way back to the steps before: there the draft would be deleted. */
  EditDraftConsultation: (state, draft) =>
    reopen(state, { ...draft, saveByDraft: false, edition: (state.get("newCall").get("edition") ?? 0) + 1 }),
  EditQuestionConsultation: reopen,
  FetchSubmitCall: (state, sent) => state.set("reviewCall", persist(sent)),

  TranscribedRecording: (state, { uuid }) =>
    state.update("newCall", (newCall) => newCall.update("transcriptions", (uuids = List()) => uuids.push(uuid))),
  RemoveTranscribedRecording: (state, uuid) =>
    state.update("newCall", (newCall) =>
      newCall.update("transcriptions", (uuids) => uuids?.filter((one) => one !== uuid)),
    ),
};
