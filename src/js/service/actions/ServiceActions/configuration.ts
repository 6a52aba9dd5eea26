import type { OutcomeDefinition } from "../../../common/records/cases/OutcomeDefinition";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { OutcomeRedirect } from "../../reducers/service/configuration";
import type { NodeFields, NodePath } from "../../utils/configurationNode";
import { dropDelayedSave, saveAsAsked, saveSelectedNode, saveSoon } from "../saveConfiguration";
import { ServiceActions } from ".";

type Outcome = Persistent<OutcomeDefinition>;

/** Fields of the node that is edited, each whole; as the store holds them, or plain. */
type ChangeSet = { [Key in keyof NodeFields]?: NodeFields[Key] | Persistent<NodeFields[Key]> | null };

type ChangeWithCallback = { changeSet: ChangeSet; callback?: () => void };

/** The service, its pathways and triage hubs are edited here one node at a time, and saved whole. */
export const configurationHandlers = {
  async SelectConfigurationEntity({ dispatchMe }: HandlerContext<NodePath>, selectedKey: NodePath): Promise<void> {
    dropDelayedSave();
    await dispatchMe(selectedKey);
  },

  SelectConfigurationLogsEntity: SimpleAction<NodePath>(),
  UpdateConfigurationFields: SimpleAction<ChangeSet>(),

  /** The node is saved when its writer asks for that, or goes on to another one. */
  async UpdateConfigurationFieldsAndSave({ dispatch }: HandlerContext, changeSet: ChangeSet): Promise<void> {
    await dispatch(ServiceActions.Actions.UpdateConfigurationFields(changeSet));
  },

  async UpdateConfigurationFieldsAndSaveWithCallback(
    { dispatch }: HandlerContext,
    { changeSet, callback }: ChangeWithCallback,
  ): Promise<void> {
    await dispatch(ServiceActions.Actions.UpdateConfigurationFields(changeSet));
    callback?.();
  },

  async UpdateConfigurationFieldsAndSaveNow(
    { dispatch }: HandlerContext,
    { changeSet }: ChangeWithCallback,
  ): Promise<void> {
    await dispatch(ServiceActions.Actions.UpdateConfigurationFields(changeSet));
  },

  /** At once for whoever goes on from here once it is saved, else in a while. */
  async SaveConfiguration(context: HandlerContext, callback: (() => void) | undefined): Promise<void> {
    if (callback) await saveSelectedNode(context, callback);
    else saveSoon(context);
  },

  async SaveConfigurationNow(context: HandlerContext, callback: (() => void) | undefined): Promise<void> {
    await saveAsAsked(context, callback);
  },

  SavingConfiguration: SimpleAction(),
  CancelSavingConfiguration: SimpleAction(),
  SavedConfiguration: SimpleAction<unknown>(),

  async DiscardConfigurationChanges({ dispatchMe }: HandlerContext): Promise<void> {
    dropDelayedSave();
    await dispatchMe();
  },

  ToggleEditOutcomeModal: SimpleAction<{ show: Outcome | null }>(),
  ToggleEditOutcomeErsLinkModal: SimpleAction<{ show: Outcome | null }>(),
  EditOutcomeReportMail: SimpleAction<Outcome>(),
  CancelEditOutcomeReportMail: SimpleAction(),
  EditOutcomeIntermediateService: SimpleAction<OutcomeRedirect>(),
  CancelEditOutcomeIntermediateService: SimpleAction(),
};
