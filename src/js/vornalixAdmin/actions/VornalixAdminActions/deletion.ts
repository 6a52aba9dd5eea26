/*
 * Reads a case, opens what is needed to confirm its deletion, and deletes it. A deletion whose
 * request fails is not given up at once: the answer, or a second look at the case, may show that
 * it is gone, and that counts as success. What is left of the failures is turned into an alert,
 * and the caller's callback runs when nothing remains to be done.
 */
import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { ANSWERED_MEANWHILE } from "../../../common/actions/deletionRequests";
import { fetchReport } from "../../../common/actions/fetchReport";
import { pastFailure } from "../../../common/actions/pastFailure";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { AlertOptions } from "../../../common/records/dialogs";
import type { Id } from "../../../common/records/people/UserRecord";
import { failureOf, http, isLost, type RequestFailure } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { centred } from "../../../common/utils/texts/markup";
import { VornalixAdminActions } from ".";

/** `onHide` closes the report from which it was opened. */
export type DeletionPrompt = { call: CaseRecord; onHide?: () => void };

/** What follows a deletion, and whether an administrator has begun it without being asked. */
export type AfterDeletion = { callback?: () => unknown; fromAdmin?: boolean };

type Deletion = AfterDeletion & {
  id: Id;
  /** Of the administrator. */
  email: string;
  /** Of whoever has asked for it. */
  requestEmail: string;
  reasonForDeletion: string;
};

/** A case is read before it is deleted. */
export const deletionHandlers = {
  async ReadReport(context: HandlerContext<{ id: Id }>, id: Id): Promise<void> {
    context.dispatchMe({ id });
    // For a failure that `whyGone` has no words for it returns undefined, and `fetchReport`
    // chooses the text.
    const call = await fetchReport(context, id, path`/consultation/searchCase/${id}`, (failure) =>
      whyGone(id, failure),
    );
    // Without a case no report is opened, so there is nothing from which a deletion could be
    // begun.
    if (call) await context.dispatch(VornalixAdminActions.Actions.OpenReport(call));
  },
  OpenReport: SimpleAction<Persistent<CaseRecord>>(),
  CloseReport: SimpleAction(),

  ShowDeleteCasePrompt: SimpleAction<DeletionPrompt>(),
  CloseDeleteCasePrompt: SimpleAction(),
  /** Where the number of a case is typed; opens it, or closes it. */
  OpenDeletePopup: SimpleAction<boolean>(),
  /** For whoever begins a deletion; it stays until the next one. */
  DeleteCaseCallback: SimpleAction<AfterDeletion>(),

  async DeleteCase(context: HandlerContext<{ id: Id }>, { callback, id, ...fields }: Deletion): Promise<void> {
    context.dispatchMe({ id });
    // Set from within the error handler below, because `attempt` gives back undefined for a
    // failure and the reason would be lost here.
    let isWanted = true;
    const send = () => http.post<unknown>("/api/admin/deleteCase", { caseId: id, ...fields });
    // `findDeleted` returning true takes the place of the lost or refused answer; undefined lets
    // the first error stand.
    const answer = await attempt(
      context,
      () => pastFailure(send, (error) => findDeleted(id, error)),
      (error) => {
        // A request that was withdrawn or answered meanwhile is still reported as an error, but
        // the callback has to run as after a deletion, or the caller would stay with a request
        // that no longer exists.
        isWanted = failureOf(error).answer !== NOT_REQUESTED;
        return notDeleted(error);
      },
    );
    // Compared with undefined, since any other value, even an empty answer, means that the
    // deletion went through.
    if (answer !== undefined) await context.dispatch(UIActions.Actions.ShowAlert(aboutDeletion(deleted(id))));
    if (answer !== undefined || !isWanted) await callback?.();
  },
};

const deleted = (id: Id): string => `Case ${id} has been deleted.`;

const isDeleted = ({ answer }: RequestFailure): boolean => answer === "case has been deleted";

/**
 * Undefined means that the failure says nothing about the case being gone.
 */
function whyGone(id: Id, failure: RequestFailure): string | undefined {
  if (failure.status === 404) return `Case ${id} does not exist.`;
  return isDeleted(failure) ? deleted(id) : undefined;
}

/** By a colleague, or by the request that got no answer. */
async function findDeleted(id: Id, error: unknown): Promise<true | undefined> {
  // The server refuses to delete a case twice, so this refusal proves that the aim is reached and
  // no lookup is needed.
  if (isDeleted(failureOf(error))) return true;
  // A failure that did bring an answer is final; only a lost one leaves open whether the case was
  // deleted.
  if (!isLost(error)) return undefined;
  try {
    await http.get(path`/consultation/searchCase/${id}`);
    return undefined;
  } catch (reason) {
    // Here the failure of the lookup is the good news: the case can't be read because it has been
    // deleted.
    if (isDeleted(failureOf(reason))) return true;
    // Any other failure of the lookup tells nothing about the case, so it is passed on and not
    // taken for a result.
    throw reason;
  }
}

function notDeleted(error: unknown): AlertOptions | undefined {
  if (isToldByThePage(error)) return undefined;
  // An answer that is missing or not in the table, such as that of a 500, gets the general text.
  return aboutDeletion(REFUSALS[String(failureOf(error).answer)] ?? "Case delete failed.");
}

const NOT_REQUESTED = "not requested";

/**
 * Has to stand below `NOT_REQUESTED`, which is read as a key as soon as the module is evaluated.
 */
const REFUSALS: Partial<Record<string, string>> = {
  "requester not found": "Requester not found.",
  [NOT_REQUESTED]: ANSWERED_MEANWHILE,
};

/**
 * Number mingling is off because the text contains the number of a case, which must not be offered
 * for dialling.
 */
const aboutDeletion = (text: string): AlertOptions => ({
  title: "Delete case",
  message: centred(text),
  numberMingling: false,
});
