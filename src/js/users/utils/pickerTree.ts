import type { OrganisationTreeNode } from "../../common/records/administration/OrganisationTree";
import { fitsSearch } from "../../common/utils/texts/searchText";
import { isPractice, isService } from "./organisationTree";

type PickerNode = { value: string; title: string; selectable: boolean; children?: PickerNode[] };

/** What can be chosen in a picker. */
export type PickedKind = "practices" | "services" | "organisations";

/** Groups, hospitals and empty branches only lead to what can be chosen. */
export function pickerTree(ccgs: OrganisationTreeNode[], kind: PickedKind): PickerNode[] {
  if (kind === "organisations") {
    return ccgs.map((ccg) => ({ ...pickerNode(ccg), selectable: true }));
  }
  const group = kind === "practices" ? "practices" : "hospitals";
  return ccgs.map((ccg) => {
    const held = ccg.children?.find(({ key }) => key === `${ccg.key}/${group}`);
    return { value: ccg.key, title: ccg.title, selectable: false, children: held?.children?.map(pickerNode) };
  });
}

function pickerNode({ key, title, children }: OrganisationTreeNode): PickerNode {
  return {
    value: key,
    title,
    selectable: isPractice(key) || isService(key),
    children: children?.map(pickerNode),
  };
}

/** Of what can be chosen, in the order of the tree. */
export function firstMatch(nodes: PickerNode[], text: string): PickerNode | undefined {
  for (const node of nodes) {
    const isMatch = node.selectable && fitsSearch(text, node.title);
    const match = isMatch ? node : firstMatch(node.children ?? [], text);
    if (match) return match;
  }
  return undefined;
}
