/*
 * Shows the tree of a service beside the form for the selected node, and turns what the user does
 * in either into actions. The store holds the edited tree, the path of the selected node and the
 * flags for unsaved, saving and outdated. Selecting another node first asks about a half-typed
 * row, then saves if there are changes. While a save runs, or the saved state could not be loaded
 * again, both columns are inert.
 */
import { Button } from "antd";
import { type ReactElement, useCallback, useDeferredValue, useEffect } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import { LoadFailure } from "../../../common/components/lists/LoadFailure";
import type { StoreProps } from "../../../common/immutable-store";
import { useFocusBack } from "../../../common/utils/screen/useFocusBack";
import { mapOf } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";
import type { ServicePageState } from "../../store";
import { type ConfiguredNode, type NodePath, nodeAt } from "../../utils/configurationNode";
import classes from "./ServiceConfiguration.module.css";
import { mayLeaveRow } from "./settings/unaddedItem";
import { EntityConfiguration } from "./tree/EntityConfiguration";
import { StructureTree } from "./tree/StructureTree";
import { parentOf } from "./utils";

const {
  DiscardConfigurationChanges,
  FetchService,
  SaveConfiguration,
  SaveConfigurationNow,
  SelectConfigurationEntity,
  UpdatePathwaySortOrder,
  UpdateTriageHubSortOrder,
} = ServiceActions.Actions;

/**
 * By the length of a node's path: each level below the service adds two steps. The same lengths
 * tell the form what it is editing.
 */
const KINDS: Record<number, string> = { 1: "Service", 3: "Pathway", 5: "Triage Hub" };

/** The service's settings: its tree on one side, the node that is edited on the other. */
export function ServiceConfiguration({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const configuration = store.get("service").get("configuration");
  const service = store.get("service").get("selected");
  const tree = configuration.get("tree");
  const selectedKey = configuration.get("selectedKey");
  const hasChanges = configuration.get("hasChanges");
  const isOutdated = configuration.get("isOutdated");
  const isInert = configuration.get("saving") || isOutdated;
  // Every node has a mark to work out, which must not hold up who is typing.
  const shownTree = useDeferredValue(tree);
  // An inert column loses the focus, so this gives it back to where the user was once the column
  // can be used again.
  useFocusBack(isInert);
  // The effect does nothing on mounting; the function it returns runs when the page is left and
  // drops unsaved edits from the store.
  useEffect(() => () => void dispatch(DiscardConfigurationChanges()), [dispatch]);

  const select = useCallback(
    async (path: NodePath): Promise<void> => {
      // This comes before the save, so that whoever decides to stay has neither saved nor selected
      // anything.
      if (!(await mayLeaveRow())) return;
      const choose = (): unknown => dispatch(SelectConfigurationEntity(path));
      // With unsaved changes the selection is handed to the save action instead of being
      // dispatched here, so the two do not run side by side.
      if (hasChanges) dispatch(SaveConfiguration(choose));
      else choose();
    },
    [dispatch, hasChanges],
  );
  const move = useCallback(
    (path: NodePath, steps: { from: number; to: number }): void => {
      // Looked up in the tree that is on display, because the path came from dragging there and
      // the newer tree may differ. The first three steps of a hub's path lead to its pathway,
      // whose id the action needs.
      const pathwayId = nodeAt(shownTree, path.slice(0, 3))?.get("id");
      if (path.length === 3) dispatch(UpdatePathwaySortOrder(steps));
      else if (pathwayId !== undefined) dispatch(UpdateTriageHubSortOrder({ ...steps, pathwayId }));
    },
    [dispatch, shownTree],
  );

  if (!tree || !shownTree || !service) return null;
  // The form reads the current tree, not the deferred one, or typed text would lag behind.
  const node = nodeAt(tree, selectedKey);
  // The node is given its parent, so that the form can look up what is set above it. `set` returns
  // a copy, and the stored tree stays without such links. A path that leads nowhere gives
  // undefined, and the panel is left out.
  const selected = node?.set("parent" as never, parentOf(mapOf({ tree }), selectedKey) as never) as
    | ConfiguredNode
    | undefined;
  // The message about a failed load stands outside the inert columns, since its button could not
  // be pressed inside them. It waits until the page is no longer busy, when no load can still
  // succeed by itself.
  return (
    <>
      <ServiceHeadingRow service={service} user={store.get("user")} dispatch={dispatch} />
      {isOutdated && !store.get("ui").get("busy") && (
        <LoadFailure what="saved configuration" staysInSight onRetry={() => dispatch(FetchService())} />
      )}
      <div className={classes.columns} inert={isInert}>
        <DashboardPanel title="Service structure">
          <StructureTree service={shownTree} selectedKey={selectedKey} onSelect={select} onMove={move} />
        </DashboardPanel>
        {selected && (
          <DashboardPanel
            title={`${KINDS[selectedKey.length]} Configuration`}
            isIntermediateService={Boolean(service.get("intermediateServices")?.size)}
            titleButtons={
              <>
                <Button
                  icon={<i className="fa fa-trash-o" aria-hidden="true" />}
                  onClick={() => dispatch(DiscardConfigurationChanges())}
                >
                  Discard
                </Button>
                <Button
                  type="primary"
                  icon={<i className="fa fa-floppy-o" aria-hidden="true" />}
                  onClick={() => dispatch(SaveConfigurationNow())}
                >
                  Save
                </Button>
              </>
            }
          >
            <EntityConfiguration
              store={store}
              dispatch={dispatch}
              service={tree}
              selected={selected}
              selectedKey={selectedKey}
              isService={selectedKey.length === 1}
              isPathway={selectedKey.length === 3}
              isTriageHub={selectedKey.length === 5}
            />
          </DashboardPanel>
        )}
      </div>
    </>
  );
}
