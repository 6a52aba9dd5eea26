import { Tree, type TreeProps } from "antd";
import { is } from "immutable";
import { type ComponentRef, memo, type ReactElement, useEffect, useRef, useState } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import { chooseByEnter } from "../../../../common/utils/screen/chooseByEnter";
import type { Persistent } from "../../../../common/utils/store/persistent";
import {
  type ConfiguredNode,
  idsAt,
  type NodePath,
  nodeAt,
  pathwayPath,
  SERVICE_PATH,
  triageHubPath,
} from "../../../utils/configurationNode";
import { type ConfigurationNode, overridenPathway, overridenTriageHub } from "../utils";
import { type DropSide, dropMove } from "./dropMove";
import { OverridingStateLabel } from "./OverridingStateLabel";
import classes from "./StructureTree.module.css";

type StructureTreeProps = {
  service: Persistent<ServiceRecord>;
  selectedKey: NodePath;
  onSelect: (path: NodePath) => void;
  /** Without it they keep their order. */
  onMove?: (path: NodePath, move: { from: number; to: number }) => void;
};

type TreeNode = NonNullable<TreeProps["treeData"]>[number];

/** What is chosen opens beside it, and stays in sight wherever it stands in a large service. */
const HEIGHT = 450;

const keyOf = (path: NodePath): string => path.join("/");
const pathOf = (key: unknown): NodePath =>
  String(key)
    .split("/")
    .map((step) => (/^\d+$/.test(step) ? Number(step) : step));

/** The service, its pathways and their triage hubs: one is chosen, and they may be put in order. */
export const StructureTree = memo(function StructureTree(props: StructureTreeProps): ReactElement {
  const { service, selectedKey, onSelect, onMove } = props;
  const [expandedKeys, setExpandedKeys] = useExpandedKeys(service, selectedKey);
  const tree = useRef<ComponentRef<typeof Tree>>(null);
  const chosen = keyOf(selectedKey);
  const isShown = nodeAt(service, selectedKey) && expandedKeys.includes(keyOf(selectedKey.slice(0, -2)));
  // A new one stands at the end.
  useEffect(() => {
    if (isShown) tree.current?.scrollTo({ key: chosen });
  }, [chosen, isShown]);

  const drop: TreeProps["onDrop"] = ({ node, dragNode, dropPosition }) => {
    const [dragged, target] = [pathOf(dragNode.key), pathOf(node.key)];
    // The toolkit counts from the target's own position.
    const move = dropMove(dragged, target, (dropPosition - Number(target.at(-1))) as DropSide);
    if (move) onMove?.(dragged, move);
  };

  return (
    <div onKeyDownCapture={chooseByEnter}>
      <Tree
        ref={tree}
        className={classes.tree}
        height={HEIGHT}
        virtual={false}
        // While a pathway slid open, a new triage hub in it could not be scrolled to.
        motion={false}
        blockNode
        showIcon
        draggable={onMove && { icon: false }}
        expandedKeys={expandedKeys}
        onExpand={setExpandedKeys}
        selectedKeys={[chosen]}
        treeData={[rootOf(service)]}
        onSelect={([key]) => key !== undefined && onSelect(pathOf(key))}
        onDrop={drop}
      />
    </div>
  );
});

/** What is open stays so wherever it is moved to, and a triage hub that is chosen can be seen. */
function useExpandedKeys(service: StructureTreeProps["service"], selectedKey: NodePath) {
  // The service itself is no pathway.
  const [open, setOpen] = useState<readonly (Id | undefined)[]>([undefined]);
  const { pathwayId, triageHubId } = idsAt(service, selectedKey);
  useEffect(() => {
    if (triageHubId !== undefined) setOpen((former) => [...former, pathwayId]);
  }, [pathwayId, triageHubId]);

  const idAt = (path: NodePath): Id | undefined => idsAt(service, path).pathwayId;
  const paths = [SERVICE_PATH, ...(service.get("pathways")?.toArray() ?? []).map((_, index) => pathwayPath(index))];
  const keys = paths.filter((path) => open.includes(idAt(path))).map(keyOf);
  return [keys, (changed: readonly unknown[]) => setOpen(changed.map((key) => idAt(pathOf(key))))] as const;
}

type NodeLabelProps = { node: ConfiguredNode; parent: ConfiguredNode; isMarked: (node: ConfigurationNode) => boolean };

/** Its mark is worked out anew only when something has changed that it depends on. */
const NodeLabel = memo(
  function NodeLabel({ node, parent, isMarked }: NodeLabelProps): ReactElement {
    const linked = node.set("parent" as never, parent as never) as ConfigurationNode;
    return <OverridingStateLabel overriden={isMarked(linked)}>{node.get("name")}</OverridingStateLabel>;
  },
  (former, next) => is(former.node, next.node) && is(former.parent, next.parent),
);

const isPathwayMarked = (pathway: ConfigurationNode): boolean => overridenPathway(pathway, true);
const isTriageHubMarked = (triageHub: ConfigurationNode): boolean => overridenTriageHub(triageHub);

function rootOf(service: Persistent<ServiceRecord>): TreeNode {
  // What others are compared with: without the nodes below it, it stays the same while those are edited.
  const settings = service.delete("pathways" as never) as ConfiguredNode;
  const pathways = service.get("pathways")?.map((pathway, index): TreeNode => {
    const node = pathway as unknown as ConfiguredNode;
    const own = node.delete("triageHubs" as never).set("parent" as never, settings as never) as ConfiguredNode;
    const triageHubs = pathway.get("triageHubs")?.map(
      (triageHub, position): TreeNode => ({
        key: keyOf(triageHubPath(index, position)),
        icon: <MaterialIcon name="call_split" />,
        title: <NodeLabel node={triageHub as unknown as ConfiguredNode} parent={own} isMarked={isTriageHubMarked} />,
      }),
    );
    return {
      key: keyOf(pathwayPath(index)),
      icon: <i className="fa fa-code-fork" aria-hidden="true" />,
      title: <NodeLabel node={node} parent={settings} isMarked={isPathwayMarked} />,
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
