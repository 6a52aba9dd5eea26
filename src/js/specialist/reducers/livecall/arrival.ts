import { is, List, Map as PersistentMap } from "immutable";
import type { CaseRecord, DraftSummary, ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { FieldValue, ReferralForm } from "../../../common/records/forms/ReferralForm";
import { isSameId } from "../../../common/reducers/caseRows";
import type { Holding } from "../../../common/utils/store/holding";
import { mapOf, type Persistent, patch, persist, plain } from "../../../common/utils/store/persistent";
import { hasAnswers } from "../../utils/clearingFields";
import { isSameForm } from "../../utils/isSameForm";
import type { CaseAnswer, OpenCase, SpecialistLiveCallSlice } from "./LiveCallState";

type Held = Persistent<OpenCase>;
type Draft = Persistent<DraftSummary>;

/** The case that the server reports as under way. Without one, a case that was opened for its report stays. */
export function showCurrent(state: SpecialistLiveCallSlice, answer: CaseAnswer): SpecialistLiveCallSlice {
  const current = state.set("recentlySubmitted", null);
  if (!answer.call) {
    if (state.get("openedCall")) return current;
    return patch(current, { call: null, code: null, livecall: false, openedCall: false });
  }
  const held = sameCase(state, answer.call);
  const shown = show(current, answer, answer.call);
  const call = shown.get("call");
  // News of a call that its specialist has left hides no call-back that they have taken on since.
  const isArriving = !held || state.get("openedCall");
  return patch(shown.remove("cardMode"), {
    livecall: true,
    openedCall: false,
    callbackAside: isArriving || state.get("callbackAside"),
    alreadyRequestedCode: call?.get("folderShared"),
  });
}

export function showOpened(state: SpecialistLiveCallSlice, answer: CaseAnswer): SpecialistLiveCallSlice {
  if (!answer.call) return state;
  return patch(show(state, answer, answer.call), {
    livecall: false,
    openedCall: true,
    alreadyRequestedCode: answer.alreadyRequestedCode || state.get("alreadyRequestedCode"),
  });
}

/** A call that nobody has placed yet has nothing to report. */
export function isAnswerable(call: Held): boolean {
  return !(call.get("type") === "CALL" && call.get("status") === "CREATED");
}

function sameCase(state: SpecialistLiveCallSlice, { id }: CaseRecord): Held | null {
  const held = state.get("call");
  return held && isSameId(held.get("id"), id) ? held : null;
}

/** What belongs to the former case goes with it. */
function show(state: SpecialistLiveCallSlice, answer: CaseAnswer, record: OpenCase): SpecialistLiveCallSlice {
  const held = sameCase(state, record);
  const isEditedHere = held && !held.get("released") && (held.get("hasUnsavedEdits") || answer.isDraftOutdated);
  const served = withKnownReassignment(withSavedReassignment(persist<OpenCase>(record)), held);
  const call = withFittingAnswers(isEditedHere ? withOwnEdits(served, held) : withKnownAnswers(served, held));
  return patch(held ? state : withoutQuestions(state), {
    call: held ? withWorkUnderway(call, held, answer.isAnswerNewer) : call,
    callback: isSameId(state.get("callback")?.get("id"), record.id) ? null : state.get("callback"),
    justCompleted: held ? state.get("justCompleted") : false,
    relCompletedCases: held ? state.get("relCompletedCases") : null,
  });
}

/** Somebody may be typing, or reading the preview. */
function withWorkUnderway(call: Held, held: Held, isAnswerNewer = false): Held {
  return patch(call, {
    responding: isAnswerable(call),
    previewing: held.get("previewing"),
    showLightbox: held.get("showLightbox"),
    closeFormChange: held.get("closeFormChange"),
    referencesOption: held.get("referencesOption"),
    draftEdition: editionOf(call, held),
    edits: held.get("edits"),
    answerEdition: (held.get("answerEdition") ?? 0) + (isAnswerNewer ? 1 : 0),
  });
}

const answersOf = (call: Held): List<Persistent<FieldValue>> => call.get("draftSummary")?.get("fieldValues") ?? List();

function editionOf(call: Held, held: Held): number {
  const former = held.get("draftEdition") ?? 0;
  return is(answersOf(call), answersOf(held)) ? former : former + 1;
}

/** The fields' first answers stay, of which the server learns with the next save. */
function withKnownAnswers(served: Held, held: Held | null): Held {
  const draft = served.get("draftSummary");
  const known = held && answersOf(held);
  if (!draft || !known?.size || !is(givenIn(answersOf(served)), givenIn(known))) return served;
  return served.set("draftSummary", draft.set("fieldValues", known));
}

/** What somebody has answered, by field. */
function givenIn(answers: List<Persistent<FieldValue>>): PersistentMap<string, string> {
  const texts = plain<FieldValue[]>(answers).map(({ field, value }) => ({ field, value: String(value ?? "") }));
  const given = texts.filter((answer) => hasAnswers([answer]));
  return PersistentMap(given.map(({ field, value }) => [String(field.id), value]));
}

/** What is asked about one case is not answered while another one has the screen. */
export function withoutQuestions(state: SpecialistLiveCallSlice): SpecialistLiveCallSlice {
  return state.delete("reassigningCase").delete("reassigningOutcome").delete("addAddendumCase");
}

/** Where the draft passes the case on to, as the specialist chose it when it was saved. */
function withSavedReassignment(call: Held): Held {
  const draft = call.get("draftSummary");
  const outcome = draft?.get("outcome");
  const department = draft?.get("draftRedirectedDepartment");
  const target = outcome?.get("redirectService");
  if (!call.get("isIntermediateCase") || !draft || !department || !target) return call;
  return call.set(
    "reassignment",
    mapOf({
      id: call.get("id"),
      departmentId: department.get("id"),
      pathwayId: draft.get("draftRedirectedPathway")?.get("id") ?? null,
      triageHubId: draft.get("draftRedirectedTriageHub")?.get("id") ?? null,
      department: target.get("department"),
      outcome,
      isIntermediateCase: true,
    }) as Persistent<Reassignment>,
  );
}

/** Where a redirected case is to go is not read again with its draft. */
function withKnownReassignment(served: Held, held: Held | null): Held {
  const known = held?.get("reassignment");
  const isRedirected = [served, held].every((call) => call?.getIn(["draftSummary", "outcome", "id"]) === "reassign");
  return known && isRedirected ? served.set("reassignment", known) : served;
}

/** The whole report as it stands here, not only some of its parts. */
function withOwnEdits(served: Held, held: Held): Held {
  const own = patch(served, {
    draftSummary: ownDraft(held.get("draftSummary"), served.get("draftSummary")),
    reassignment: held.get("reassignment"),
    hasUnsavedEdits: held.get("hasUnsavedEdits"),
  });
  const questions = served.getIn(["request", "question"]);
  const typed = held.getIn(["request", "question"]);
  if (!questions || !typed) return own;
  return own.setIn(
    ["request", "question"],
    questions.map((question) => {
      const same = typed.find((one) => isSameId(one.get("id"), question.get("id")));
      const text = same?.getIn(["answer", 0, "answer"]);
      return text === undefined ? question : question.setIn(["answer", 0, "answer"], text);
    }),
  );
}

function ownDraft(own: Draft | null | undefined, served: Draft | null | undefined): Draft | null | undefined {
  if (!own) return own;
  const outcome = own.get("outcome");
  const known = served?.get("outcome");
  // The service may have changed the form of the outcome since.
  if (served && known && outcome && isSameId(known.get("id"), outcome.get("id"))) {
    return patch(own, { outcome: known, template: served.get("template") });
  }
  return own.set("template", outcome?.get("form") ?? own.get("template"));
}

type Answered = Holding<{ outcome?: Persistent<ReportOutcome> | null; template?: Persistent<ReferralForm> | null }>;

/** What the outcome asks for now, where that is another form than the one that was filled in. */
function changedForm(answered: Answered | undefined): Persistent<ReferralForm> | undefined {
  const form = answered?.get("outcome")?.get("form");
  const template = answered?.get("template");
  return form && template && !isSameForm(form, template) ? form : undefined;
}

/** Answers to a form that is no longer asked for mean nothing. */
function withFittingAnswers(call: Held): Held {
  const draft = call.get("draftSummary");
  if (draft?.get("outcome")?.get("form") && draft.get("template")) {
    const template = changedForm(draft);
    return template ? call.set("draftSummary", patch(draft, { template, fieldValues: List() })) : call;
  }
  const questions = call.get("request")?.get("question");
  const answers = questions?.last()?.get("answer");
  const answer = answers?.last();
  const template = changedForm(answer);
  if (!questions || !answers || !answer || !template) return call;
  const emptied = answers.set(-1, patch(answer, { template, fieldValues: List() }));
  return call.setIn(["request", "question"], questions.setIn([-1, "answer"], emptied));
}
