import { List, type MapOf } from "immutable";
import type { OutcomeDefinition } from "../../../common/records/cases/OutcomeDefinition";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import type { Holding } from "../../../common/utils/store/holding";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import { idsAt, type NodePath, pathTo, SERVICE_PATH } from "../../utils/configurationNode";
import type { ServiceState } from ".";

type Service = Persistent<ServiceRecord>;
type Outcome = Persistent<OutcomeDefinition>;
type IntermediateServices = Persistent<NonNullable<ServiceRecord["intermediateServices"]>>;

type ShownTree = {
  tree: Service | null;
  /** The node that is chosen. */
  selectedKey: NodePath;
};

/** Its tree is the service with the edits that are not saved. */
type Configuration = ShownTree & {
  hasChanges: boolean;
  /** The tree as it was before them. */
  stored: Service | null;
  saving: boolean;
  /** The server has saved the tree, and has not told yet what came of it. */
  isOutdated: boolean;
};

/** An outcome and the service that its cases are passed on to; `id` is that of the redirect. */
export type OutcomeRedirect = { outcomeId: Id; id?: Id; departmentId?: Id; item: Outcome };

/** What the dialogs are open for. */
type OpenDialogs = {
  showEditOutcome: Outcome | null;
  showEditOutcomeErsLink: Outcome | null;
  showEditOutcomeIntermediateModal: OutcomeRedirect | null;
  editingMailOutcomeItem: Outcome | null;
  editingIntermediateItem: boolean;
  /** As they were when that dialog opened. */
  storedIntermediateServices: IntermediateServices | null;
};

export type ConfigurationState = OpenDialogs & {
  configuration: MapOf<Configuration>;
  configurationLogs: MapOf<ShownTree>;
};

const NO_DIALOGS: OpenDialogs = {
  showEditOutcome: null,
  showEditOutcomeErsLink: null,
  showEditOutcomeIntermediateModal: null,
  editingMailOutcomeItem: null,
  editingIntermediateItem: false,
  storedIntermediateServices: null,
};

export const INITIAL_CONFIGURATION_STATE: ConfigurationState = {
  configuration: mapOf<Configuration>({
    tree: null,
    hasChanges: false,
    stored: null,
    saving: false,
    isOutdated: false,
    selectedKey: SERVICE_PATH,
  }),
  configurationLogs: mapOf<ShownTree>({ tree: null, selectedKey: SERVICE_PATH }),
  ...NO_DIALOGS,
};

/** The selection stays with its node, wherever that stands by now. */
export function refreshedTree(shown: Holding<ShownTree>, service: Service): ShownTree {
  const tree = shown.get("tree");
  return { tree: service, selectedKey: tree ? pathTo(service, idsAt(tree, shown.get("selectedKey"))) : SERVICE_PATH };
}

/** What is edited is left alone until it is saved. */
export function refreshed(configuration: MapOf<Configuration>, service: Service): MapOf<Configuration> {
  const tree = configuration.get("tree");
  const isEdited = configuration.get("hasChanges") && !configuration.get("isOutdated");
  if (tree && isEdited) return configuration;
  return patch(configuration, { ...refreshedTree(configuration, service), stored: service, isOutdated: false });
}

const configure = (state: MapOf<ServiceState>, fields: Partial<Configuration>): MapOf<ServiceState> =>
  patch(state, { configuration: patch(state.get("configuration"), fields) });

export const configurationReactions = {
  SelectConfigurationEntity: (state, selectedKey) => configure(state, { selectedKey }),

  UpdateConfigurationFields(state, changeSet) {
    const configuration = state.get("configuration");
    const [tree, selectedKey] = [configuration.get("tree"), configuration.get("selectedKey")];
    if (!tree) return state;
    const merge = (node: unknown): unknown => (node as Service).merge(persist(changeSet) as never);
    const edited = selectedKey.length > 1 ? tree.updateIn(selectedKey.slice(1), merge) : merge(tree);
    return configure(state, { tree: edited as Service, hasChanges: true });
  },
  SavingConfiguration: (state) => configure(state, { saving: true }),
  CancelSavingConfiguration: (state) => configure(state, { saving: false }),
  SavedConfiguration: (state) => configure(state, { hasChanges: false, saving: false, isOutdated: true }),
  /** Also when the view is left, and its dialogs with it. */
  DiscardConfigurationChanges(state) {
    const service = state.get("selected");
    const configuration = state.get("configuration").set("hasChanges", false);
    // What has been saved is not in the service yet that was told last.
    const isOutdated = configuration.get("isOutdated");
    if (!service || isOutdated) return patch(state, { ...NO_DIALOGS, configuration });
    return patch(state, { ...NO_DIALOGS, configuration: refreshed(configuration, service) });
  },

  ToggleEditOutcomeModal: (state, { show }) => state.set("showEditOutcome", show),
  ToggleEditOutcomeErsLinkModal: (state, { show }) => state.set("showEditOutcomeErsLink", show),
  EditOutcomeReportMail: (state, outcome) => state.set("editingMailOutcomeItem", outcome),
  CancelEditOutcomeReportMail: (state) => state.set("editingMailOutcomeItem", null),
  EditIntermediateService: (state) =>
    patch(state, {
      editingIntermediateItem: true,
      storedIntermediateServices: state.get("selected")?.get("intermediateServices") ?? List(),
    }),
  CancelEditIntermediateService: (state) =>
    patch(state, { editingIntermediateItem: false, storedIntermediateServices: null }),
  EditOutcomeIntermediateService: (state, redirect) => state.set("showEditOutcomeIntermediateModal", redirect),
  CancelEditOutcomeIntermediateService: (state) => state.set("showEditOutcomeIntermediateModal", null),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
