/*
 * Shows a service with its pathways and their triage hubs as an Ant Design tree, and reports
 * selections and moves by path. Paths are joined into text to serve as the tree's keys and split
 * again when an event comes back. Nothing is reordered here: the rows follow the service in the
 * props, so a move becomes visible only when the caller passes a changed one.
 */
import { Tree, type TreeProps } from "antd";
import { memo, type ReactElement } from "react";
import { MaterialIcon } from "../../../common/components/MaterialIcon";
import type { ServiceRecord } from "../../../common/records/ServiceRecord";
import type { Persistent } from "../../../common/utils/persistent";
import { type NodePath, pathwayPath, SERVICE_PATH, triageHubPath } from "../../utils/configurationNode";
import { type DropSide, dropMove } from "./dropMove";
import { OverridingStateLabel } from "./OverridingStateLabel";
import classes from "./StructureTree.module.css";
import { type ConfigurationNode, overridenPathway, overridenTriageHub } from "./utils";

type StructureTreeProps = {
  service: Persistent<ServiceRecord>;
  selectedKey: NodePath;
  onSelect: (path: NodePath) => void;
  onMove: (path: NodePath, move: { from: number; to: number }) => void;
};

type TreeNode = NonNullable<TreeProps["treeData"]>[number];

const keyOf = (path: NodePath): string => path.join("/");
/**
 * Undoes `keyOf`. Steps made of digits become numbers again, as they are positions in lists:
 * "a/2/b/0" gives "a", 2, "b", 0.
 */
const pathOf = (key: unknown): NodePath =>
  String(key)
    .split("/")
    .map((step) => (/^\d+$/.test(step) ? Number(step) : step));

/** The service, its pathways and their triage hubs: one is chosen, and they are put in order. */
export const StructureTree = memo(function StructureTree(props: StructureTreeProps): ReactElement {
  const { service, selectedKey, onSelect, onMove } = props;

  const drop: TreeProps["onDrop"] = ({ node, dragNode, dropPosition }) => {
    const [dragged, target] = [pathOf(dragNode.key), pathOf(node.key)];
    // The toolkit counts from the target's own position.
    const move = dropMove(dragged, target, (dropPosition - Number(target.at(-1))) as DropSide);
    // Without a move for this drop, nothing is reported and the order stays as it is.
    if (move) onMove(dragged, move);
  };

  // Clicking the selected node again makes the tree report no key. That is ignored, so one node
  // stays selected.
  return (
    <Tree
      className={classes.tree}
      blockNode
      showIcon
      draggable={{ icon: false }}
      defaultExpandedKeys={[keyOf(SERVICE_PATH)]}
      selectedKeys={[keyOf(selectedKey)]}
      treeData={[rootOf(service)]}
      onSelect={([key]) => key !== undefined && onSelect(pathOf(key))}
      onDrop={drop}
    />
  );
});

function rootOf(service: Persistent<ServiceRecord>): TreeNode {
  // The index goes into the key and is read back as a position in the service's list, so the
  // pathways must not be filtered or sorted here.
  const pathways = service.get("pathways")?.map((each, index): TreeNode => {
    const pathway = each.set("parent" as never, service as never) as ConfigurationNode;
    const triageHubs = each.get("triageHubs")?.map((hub, position): TreeNode => {
      // The parent is the pathway that already has the service as its own parent, so that working
      // out a hub's mark can climb all the way up.
      const triageHub = hub.set("parent" as never, pathway as never) as ConfigurationNode;
      return {
        key: keyOf(triageHubPath(index, position)),
        icon: <MaterialIcon name="call_split" />,
        title: <OverridingStateLabel overriden={overridenTriageHub(triageHub)}>{hub.get("name")}</OverridingStateLabel>,
      };
    });
    return {
      key: keyOf(pathwayPath(index)),
      icon: <i className="fa fa-code-fork" aria-hidden="true" />,
      title: (
        <OverridingStateLabel overriden={overridenPathway(pathway, true)}>{each.get("name")}</OverridingStateLabel>
      ),
      children: triageHubs?.toArray(),
    };
  });
  return {
    key: keyOf(SERVICE_PATH),
    icon: <i className="fa fa-medkit" aria-hidden="true" />,
    title: service.get("name"),
    children: pathways?.toArray(),
  };
}
