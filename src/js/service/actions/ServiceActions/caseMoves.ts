import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { prompted } from "../../../common/actions/prompted";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseType } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { failureOf, http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import { type Destination, destinationsIn, SHARED_INBOX } from "../../utils/destinations";
import { selectedService } from "../../utils/managedService";
import { ServiceActions } from ".";

export type ChosenMove = { caseId: Id; specialist: Destination };

type MovedCase = Holding<{ id: Id; type: CaseType; specialist?: Holding<{ id: Id }> | null }>;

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

type Move = keyof typeof MOVES;

/** Cases go to and fro between the service's shared inbox and its specialists. */
export const caseMoveHandlers = {
  async SharedAssigningCase(context: HandlerContext<ChosenMove>, chosen: ChosenMove): Promise<void> {
    context.dispatchMe(chosen);
    if (!(await agreesToMove(context, "assign", chosen))) return;
    await move(context, "assign", chosen);
    await context.dispatch(ServiceActions.Actions.FetchServiceInboxCases({ listType: "shared" }));
  },

  async WorklistReassigningCase(context: HandlerContext<ChosenMove>, chosen: ChosenMove): Promise<void> {
    const isReleased = chosen.specialist.id === SHARED_INBOX.id;
    context.dispatchMe(chosen);
    if (!(await (isReleased ? agreesToRelease(context, chosen) : agreesToMove(context, "reassign", chosen)))) return;
    await (isReleased ? release(context, chosen.caseId) : move(context, "reassign", chosen));
    await context.dispatch(ServiceActions.Actions.FetchServiceInboxCases({ listType: "worklist" }));
  },

  async ReleaseCase(context: HandlerContext<Id>, call: MovedCase): Promise<void> {
    const caseId = call.get("id");
    if (!(await agreesToRelease(context, { caseId }))) return;
    context.dispatchMe(caseId);
    if (await release(context, caseId)) await context.dispatch(ServiceActions.Actions.CloseRequest());
    await refreshFigures(context);
  },

  async ReassigningCase(context: HandlerContext<ChosenMove>, call: MovedCase): Promise<void> {
    await moveToChosen(context, "reassign", call);
  },

  async AssigningCase(context: HandlerContext<ChosenMove>, call: MovedCase): Promise<void> {
    await moveToChosen(context, "assign", call);
  },
};

const INBOX = { value: "inbox", label: SHARED_INBOX.name };

async function moveToChosen(context: HandlerContext<ChosenMove>, kind: Move, call: MovedCase): Promise<void> {
  const { title, nobody } = MOVES[kind];
  const holderId = call.get("specialist")?.get("id");
  const specialists = destinationsIn(selectedService(context)).filter(({ id }) => !isSameId(id, holderId));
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
      ...(kind === "reassign" && call.get("type") === "TEXT" ? [INBOX] : []),
      ...specialists.map(({ id, name }) => ({ value: id, label: name })),
    ],
  });
  if (answer === INBOX.value) {
    await context.dispatch(ServiceActions.Actions.ReleaseCase(call));
    return;
  }
  const specialist = specialists.find(({ id }) => String(id) === answer);
  if (!specialist) return;
  const chosen = { caseId: call.get("id"), specialist };
  if (!(await agreesToMove(context, kind, chosen))) return;
  context.dispatchMe(chosen);
  await move(context, kind, chosen);
  await refreshFigures(context);
}

type Context = Pick<HandlerContext, "dispatch">;

/** The figures that it was moved from. After a refusal, too: a colleague may have been quicker. */
const refreshFigures = ({ dispatch }: Context): Promise<void> =>
  dispatch(ServiceActions.Actions.FetchServiceAnalyticsBasedOnTab());

async function agreesToMove(context: Context, kind: Move, { caseId, specialist }: ChosenMove): Promise<boolean> {
  const { title, verb } = MOVES[kind];
  const message = `Are you sure you want to ${verb} case ${caseId} to ${specialist.name}?`;
  return (await confirmed(context, { title, message })) === true;
}

async function agreesToRelease(context: Context, { caseId }: Pick<ChosenMove, "caseId">): Promise<boolean> {
  const message = `Are you sure you want to release case ${caseId} to the shared inbox?`;
  return (await confirmed(context, { message })) === true;
}

const move = (context: Context, kind: Move, { caseId, specialist }: ChosenMove): Promise<unknown> =>
  attempt(
    context,
    () => http.post(`/consultation/${kind}`, { id: caseId, specialistId: specialist.id }),
    notDone("reassigning"),
  );

const release = (context: Context, id: Id): Promise<unknown> =>
  attempt(context, () => http.post("/consultation/release", { id }), notDone("releasing"));

/** Without a code the server has answered, and did not do it: a colleague may have been quicker. */
function notDone(what: string): (error: unknown) => string | undefined {
  return (error) => {
    const { status } = failureOf(error);
    const code = status ? ` [CODE:${status}]` : "";
    return isToldByThePage(error) ? undefined : `There was an error ${what} this case${code}`;
  };
}
