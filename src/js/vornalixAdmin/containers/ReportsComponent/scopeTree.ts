/*
 * Turns commissioning groups into a tree of nodes that can be ticked, and turns ticked values back
 * into the services and practices they cover. Both directions rely on the `value` strings, which
 * carry the path to a node and so tell equal ids of different kinds apart. A leaf holds the
 * organisation in the form the scope needs, so resolving ticks takes no second look at the groups.
 */
import type {
  ReportCcg,
  ReportedOrganisation,
  ReportScope,
} from "../../../common/records/administration/ScheduledReportConfig";
import type { Id } from "../../../common/records/people/UserRecord";

type Branch = { value: string; title: string; children: ScopeNode[] };
type Leaf = { value: string; title: string; kind: "service" | "practice"; organisation: ReportedOrganisation };
type ScopeNode = Branch | Leaf;

/** What a report can go over: groups with the hospitals of their services, and with their practices. */
export function scopeTree(ccgs: ReportCcg[]): ScopeNode[] {
  return ccgs.map(({ id, name, hospitalDepartments = [], practices }) => {
    const ccg = branch(`ccg_${id}`, name);
    const hospitals = new Map<Id, Branch>();
    for (const department of hospitalDepartments) {
      // The list of departments may hold nulls, which add neither a hospital nor a leaf.
      if (!department) continue;
      const { hospitalId, hospitalName } = department;
      const hospital = hospitals.get(hospitalId) ?? branch(`service_${ccg.value}_hospital_${hospitalId}`, hospitalName);
      hospitals.set(hospitalId, hospital);
      addLeaf(hospital, "service", department);
    }
    // A Map keeps the order of insertion, so hospitals stand in the order of their first service:
    // hospital ids 5, 6, 5 give 5, then 6.
    ccg.children.push(...hospitals.values());
    if (practices) {
      // An empty list of practices still gets this branch, without leaves; a missing one gets
      // none.
      const own = branch(`practice_${ccg.value}`, name);
      for (const practice of practices) addLeaf(own, "practice", practice);
      ccg.children.push(own);
    }
    return ccg;
  });
}

const branch = (value: string, title: string): Branch => ({ value, title, children: [] });

function addLeaf(parent: Branch, kind: Leaf["kind"], { id, name }: Pick<ReportedOrganisation, "id" | "name">): void {
  // The parent's title becomes `parentName`: the hospital for a service, the group for a practice.
  const organisation = { id: String(id), name, parentName: parent.title };
  parent.children.push({ value: `${parent.value}:${id}`, title: name, kind, organisation });
}

type TickedScope = Omit<ReportScope, "ccgs" | "selectedCcgIds">;

/** The services and practices of the ticked nodes: a branch stands for everything beneath it. */
export function scopeOf(ticked: string[], tree: ScopeNode[]): TickedScope {
  // Lookup is by the whole value; a ticked value that the tree lacks is dropped in the next step.
  const nodes = new Map(tree.flatMap(withAllBeneath).map((node) => [node.value, node]));
  const leaves = ticked.flatMap((value) => nodes.get(value) ?? []).flatMap(leavesOf);
  const ofKind = (kind: Leaf["kind"]): ReportedOrganisation[] =>
    leaves.filter((each) => each.kind === kind).map(({ organisation }) => organisation);
  const hospitalDepartments = ofKind("service");
  const practices = ofKind("practice");
  return {
    selectedServiceIds: hospitalDepartments.map(({ id }) => id),
    selectedPracticeIds: practices.map(({ id }) => id),
    hospitalDepartments,
    practices,
  };
}

/**
 * A node comes before its descendants; the presence of `children`, even when empty, marks a
 * branch.
 */
const withAllBeneath = (node: ScopeNode): ScopeNode[] =>
  "children" in node ? [node, ...node.children.flatMap(withAllBeneath)] : [node];

const leavesOf = (node: ScopeNode): Leaf[] => ("children" in node ? node.children.flatMap(leavesOf) : [node]);
