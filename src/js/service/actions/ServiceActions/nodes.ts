/*
 * Creates, deletes and reorders the pathways and triage hubs of a service. Each change waits for
 * `isSavedFirst`, except the deletion of a node that is itself being edited, and is then sent
 * through `changeTree`. Since the tree may have changed on the server and answers may get lost,
 * the handlers look at the latest tree: a move finds its positions anew, and a failed creation or
 * deletion is checked for having taken place after all. `unanswered` keeps the creations in doubt
 * across attempts.
 */
import { confirmed } from "../../../common/actions/confirmed";
import { pastFailure } from "../../../common/actions/pastFailure";
import { prompted } from "../../../common/actions/prompted";
import type { Id } from "../../../common/records/people/UserRecord";
import { nodeAddress } from "../../../common/utils/cases/nodeAddress";
import { COMMUNICATION_OPTIONS } from "../../../common/utils/cases/settingInheritance";
import { failureOf, http, isLost } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import { persist } from "../../../common/utils/store/persistent";
import type { ServicePageState } from "../../store";
import { nodeWith, pathTo } from "../../utils/configurationNode";
import { departmentAddress, departmentOf, ownServiceAddress, selectedService } from "../../utils/managedService";
import { changeTree, fetchLatest, isEditing, isSavedFirst } from "../saveConfiguration";
import { ServiceActions } from ".";

type Service = { service: Holding<{ id: Id; hospitalId: Id }> };
type Pathway = Service & { pathway: Holding<{ id: Id }> };
type TriageHub = Pathway & { triageHub: Holding<{ id: Id }> };

/** Positions in a list, from 0 on. */
type Move = { from: number; to: number };

/** A new pathway or triage hub offers every way of contact. */
const ALL_CONTACTS = Object.fromEntries(COMMUNICATION_OPTIONS.map((option) => [option, true]));

/** The shape of the service's tree. */
export const nodeHandlers = {
  async UpdatePathwaySortOrder(context: HandlerContext<Move>, asked: Move): Promise<void> {
    // The positions sent are those after the service was fetched and may differ from the ones
    // asked for. Null means that there is nothing left to move.
    const move = await moveOnceSaved(context, asked);
    if (!move) return;
    context.dispatchMe(move);
    await changeTree(context, () => http.post(`${ownServiceAddress(context)}/updatePathwaySortOrder`, move));
  },

  async UpdateTriageHubSortOrder(
    context: HandlerContext<Move & { pathwayId: Id }>,
    { pathwayId, ...asked }: Move & { pathwayId: Id },
  ): Promise<void> {
    const found = await moveOnceSaved(context, asked, pathwayId);
    if (!found) return;
    const move = { ...found, pathwayId };
    context.dispatchMe(move);
    await changeTree(context, () => http.post(path`/api/admin/pathway/${pathwayId}/updateTriageHubSortOrder`, move));
  },

  async CreateNewPathway(context: HandlerContext<string>, { service }: Service): Promise<void> {
    const fields = { ...ALL_CONTACTS, promptForSelectionReason: false, promptForSelectionReasonText: "" };
    await create(context, { kind: "pathway", service: addressOf(service) }, fields);
  },

  async DeletePathway(context: HandlerContext, { service, pathway }: Pathway): Promise<void> {
    const pathwayId = pathway.get("id");
    // The address tells the server which node goes, while the ids serve to find it in the tree,
    // for unsaved edits and for the check whether it has gone.
    await remove(context, "pathway", addressOf(service) + nodeAddress({ pathwayId }), { pathwayId });
  },

  async CreateNewTriageHub(context: HandlerContext<string>, { service, pathway }: Pathway): Promise<void> {
    const parent = { service: addressOf(service), pathwayId: pathway.get("id") };
    await create(context, { kind: "triage hub", ...parent }, ALL_CONTACTS);
  },

  async DeleteTriageHub(context: HandlerContext, { service, pathway, triageHub }: TriageHub): Promise<void> {
    const ids = { pathwayId: pathway.get("id"), triageHubId: triageHub.get("id") };
    const address = addressOf(service) + nodeAddress(ids);
    await remove(context, "triage hub", address, ids);
  },
};

type Kind = "pathway" | "triage hub";
type NodeIds = { pathwayId: Id; triageHubId?: Id };

const addressOf = (service: Service["service"]): string => departmentAddress(departmentOf(service));

/** The server goes by positions, where a colleague may have put others by now: the same two nodes are meant. */
async function moveOnceSaved(context: HandlerContext<Move>, { from, to }: Move, pathwayId?: Id): Promise<Move | null> {
  // A function and not a value, because the list is read again after the fetch.
  const siblings = () => siblingIds(context, pathwayId);
  // The ids are taken before the fetch, while the positions still fit what the user saw. In [A, B,
  // C] a move from 0 to 2 means A and C; if the fetch brings [D, A, B, C], the move becomes 1 to
  // 3.
  const [moved, place] = [siblings()[from], siblings()[to]];
  await context.dispatch(ServiceActions.Actions.FetchService());
  if (!(await isSavedFirst(context))) return null;
  const move = { from: siblings().indexOf(moved as Id), to: siblings().indexOf(place as Id) };
  // A node that has gone, or a position outside the list, ends up as -1. That gives up the move,
  // as does one that leads nowhere.
  return move.from < 0 || move.to < 0 || move.from === move.to ? null : move;
}

/** The pathways, or one pathway's triage hubs, in their order. */
function siblingIds({ currentState }: Pick<HandlerContext, "currentState">, pathwayId?: Id): Id[] {
  const pathways = currentState<ServicePageState>().get("service").get("configuration").get("tree")?.get("pathways");
  const pathway = pathways?.find((one) => one.get("id") === pathwayId);
  // Without a `pathwayId` the pathways themselves are meant. A pathway that is not found has no
  // hubs, so the result is empty.
  const siblings = pathwayId === undefined ? pathways : pathway?.get("triageHubs");
  return Array.from(siblings ?? [], (one) => one.get("id"));
}

/** Names that were sent and got no answer. */
const unanswered = new Set<string>();

/** A triage hub names its pathway. */
async function create(
  context: HandlerContext<string>,
  { kind, service, pathwayId }: { kind: Kind; service: string; pathwayId?: Id },
  fields: Record<string, unknown>,
): Promise<void> {
  const title = `Create new ${kind}`;
  const name = await prompted(context, { title, message: `Please enter name of new ${kind}`, text: true });
  // A dismissed prompt gives no text, and a name of blanks alone counts as none.
  if (typeof name !== "string" || !name.trim() || !(await isSavedFirst(context))) return;
  context.dispatchMe(name);
  const address =
    pathwayId === undefined ? `${service}/pathways` : `${service}${nodeAddress({ pathwayId })}/triagehubs`;
  // The address is part of the key, so the same name under another pathway or service is a
  // separate attempt.
  const sent = `${address} ${name}`;
  const send = () =>
    http.post<{ id: Id }>(address, { name, ...fields }).catch((error: unknown) => {
      // Only a lost answer leaves open whether the node exists. A refusal by the server is an
      // answer and is not remembered.
      if (isLost(error)) unanswered.add(sent);
      throw error;
    });
  // After a failure the tree is searched only if this name once went without an answer. If the
  // first attempt was lost but did create the node, a second one refused with 409 finds it and
  // counts as done. Without such an attempt, a 409 means somebody else's node and must be reported
  // instead of being taken for one's own.
  await changeTree(
    context,
    () => pastFailure(send, async () => (unanswered.has(sent) ? findNamed(name, service, pathwayId) : undefined)),
    (error) => {
      const { status } = failureOf(error);
      if (status === 409) return `There is already a ${kind} with the same name.`;
      return `There was an error creating a new ${kind} [CODE:${status}]`;
    },
    {
      // Forgotten once it is done, or a later 409 for the same name would be taken for this
      // creation.
      onDone: () => unanswered.delete(sent),
      // The id in the answer is that of the new node: a pathway if no parent was given, otherwise
      // a hub under that parent.
      afterwards: ({ id }) =>
        select(context, pathwayId === undefined ? { pathwayId: id } : { pathwayId, triageHubId: id }),
    },
  );
}

async function findNamed(name: string, service: string, pathwayId?: Id): Promise<{ id: Id } | undefined> {
  // Reads from the server and not from the store, which cannot know of a node whose answer was
  // lost.
  const { pathways = [] } = await fetchLatest(service);
  const hubs = pathways.find(({ id }) => id === pathwayId)?.triageHubs ?? [];
  // The search goes by the trimmed name, so blanks around the typed one do not hide the node.
  return (pathwayId === undefined ? pathways : hubs).find((one) => one.name === name.trim());
}

async function remove(context: HandlerContext, kind: Kind, address: string, ids: NodeIds): Promise<void> {
  // Anything but a clear yes keeps the node, including a dialog that was merely closed.
  if ((await confirmed(context, { message: `Are you sure you want to delete this ${kind}?` })) !== true) return;
  // What was written for the node goes with it, once it has gone.
  if (!isEditing(context, ids) && !(await isSavedFirst(context))) return;
  context.dispatchMe();
  // A failed deletion still counts as done if the latest tree no longer has the node. `isGone`
  // gives false while it is there, which is turned into undefined so that it does not pass for a
  // result and the error is shown.
  await changeTree(
    context,
    () =>
      pastFailure(
        () => http.delete(address),
        async () => (await isGone(context, ids)) || undefined,
      ),
    (error) => `There was an error deleting the ${kind} [CODE:${failureOf(error).status}]`,
  );
}

/** A colleague was quicker, or only the answer was lost. */
const isGone = async (context: HandlerContext, ids: NodeIds): Promise<boolean> =>
  !nodeWith(persist(await fetchLatest(ownServiceAddress(context))), ids);

/** In the service as it has just come. */
function select(context: HandlerContext<string>, ids: NodeIds): void {
  // Runs after the change, because the path to the new node can be found only in a tree that
  // already has it.
  const service = selectedService(context);
  if (service) context.dispatch(ServiceActions.Actions.SelectConfigurationEntity(pathTo(service, ids)));
}
