import { memo, type ReactElement, useMemo, useState } from "react";
import { TiEIntegrationActions } from "../../../common/actions/TiEIntegrationActions";
import { DirectoryTree } from "../../../common/components/DirectoryTree";
import type { Id } from "../../../common/records/UserRecord";
import type { TiEIntegrationState } from "../../../common/reducers/TiEIntegrationConfig";
import type { Dispatch } from "../../../common/utils/buildActions";
import { mayLeave } from "../../../common/utils/unsavedWork";
import { settingsOf } from "./tieSettings";

const { ChangeCurrentHospitalId } = TiEIntegrationActions.Actions;

const ROOT_KEY = "root";

type HospitalTreeProps = {
  hospitals: TiEIntegrationState["hospitals"];
  selectedId: Id | null;
  dispatch: Dispatch;
  /** Its settings are there. */
  onSelected: () => void;
};

/** Every hospital of the system; one of them is selected for its settings. */
export const HospitalTree = memo(function HospitalTree(props: HospitalTreeProps): ReactElement {
  const { hospitals, selectedId, dispatch, onSelected } = props;
  const [pressed, setPressed] = useState(ROOT_KEY);
  const tree = useMemo(() => {
    const nodes = hospitals.get("items").map((hospital) => ({
      key: String(hospital.get("id")),
      title: hospital.get("name"),
      isLeaf: true,
    }));
    return [{ key: ROOT_KEY, title: "Vornalix", children: nodes.toArray() }];
  }, [hospitals]);

  async function select(key: string): Promise<void> {
    if (selectedId && !(await mayLeave(settingsOf(selectedId)))) return;
    setPressed(key);
    await dispatch(ChangeCurrentHospitalId(key === ROOT_KEY ? undefined : key));
    onSelected();
  }
  return (
    <DirectoryTree
      treeData={tree}
      selectedKeys={[String(selectedId ?? pressed)]}
      onSelect={([key]) => key !== undefined && select(String(key))}
      defaultExpandedKeys={[ROOT_KEY]}
      // The first node is pressed to close the settings, and keeps its hospitals.
      expandAction={false}
    />
  );
});
