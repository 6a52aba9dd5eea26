/*
 * Shows the organisation tree to a parent that keeps a selection of its own. It fetches the
 * structure when the store has none, lets `Loaded` stand in until a root is there, and passes a
 * chosen key to `onSelect` instead of selecting it in the store.
 */
import { type ReactElement, useEffect } from "react";
import { Loaded } from "../../common/components/lists/Loaded";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { UserManagementActions } from "../actions/UserManagementActions";
import { OrganisationTree } from "./OrganisationTree";

const { FetchOrganisations } = UserManagementActions.Actions;

type LoadedOrganisationTreeProps = StoreProps<AdminPageState> & {
  selectedKey?: string;
  onSelect: (key: string) => void;
};

/** Every organisation, for settings of its own kind. */
export function LoadedOrganisationTree(props: LoadedOrganisationTreeProps): ReactElement {
  const { store, dispatch, selectedKey, onSelect } = props;
  // The root is the first entry of the structure; a structure that is null or empty leaves it
  // undefined, which counts as missing.
  const [root] = store.get("userManagement").get("structure") ?? [];
  const isMissing = root === undefined;
  useEffect(() => {
    // Fetched again, it would close the user who is edited in another tab.
    if (isMissing) dispatch(FetchOrganisations());
  }, [dispatch, isMissing]);
  return (
    <Loaded
      load={root ? "loaded" : loadOf(store, "organisations")}
      what="organisations"
      onRetry={() => dispatch(FetchOrganisations())}
    >
      {root && <OrganisationTree root={root} selectedKey={selectedKey} dispatch={dispatch} onSelect={onSelect} />}
    </Loaded>
  );
}
