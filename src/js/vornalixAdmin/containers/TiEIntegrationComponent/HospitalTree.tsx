import { memo, type ReactElement, useMemo } from "react";
import { DirectoryTree } from "../../../common/components/lists/DirectoryTree";
import type { TiEIntegrationState } from "../../../common/reducers/TiEIntegrationConfig";

const ROOT_KEY = "root";

type HospitalTreeProps = {
  hospitals: TiEIntegrationState["hospitals"];
  selectedId: string | undefined;
  /** Without an id none is selected. */
  onSelect: (id?: string) => void;
};

/** Every hospital of the system; one of them is selected for its settings. */
export const HospitalTree = memo(function HospitalTree(props: HospitalTreeProps): ReactElement {
  const { hospitals, selectedId = ROOT_KEY, onSelect } = props;
  const tree = useMemo(() => {
    const nodes = hospitals.get("items").map((hospital) => ({
      key: String(hospital.get("id")),
      title: hospital.get("name"),
      isLeaf: true,
    }));
    return [{ key: ROOT_KEY, title: "Vornalix", children: nodes.toArray() }];
  }, [hospitals]);

  return (
    <DirectoryTree
      treeData={tree}
      selectedKeys={[selectedId]}
      onSelect={([key]) => key !== undefined && onSelect(key === ROOT_KEY ? undefined : String(key))}
      defaultExpandedKeys={[ROOT_KEY]}
      // The first node is pressed to close the settings, and keeps its hospitals.
      expandAction={false}
    />
  );
});
