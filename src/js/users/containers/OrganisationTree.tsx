import { Tree } from "antd";
import { memo, type ReactElement, useMemo, useState } from "react";
import type { OrganisationTreeNode } from "../../common/records/OrganisationTree";
import type { Dispatch } from "../../common/utils/buildActions";
import { chooseByEnter } from "../../common/utils/chooseByEnter";
import { UserManagementActions } from "../actions/UserManagementActions";
import type { OrganisationRoot } from "../reducers/userManagement";
import { ccgOf, ROOT_KEY } from "../utils/organisationTree";
import classes from "./UserManagementComponent.module.css";

const { FetchOrganisationsByCcgId, SelectOrganisation } = UserManagementActions.Actions;

/** Only the nodes in sight are drawn: there may be thousands. */
const HEIGHT = 600;

type OrganisationTreeProps = { root: OrganisationRoot; selectedKey?: string; dispatch: Dispatch };

/** Every organisation, in the folders of its commissioning group; what these hold comes when they are opened. */
export const OrganisationTree = memo(function OrganisationTree(props: OrganisationTreeProps): ReactElement {
  const { root, selectedKey, dispatch } = props;
  const [open, setOpen] = useState<string[]>([ROOT_KEY]);
  const loadedKeys = useMemo(() => (root.isFetchedAll ? [] : loadedBelow(root)), [root]);

  async function load(key: string): Promise<void> {
    const isLoaded = await dispatch(FetchOrganisationsByCcgId({ ccgId: ccgOf(key) }));
    // The toolkit would ask again and again for what is open and empty.
    if (!isLoaded) setOpen((keys) => keys.filter((one) => one !== key));
  }
  return (
    <div className={classes.tree} onKeyDownCapture={chooseByEnter}>
      <Tree.DirectoryTree
        blockNode
        height={HEIGHT}
        fieldNames={{ title: "title", key: "key", children: "children" }}
        treeData={[root]}
        selectedKeys={selectedKey === undefined ? [] : [selectedKey]}
        onSelect={([key]) => key !== undefined && dispatch(SelectOrganisation(String(key)))}
        expandedKeys={open}
        onExpand={(keys) => setOpen(keys.map(String))}
        loadData={root.isFetchedAll ? undefined : ({ key }) => load(String(key))}
        loadedKeys={loadedKeys}
      />
    </div>
  );
});

/** Everything in the folders that have come. */
function loadedBelow(root: OrganisationTreeNode): string[] {
  const keysOf = (node: OrganisationTreeNode): string[] => [node.key, ...(node.children ?? []).flatMap(keysOf)];
  return (root.children ?? []).filter(({ children }) => children).flatMap(keysOf);
}
