/*
 * Lays out the user administration in two parts: the organisation tree, and the search panel for
 * the organisation selected in it. The tree gets no `onSelect` here, so a choice goes into the
 * store as `selectedOrg` and comes back as the marked key and as the panel's organisation. Until
 * both a root and a selection exist, the panel is left out.
 */
import { type ReactElement, useEffect } from "react";
import { Loaded } from "../../common/components/lists/Loaded";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { UserManagementActions } from "../actions/UserManagementActions";
import { OrganisationTree } from "./OrganisationTree";
import { SearchPanel } from "./SearchPanel";
import classes from "./UserManagementComponent.module.css";

const { FetchOrganisations } = UserManagementActions.Actions;

/** Where users are found and their accounts looked after. */
export function UserManagementComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const state = store.get("userManagement");
  const [root] = state.get("structure") ?? [];
  const selectedOrg = state.get("selectedOrg");
  // Runs at every mount, even with a structure in the store; the old tree stays visible meanwhile,
  // as a root counts as loaded.
  useEffect(() => {
    dispatch(FetchOrganisations());
  }, [dispatch]);

  return (
    <div className={classes.columns}>
      <Loaded
        load={root ? "loaded" : loadOf(store, "organisations")}
        what="organisations"
        onRetry={() => dispatch(FetchOrganisations())}
      >
        {root && <OrganisationTree root={root} selectedKey={selectedOrg?.key} dispatch={dispatch} />}
      </Loaded>
      {root && selectedOrg && (
        <SearchPanel
          state={state}
          root={root}
          selectedOrg={selectedOrg}
          load={loadOf(store, "organisationUsers")}
          dispatch={dispatch}
        />
      )}
    </div>
  );
}
