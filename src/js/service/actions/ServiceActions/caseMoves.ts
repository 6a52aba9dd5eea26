/*
 * Moves a case to a specialist or back to the shared inbox, from the inbox lists or from the
 * figures. Each handler turns its input into an `Order`, has the user agree to it, passes it to
 * `move`, and then refreshes the place that the case was moved from. `move` does not rely on the
 * row it was given: it compares the holder shown there with the server's, and after a failure
 * looks again before it tells anything. The refresh follows a failed move too, since the row may
 * have been out of date.
 */
import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { Finding } from "../../../common/actions/Finding";
import { pastFailure } from "../../../common/actions/pastFailure";
import { prompted } from "../../../common/actions/prompted";
import { UIActions } from "../../../common/actions/UIActions";
import { whereabouts } from "../../../common/actions/whereabouts";
import type { CaseRecord, CaseType } from "../../../common/records/cases/CaseRecord";
import type { InboxListType } from "../../../common/records/cases/ServiceInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isReported } from "../../../common/utils/cases/isReported";
import { failureOf, http } from "../../../common/utils/server/http";
import { Refusal } from "../../../common/utils/server/mustSucceed";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import { type Destination, destinationsIn, SHARED_INBOX } from "../../utils/destinations";
import { selectedService } from "../../utils/managedService";
import { fetchManagedCase } from "../managedCase";
import { ServiceActions } from ".";

/**
 * Just the fields that a move reads, so that rows of different lists fit. Without a `specialist`,
 * nobody holds the case.
 */
type MovedCase = Holding<{ id: Id; type: CaseType; specialist?: Holding<{ id: Id }> | null }>;

/** `item`: the case as its list shows it, which may be an old one. */
type ChosenMove = { item: MovedCase; caseId: Id; specialist: Destination };

/** What becomes of a case that nobody holds, and of one that somebody does. */
const MOVES = {
  assign: {
    title: "Assign case",
    verb: "assign",
    nobody: "There are no specialists in this service available to receive this case",
  },
  reassign: {
    title: "Redirect case",
    verb: "redirect",
    nobody: "There are no other specialists in this service available to receive this case",
  },
} as const;

/**
 * No `specialist` means the shared inbox. The question, the fields that are sent and the check of
 * where the case went all go by that.
 */
type Order = { kind: keyof typeof MOVES | "release"; item: MovedCase; specialist?: Destination };

/** Cases go to and fro between the service's shared inbox and its specialists. */
export const caseMoveHandlers = {
  async SharedAssigningCase(context: HandlerContext<ChosenMove>, chosen: ChosenMove): Promise<void> {
    // Here the choice reaches the store before the question; `ReleaseCase` and `moveToChosen`
    // dispatch only after a yes.
    context.dispatchMe(chosen);
    const order: Order = { ...chosen, kind: "assign" };
    if (!(await agrees(context, order))) return;
    await move(context, order);
    await refreshInbox(context, "shared");
  },

  async WorklistReassigningCase(context: HandlerContext<ChosenMove>, chosen: ChosenMove): Promise<void> {
    const { item, specialist } = chosen;
    context.dispatchMe(chosen);
    // The shared inbox is among the destinations under an id of its own. It is dropped from the
    // order, or that id would be sent as a specialist's.
    const isReleased = specialist.id === SHARED_INBOX.id;
    const order: Order = isReleased ? { kind: "release", item } : { kind: "reassign", item, specialist };
    if (!(await agrees(context, order))) return;
    await move(context, order);
    await refreshInbox(context, "worklist");
  },

  async ReleaseCase(context: HandlerContext<Id>, item: MovedCase): Promise<void> {
    const order: Order = { kind: "release", item };
    if (!(await agrees(context, order))) return;
    context.dispatchMe(item.get("id"));
    // The view closes only if the case really went. The figures are fetched again in either case.
    if (await move(context, order)) await context.dispatch(ServiceActions.Actions.CloseRequest());
    await refreshFigures(context);
  },

  async ReassigningCase(context: HandlerContext<ChosenMove>, item: MovedCase): Promise<void> {
    await moveToChosen(context, "reassign", item);
  },

  async AssigningCase(context: HandlerContext<ChosenMove>, item: MovedCase): Promise<void> {
    await moveToChosen(context, "assign", item);
  },
};

const INBOX = { value: "inbox", label: SHARED_INBOX.name };

/**
 * Lets the user pick a specialist for a case in the figures, then asks, moves and refreshes. Ends
 * early, with nothing sent, if there is nobody to pick.
 */
async function moveToChosen(
  context: HandlerContext<ChosenMove>,
  kind: keyof typeof MOVES,
  item: MovedCase,
): Promise<void> {
  const { title, nobody } = MOVES[kind];
  // Whoever holds the case already is no destination for it.
  const specialists = destinationsIn(selectedService(context)).filter(({ id }) => !isSameId(id, holderOf(item)));
  if (specialists.length === 0) {
    await context.dispatch(UIActions.Actions.ShowAlert(nobody));
    return;
  }
  const answer = await prompted(context, {
    title,
    message: "Select a specialist to receive this case",
    optionType: "select",
    selectPrompt: "Select a specialist",
    options: [
      ...(kind === "reassign" && item.get("type") === "TEXT" ? [INBOX] : []),
      ...specialists.map(({ id, name }) => ({ value: id, label: name })),
    ],
  });
  // `ReleaseCase` asks, moves and refreshes by itself, so nothing may follow here.
  if (answer === INBOX.value) {
    await context.dispatch(ServiceActions.Actions.ReleaseCase(item));
    return;
  }
  // The prompt answers with text while ids may be numbers: "7" finds the specialist with id 7. An
  // answer that fits nobody ends the move silently.
  const specialist = specialists.find(({ id }) => String(id) === answer);
  if (!specialist) return;
  const order: Order = { kind, item, specialist };
  if (!(await agrees(context, order))) return;
  context.dispatchMe({ item, caseId: item.get("id"), specialist });
  await move(context, order);
  await refreshFigures(context);
}

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** The list that it was moved from, and the figure on the tab of the one that has it now. */
async function refreshInbox({ dispatch }: Context, listType: InboxListType): Promise<void> {
  const { FetchServiceInboxCaseCount, FetchServiceInboxCases } = ServiceActions.Actions;
  // In this order: of the list that is open, no other count is wanted.
  const listed = dispatch(FetchServiceInboxCases({ listType }));
  await Promise.all([listed, dispatch(FetchServiceInboxCaseCount())]);
}

/** The figures that it was moved from. After a refusal, too: a colleague may have been quicker. */
const refreshFigures = ({ dispatch }: Context): Promise<void> =>
  dispatch(ServiceActions.Actions.FetchServiceAnalyticsBasedOnTab());

/** `news`: what the user did not know when they were asked before. */
async function agrees(context: Context, { kind, item, specialist }: Order, news?: string): Promise<boolean> {
  const { title, verb } = kind === "release" ? { title: undefined, verb: "release" } : MOVES[kind];
  const question = `Are you sure you want to ${verb} case ${item.get("id")} to ${specialist?.name ?? "the shared inbox"}?`;
  const absence = specialist?.person?.get("isAway") && `${specialist.name} is on holiday today, or has the day off.`;
  // Parts that are missing fall away. With news of Bea and nobody absent it reads: "Case 12 is
  // with Bea Noor now. Are you sure you want to redirect case 12 to Ann Lee?"
  return (await confirmed(context, { title, message: [news, absence, question].filter(Boolean).join(" ") })) === true;
}

const holderOf = (item: MovedCase): Id | undefined => item.get("specialist")?.get("id");

/**
 * Nobody is written as an empty text on both sides, so a case without a specialist is "with" an
 * `undefined` holder. That is how a release is recognised as done.
 */
const isWith = ({ specialist }: CaseRecord, holder: Id | undefined): boolean =>
  isSameId(specialist?.id ?? "", holder ?? "");

/** Tells whether the case is now where it was to go. From a list that is out of date nobody loses it unawares. */
async function move(context: Context, order: Order): Promise<boolean> {
  const { kind, item, specialist } = order;
  const id = item.get("id");
  const failure = notDone(kind === "release" ? "releasing" : "reassigning");
  // Who has the case as far as the user knows; it changes only when they agree to news.
  let holder = holderOf(item);
  // What was assigned meanwhile, the server assigns to nobody else.
  while (kind !== "assign") {
    const call = await attempt(context, () => fetchWaiting(context, id), failure);
    if (!call) return false;
    // Somebody has done the same already, so there is nothing to send and this counts as done.
    if (isWith(call, specialist?.id)) return true;
    if (isWith(call, holder)) break;
    // Say the row shows Carol (7) and the server Bea (8): the user is asked again, and after a yes
    // 8 becomes the expected holder. The loop then looks once more, as the case may have moved on
    // while the question was open.
    if (!(await agrees(context, order, whereabouts(id, call)))) return false;
    holder = call.specialist?.id;
  }
  const fields = specialist ? { id, specialistId: specialist.id } : { id };
  const send = () => http.post<unknown>(`/consultation/${kind}`, fields);
  // Finds out what became of a move that did not plainly succeed. With its destination, it was
  // done after all; with somebody else, the user hears with whom. If it has not moved, a refusal
  // gets its own text, and `undefined` leaves other errors to `failure`.
  const look = async (error: unknown): Promise<unknown> => {
    const call = await fetchWaiting(context, id);
    if (isWith(call, specialist?.id)) return call;
    if (!isWith(call, holder)) throw new Finding(whereabouts(id, call));
    if (error instanceof Refusal) throw new Finding(notNow(id));
    return undefined;
  };
  // Any value but `undefined` means done, be it the server's answer or the case that `look` found
  // at its destination.
  return (await attempt(context, () => pastFailure(send, look), failure)) !== undefined;
}

/** As it is by now, if it still waits at this service. */
async function fetchWaiting(context: Context, id: Id): Promise<CaseRecord> {
  const call = await fetchManagedCase(id);
  const isHere = isSameId(call?.departmentId, selectedService(context)?.get("id"));
  if (!call || call.draft || isReported(call) || !isHere) throw new Finding(whereabouts(id, call));
  return call;
}

const notNow = (id: Id): string =>
  `Case ${id} can't be moved at the moment: somebody is speaking about it, or its report is on its way.`;

/**
 * Makes the text for an error, with "[CODE:500]" at its end if there is a status and nothing there
 * if not. `undefined` keeps this from telling what the page tells already.
 */
function notDone(what: string): (error: unknown) => string | undefined {
  return (error) => {
    const { status } = failureOf(error);
    const code = status ? ` [CODE:${status}]` : "";
    return isToldByThePage(error) ? undefined : `There was an error ${what} this case${code}`;
  };
}
