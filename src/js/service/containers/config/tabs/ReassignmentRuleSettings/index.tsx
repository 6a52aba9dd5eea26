/*
 * Fetches the reassignment rules when the tab is mounted and hands them to the editor once the
 * store has them. The load's state in the store governs what surrounds the editor, and a retry
 * runs the same fetch as the mount.
 */
import { type ReactElement, useCallback, useEffect } from "react";
import { Loaded } from "../../../../../common/components/lists/Loaded";
import { loadOf } from "../../../../../common/reducers/loads";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { SettingsGrid } from "../../SettingsGrid";
import type { TabProps } from "../tabs";
import { RuleSets } from "./RuleSets";

const { FetchReassignmentRules } = ServiceActions.Actions;

/** Which services the service's cases may be passed on to. Unlike other settings the rules are saved by themselves. */
export function ReassignmentRuleSettings({ service, store, dispatch }: TabProps): ReactElement {
  const rules = store.get("service").get("reassignmentRules");
  // The effect below depends on this function, so its identity has to last: a new one on each
  // render would send the request again each time.
  const fetch = useCallback(() => void dispatch(FetchReassignmentRules()), [dispatch]);
  useEffect(fetch, [fetch]);
  return (
    <SettingsGrid>
      <Loaded load={loadOf(store, "reassignmentRules")} what="reassignment rules" onRetry={fetch}>
        {rules && <RuleSets service={service} reassignmentRules={rules} dispatch={dispatch} />}
      </Loaded>
    </SettingsGrid>
  );
}
