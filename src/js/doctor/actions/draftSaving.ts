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
import { inTurn } from "../../common/utils/server/inTurn";
import type { HandlerContext } from "../../common/utils/store/buildActions";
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
  const { id, ...fields } = draftFields(due.context.currentState<DoctorState>(), due.request);
  const onSaved = (): void => {
    if (edit === due) forgetWaitingSave();
  };
  if (!id) return null;
  const text = caseText("/consultation/saveDraft", { id, ...fields });
  return { ...text, onSaved, onGone: () => closeText(due.context, text.name) };
}
