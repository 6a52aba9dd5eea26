import { memo, type ReactElement, useMemo, useState } from "react";
import { DirectoryTree } from "../../common/components/lists/DirectoryTree";
import type { OrganisationTreeNode } from "../../common/records/administration/OrganisationTree";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { UserManagementActions } from "../actions/UserManagementActions";
import type { OrganisationRoot } from "../reducers/userManagement";
import { ccgOf, ROOT_KEY } from "../utils/organisationTree";

const { FetchOrganisationsByCcgId, SelectOrganisation } = UserManagementActions.Actions;

type OrganisationTreeProps = {
  root: OrganisationRoot;
  selectedKey?: string;
  dispatch: Dispatch;
  /** Whose users are searched, unless something else is meant by it. */
  onSelect?: (key: string) => void;
};

/** Every organisation, in the folders of its commissioning group; what these hold comes when they are opened. */
export const OrganisationTree = memo(function OrganisationTree(props: OrganisationTreeProps): ReactElement {
  const { root, selectedKey, dispatch, onSelect = (key) => dispatch(SelectOrganisation(key)) } = props;
  const [open, setOpen] = useState<string[]>([ROOT_KEY]);
  const loadedKeys = useMemo(() => (root.isFetchedAll ? [] : loadedBelow(root)), [root]);

  async function load(key: string): Promise<void> {
    const isLoaded = await dispatch(FetchOrganisationsByCcgId({ ccgId: ccgOf(key) }));
    // The toolkit would ask again and again for what is open and empty.
    if (!isLoaded) setOpen((keys) => keys.filter((one) => one !== key));
  }
  return (
    <DirectoryTree
      treeData={[root]}
      selectedKeys={selectedKey === undefined ? [] : [selectedKey]}
      onSelect={([key]) => key !== undefined && onSelect(String(key))}
      expandedKeys={open}
      onExpand={(keys) => setOpen(keys.map(String))}
      loadData={root.isFetchedAll ? undefined : ({ key }) => load(String(key))}
      loadedKeys={loadedKeys}
    />
  );
});

/** Everything in the folders that have come. */
function loadedBelow(root: OrganisationTreeNode): string[] {
  const keysOf = (node: OrganisationTreeNode): string[] => [node.key, ...(node.children ?? []).flatMap(keysOf)];
  return (root.children ?? []).filter(({ children }) => children).flatMap(keysOf);
}
