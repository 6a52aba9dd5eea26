import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import type { ConfiguredNode, NodePath } from "../../../utils/configurationNode";

/** What every tab is given of the node that is edited. Exactly one of the three kinds is true. */
export type NodeProps = {
  isService: boolean;
  isPathway: boolean;
  isTriageHub: boolean;
  /** The whole service, with the edits. */
  service: Persistent<ServiceRecord>;
  /** Linked to the nodes above it, whose settings it takes over. */
  selected: ConfiguredNode;
  selectedKey: NodePath;
  dispatch: Dispatch;
};
