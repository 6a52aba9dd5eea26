/*
 * Builds one tree from a small set of groups and checks it from two sides: its outline, and the
 * services and practices that ticked nodes resolve to. The sample data holds the awkward cases,
 * such as clashing ids, a null department and missing lists. The tree is shared by the tests,
 * which just read it.
 */
import { expect, test } from "vitest";
import type { ReportCcg } from "../../../common/records/administration/ScheduledReportConfig";
import { scopeOf, scopeTree } from "./scopeTree";

/**
 * This service and the practice Elm both have id 7, so the tests would notice if the two kinds
 * were mixed up.
 */
const heart = { id: 7, name: "Cardiology", hospitalId: 5, hospitalName: "St Mary" };
const skin = { id: 8, name: "Dermatology", hospitalId: 6, hospitalName: "Hill" };
/**
 * Same hospital as `heart` but listed after `skin`, so grouping has to reach back to a hospital
 * that it has already met.
 */
const lungs = { id: 9, name: "Respiratory", hospitalId: 5, hospitalName: "St Mary" };

/**
 * The ids 1 and 12 begin alike: ticking "ccg_1" must not bring in South, as matching by prefix
 * would.
 */
const CCGS: ReportCcg[] = [
  { id: 1, name: "North", hospitalDepartments: [heart, null, skin, lungs], practices: [{ id: 7, name: "Elm" }] },
  {
    id: 12,
    name: "South",
    hospitalDepartments: [{ id: 70, name: "Cardiology", hospitalId: 50, hospitalName: "Royal" }],
    practices: [{ id: 71, name: "Oak" }],
  },
  { id: 2, name: "Without services", practices: [] },
  { id: 3, name: "Without anything" },
];

const tree = scopeTree(CCGS);

test("a group holds its hospitals in the order of their services, then its practices", () => {
  // Reduces a branch to its title with its children and a leaf to its title, so values and
  // organisations stay out of this comparison.
  const outline = (nodes = tree): unknown[] =>
    nodes.map((node) => ("children" in node ? [node.title, outline(node.children)] : node.title));
  expect(outline()).toEqual([
    [
      "North",
      [
        ["St Mary", ["Cardiology", "Respiratory"]],
        ["Hill", ["Dermatology"]],
        ["North", ["Elm"]],
      ],
    ],
    [
      "South",
      [
        ["Royal", ["Cardiology"]],
        ["South", ["Oak"]],
      ],
    ],
    ["Without services", [["Without services", []]]],
    ["Without anything", []],
  ]);
});

test.each<[ticked: string[], services: string[], practices: string[]]>([
  [[], [], []],
  [["ccg_1"], ["7", "9", "8"], ["7"]],
  [["ccg_12"], ["70"], ["71"]],
  [["service_ccg_1_hospital_5"], ["7", "9"], []],
  [["practice_ccg_1"], [], ["7"]],
  [["practice_ccg_12:71", "service_ccg_1_hospital_6:8", "service_ccg_1_hospital_5"], ["8", "7", "9"], ["71"]],
  [["practice_ccg_2", "ccg_3"], [], []],
])("%j stands for exactly the services %j and the practices %j", (ticked, services, practices) => {
  // Results follow the order of the ticks and then that of the tree: ticking hospital 6's service
  // before hospital 5 gives 8, 7, 9.
  const scope = scopeOf(ticked, tree);
  expect(scope).toMatchObject({ selectedServiceIds: services, selectedPracticeIds: practices });
  expect(scope.hospitalDepartments.map(({ id }) => id)).toEqual(services);
  expect(scope.practices.map(({ id }) => id)).toEqual(practices);
});

test("a service is known by its hospital, a practice by its group", () => {
  const { hospitalDepartments, practices } = scopeOf(["ccg_12"], tree);
  expect(hospitalDepartments).toEqual([{ id: "70", name: "Cardiology", parentName: "Royal" }]);
  expect(practices).toEqual([{ id: "71", name: "Oak", parentName: "South" }]);
});
