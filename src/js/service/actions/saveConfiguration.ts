import type { FailureText } from "../../common/actions/attempt";
import { isRefusal } from "../../common/actions/changesTo";
import { confirmed } from "../../common/actions/confirmed";
import { overLatest } from "../../common/actions/overLatest";
import { ifLost, pastFailure } from "../../common/actions/pastFailure";
import { UIActions } from "../../common/actions/UIActions";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { nodeAddress } from "../../common/utils/cases/nodeAddress";
import { topmostDialog } from "../../common/utils/screen/topmostDialog";
import { failureOf, http } from "../../common/utils/server/http";
import { mustSucceed } from "../../common/utils/server/mustSucceed";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { persist } from "../../common/utils/store/persistent";
import { isSame, withEdits } from "../../common/utils/store/withEdits";
import { autosaveAfter } from "../../common/utils/typing/autosave";
import { holdWork } from "../../common/utils/typing/unsavedWork";
import type { ServicePageState } from "../store";
import { idsAt, nodeAt, nodeWith } from "../utils/configurationNode";
import { ownServiceAddress } from "../utils/managedService";
import { announceSaved } from "./announceSaved";
import { attemptChange } from "./change";
import { ServiceActions } from "./ServiceActions";
import type { ServiceAnswer } from "./ServiceActions/service";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** For whoever goes on typing after Enter. */
const SAVE_DELAY = 2000;

const autosave = autosaveAfter(SAVE_DELAY);

function configurationIn({ currentState }: Context) {
  const configuration = currentState<ServicePageState>().get("service").get("configuration");
  return {
    tree: configuration.get("tree"),
    selectedKey: configuration.get("selectedKey"),
    hasChanges: configuration.get("hasChanges"),
    stored: configuration.get("stored"),
  };
}

/** Edits are asked about before their writer leaves the view, or the page. */
export function holdConfiguration(context: Context): void {
  const { DiscardConfigurationChanges } = ServiceActions.Actions;
  holdWork(() => {
    const { hasChanges, tree } = configurationIn(context);
    if (!hasChanges || !tree) return [];
    return [{ name: `service ${tree.get("id")}`, drop: () => void context.dispatch(DiscardConfigurationChanges()) }];
  });
}

/** What has waited to be saved is saved with the rest, or no longer. */
export const dropDelayedSave = autosave.drop;

/** The node that is edited now, and no other that may be chosen meanwhile. */
export function saveSoon(context: Context): void {
  const idsNow = (): string => {
    const { tree, selectedKey } = configurationIn(context);
    return JSON.stringify(tree && idsAt(tree, selectedKey));
  };
  const own = idsNow();
  const save = (): void => {
    // The dialog would no longer find what it was opened for.
    if (topmostDialog()) autosave.saveSoon(save);
    else if (own === idsNow() && configurationIn(context).hasChanges) void saveAsAsked(context);
  };
  autosave.saveSoon(save);
}

/** `afterwards` hears of the service as it has come back. */
type TreeChange<Answer> = {
  onDone?: (answer: Answer) => unknown;
  afterwards?: (answer: Answer) => void;
  isOutdated?: (error: unknown) => boolean;
};

/**
 * Whatever changes the service on the server goes through here. Nobody edits it from the request until it has come back
 * from there, or what is typed meanwhile would be lost, or would reach another node. Tells whether it was done.
 */
export async function changeTree<Answer>(
  context: Context,
  request: () => Promise<Answer>,
  failure?: FailureText,
  { onDone, afterwards, isOutdated }: TreeChange<Answer> = {},
): Promise<boolean> {
  const { CancelSavingConfiguration, FetchService, SavedConfiguration, SavingConfiguration } = ServiceActions.Actions;
  autosave.drop();
  context.dispatch(SavingConfiguration());
  const isDone = await attemptChange(
    context,
    async () => {
      const answer = mustSucceed(await request());
      onDone?.(answer);
      context.dispatch(SavedConfiguration(answer));
      await context.dispatch(FetchService(afterwards && (() => afterwards(answer))));
      return true;
    },
    failure,
    isOutdated,
  );
  if (!isDone) context.dispatch(CancelSavingConfiguration());
  return isDone === true;
}

let saving: Promise<boolean> | undefined;
let followers: ((answer: unknown) => unknown)[] = [];

/** A service as it is by now, whatever the page shows. */
export const fetchLatest = async (address: string): Promise<ServiceRecord> =>
  (await http.get<ServiceAnswer>(address, { ignoreMetadata: true })).department;

/**
 * The node that is edited goes to the server whole. Tells whether it was saved. `onSaved` is called before the service
 * is fetched, also for whoever asks while a save is on its way.
 */
export function saveSelectedNode(context: Context, onSaved?: (answer: unknown) => unknown): Promise<boolean> {
  if (onSaved) followers.push(onSaved);
  saving ??= save(context).finally(() => {
    saving = undefined;
    followers = [];
  });
  return saving;
}

/** For "Save", and Enter: its writer waits to hear that it is done. */
export async function saveAsAsked(context: Context, onSaved?: (answer: unknown) => unknown): Promise<void> {
  if (await saveSelectedNode(context, onSaved)) await announceSaved();
}

async function save(context: Context): Promise<boolean> {
  const { tree, selectedKey, stored } = configurationIn(context);
  const node = nodeAt(tree, selectedKey);
  if (!tree || !node) return false;
  const address = ownServiceAddress(context);
  const ids = idsAt(tree, selectedKey);
  const { CancelSavingConfiguration, SavingConfiguration } = ServiceActions.Actions;
  const deleted = `Somebody else has deleted this ${KINDS[selectedKey.length]}.`;
  const failure: FailureText = (error) => {
    const { status } = failureOf(error);
    if (status === 404) return deleted;
    return `There was an error saving configuration [${status}]. Please try again later.`;
  };
  let isDeleted = false;
  context.dispatch(SavingConfiguration());
  const settings = await overLatest(context, {
    async fetch() {
      const latest = nodeWith(persist(await fetchLatest(address)), ids);
      isDeleted = latest === undefined;
      return latest;
    },
    stored: nodeAt(stored, selectedKey),
    edited: node,
    failure,
  });
  if (!settings) {
    context.dispatch(CancelSavingConfiguration());
    if (isDeleted) await tellDeleted(context, deleted);
    return false;
  }
  const send = () => http.postJson<unknown>(`${address}${nodeAddress(ids)}/settings`, settings.toJS());
  const isSaved = async (): Promise<boolean> => {
    const latest = nodeWith(persist(await fetchLatest(address)), ids);
    // Nothing of it is left to save.
    return isSame(
      withEdits(latest, nodeAt(stored, selectedKey), settings, ({ own }) => own),
      latest,
    );
  };
  return changeTree(context, () => pastFailure(send, ifLost(isSaved)), failure, {
    onDone(answer) {
      for (const onSaved of followers) onSaved(answer);
    },
    // A lost answer has been looked for, and its writer wants to go on.
    isOutdated: isRefusal,
  });
}

const KINDS: Record<number, string> = { 1: "service", 3: "pathway", 5: "triage hub" };

/** What was typed for it stays for its writer to copy, until they go on from there. */
async function tellDeleted(context: Context, deleted: string): Promise<void> {
  const { DiscardConfigurationChanges, FetchService } = ServiceActions.Actions;
  const goOn = followers;
  await context.dispatch(FetchService());
  if (goOn.length === 0) {
    const message = `${deleted} What you have typed can't be saved. It stays here until you leave or discard it.`;
    return void (await context.dispatch(UIActions.Actions.ShowAlert(message)));
  }
  const message = `${deleted} What you have typed can't be saved. Do you really want to leave?`;
  if (!(await confirmed(context, { message, okLabel: "Leave", cancelLabel: "Stay" }))) return;
  for (const follow of goOn) follow(undefined);
  await context.dispatch(DiscardConfigurationChanges());
}

/** Whether the node with these ids, or one below it, is being edited. */
export function isEditing(context: Context, { pathwayId, triageHubId }: ReturnType<typeof idsAt>): boolean {
  const { tree, selectedKey, hasChanges } = configurationIn(context);
  if (!tree || !hasChanges) return false;
  const edited = idsAt(tree, selectedKey);
  return edited.pathwayId === pathwayId && (triageHubId === undefined || edited.triageHubId === triageHubId);
}

/** Whatever ends in a new tree begins like this: it would take the edits away. */
export async function isSavedFirst(context: Context): Promise<boolean> {
  return !configurationIn(context).hasChanges || (await saveSelectedNode(context));
}
