/*
 * Shows the service's structure as a tree beside the change log of the chosen node. Choosing a
 * node dispatches its path; the new selectedKey then comes back from the store and changes the key
 * of ChangeLog, so that React mounts a fresh one. Nothing is drawn until the tree is in the store.
 */
import { type ReactElement, useCallback } from "react";
import { DashboardPanel } from "../../common/components/DashboardPanel";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { ServiceActions } from "../actions/ServiceActions";
import { ChangeLog } from "../components/ChangeLog";
import type { ServicePageState } from "../store";
import { idsAt, type NodePath } from "../utils/configurationNode";
import classes from "./config/ServiceConfiguration.module.css";
import { StructureTree } from "./config/tree/StructureTree";

const { FetchServiceChangeLog, SelectConfigurationLogsEntity } = ServiceActions.Actions;

/** What was changed in the settings of the service, or of the pathway or triage hub that is chosen. */
export function ServiceConfigurationAudit({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const service = store.get("service");
  const [tree, selectedKey] = [
    service.get("configurationLogs").get("tree"),
    service.get("configurationLogs").get("selectedKey"),
  ];
  // Keeps the same function between renderings while dispatch is the same. As a hook it has to
  // stay above the early return, or the number of hooks would change once the tree arrives.
  const select = useCallback((path: NodePath) => dispatch(SelectConfigurationLogsEntity(path)), [dispatch]);
  if (!tree) return null;
  return (
    <div className={classes.columns}>
      <DashboardPanel title="Service structure">
        <StructureTree service={tree} selectedKey={selectedKey} onSelect={select} />
      </DashboardPanel>
      <div>
        <ChangeLog
          // Each begins with a search of its own.
          key={Object.values(idsAt(tree, selectedKey)).join("/")}
          log={service.get("changeLog")}
          load={loadOf(store, "changeLog")}
          dispatch={dispatch}
          fetchPage={FetchServiceChangeLog}
          ticksAll={false}
        />
      </div>
    </div>
  );
}
