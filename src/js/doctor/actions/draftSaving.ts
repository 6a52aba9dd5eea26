import {
  caseText,
  claimText,
  closeText,
  keepSending,
  notePerhapsArrived,
  saveText,
  type UnsavedText,
  unsavedWorkIn,
} from "../../common/actions/unsavedTexts";
import type { NewCall } from "../../common/records/cases/NewCall";
import { inTurn } from "../../common/utils/server/inTurn";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { plain } from "../../common/utils/store/persistent";
import { autosaveAfter } from "../../common/utils/typing/autosave";
import { holdWork } from "../../common/utils/typing/unsavedWork";
import type { DoctorState } from "../store";
import { claimWizard } from "./caseInWizard";
import { type CaseRequest, draftFields } from "./writtenCaseFields";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const autosave = autosaveAfter(2500);

type Edit = {
  context: Context;
  request?: CaseRequest;
  save?: Promise<boolean>;
};

/** The latest edit, until the server has it. There is one written case, and so one save, in the whole application. */
let edit: Edit | null = null;

/** By question. Empty ones count as not given. */
type Answers = Map<string, string>;

/** What the server has of the open draft, as it was read or saved last. */
let saved: Answers = new Map();
/** What was sent since: no answer may have come. */
const perhapsSaved = new Set<string>();

const writtenCase = () => unsavedWorkIn(unsavedText());

/** For requests that change a draft. */
export const afterLastRequest = inTurn();

/** Some time after the last of several edits. */
export function saveSoon(context: Context, request?: CaseRequest): void {
  holdWork(writtenCase);
  edit = { context, request };
  autosave.saveSoon(saveNow);
}

/** Tells whether the server has everything. If not, whoever asks next tries again. */
export async function saveNow(): Promise<boolean> {
  autosave.drop();
  const due = edit;
  const text = unsavedText();
  if (!due || !text) return true;
  if (!due.save) {
    const isLatest = claimText(text.name);
    due.save = afterLastRequest(() => saveText(text, isLatest)).finally(() => {
      due.save = undefined;
    });
  }
  return due.save;
}

/** Another case takes the screen. What the server doesn't have by now follows while that one is shown already. */
export function saveBehind(): void {
  const text = unsavedText();
  const context = edit?.context;
  forgetWaitingSave();
  if (text && context) void keepSending(context, text);
}

export function noteSaved(form: NewCall["inputForm"]): void {
  saved = answersIn(form);
  perhapsSaved.clear();
}

/** Of the open draft, at this moment: whether the server has a newer text by now, and what would be lost with that. */
export function compareDraft({ currentState }: Pick<Context, "currentState">) {
  const { inputForm } = plain<NewCall>(currentState<DoctorState>().getIn(["livecall", "newCall"]));
  const known = new Set(perhapsSaved).add(textOf(saved));
  const [before, typed] = [saved, answersIn(edit ? inputForm : null)];
  return {
    hasNewer: (latest: Partial<NewCall>): boolean => !known.has(textOf(answersIn(latest.inputForm))),
    /** Each answer that was typed here and has not arrived, below its question. */
    lostBy(latest: Partial<NewCall>): string {
      const served = answersIn(latest.inputForm);
      const lost = (inputForm?.fields ?? []).flatMap(({ id, cleanedName, name }) => {
        const answer = typed.get(String(id));
        const isKept = [before, served].some((answers) => answers.get(String(id)) === answer);
        return answer && !isKept ? [`${cleanedName ?? name}:\n${answer}`] : [];
      });
      return lost.join("\n\n");
    },
  };
}

function answersIn(form: NewCall["inputForm"]): Answers {
  const given = (form?.fields ?? []).map(({ id, value }): [string, string] => [String(id), String(value ?? "").trim()]);
  return new Map(given.filter(([, answer]) => answer));
}

const textOf = (answers: Answers): string => JSON.stringify([...answers].sort());

/** The case is given up, or goes to the server in another way. */
export function forgetWaitingSave(): void {
  autosave.drop();
  edit = null;
}

/** The text goes to the server in another way. What comes back makes the save after all, should that fail. */
export function holdWaitingSave(context: Context): (hasPerhapsArrived: boolean) => void {
  edit = { context };
  const text = unsavedText();
  const isSameCase = claimWizard.join();
  forgetWaitingSave();
  if (text) claimText(text.name);
  return (hasPerhapsArrived) => {
    if (text && hasPerhapsArrived) notePerhapsArrived(text);
    if (isSameCase()) saveSoon(context);
    else if (text) void keepSending(context, text);
  };
}

/** As it is at this moment; null also while the server does not know of the case. */
function unsavedText(): UnsavedText | null {
  const due = edit;
  if (!due) return null;
  const state = due.context.currentState<DoctorState>();
  const { id, ...fields } = draftFields(state, due.request);
  const { inputForm } = plain<NewCall>(state.getIn(["livecall", "newCall"]));
  perhapsSaved.add(textOf(answersIn(inputForm)));
  const isSameCase = claimWizard.join();
  const onSaved = (): void => {
    if (isSameCase()) noteSaved(inputForm);
    if (edit === due) forgetWaitingSave();
  };
  if (!id) return null;
  const text = caseText("/consultation/saveDraft", { id, ...fields });
  return { ...text, repeatable: true, onSaved, onGone: () => closeText(due.context, text.name) };
}
