/*
 * Tries out how a service, a pathway and a triage hub come by a setting. A tree with one node at
 * each level is built, and a node is taken out of it with a link to those above. The table reads
 * one setting both from that linked node and, by ids, from the whole tree, and the two must agree.
 * The other tests cover ids that match nothing, hubs below a pathway, and the service itself.
 */
import { expect, test } from "vitest";
import type { ServiceRecord, ServiceSettings } from "../../records/services/ServiceRecord";
import { persist } from "../store/persistent";
import {
  type ConfigurationNode,
  getDepartmentPropertyValue,
  inherited,
  inheritedValue,
  overriden,
  overridenPathway,
  overridenTriageHub,
  parentOf,
} from "./settingInheritance";

const CLOSE_UP = [{ name: "Close-up", minimumUploads: 2, requiresTagging: false }];
const WIDE = [{ name: "Wide", minimumUploads: 1, requiresTagging: false }];

/**
 * parentOf drops two steps at a time: from the hub's five to the pathway's three, then to "tree"
 * alone, which is the service.
 */
const PATHWAY = ["tree", "pathways", 0];
const TRIAGE_HUB = [...PATHWAY, "triageHubs", 0];

function serviceWith(own: ServiceSettings, pathway: ServiceSettings, triageHub: ServiceSettings): ServiceRecord {
  const triageHubs = [{ id: 100, name: "Rapid access", ...triageHub }];
  const pathways = [{ id: 10, name: "Chest pain", triageHubs, ...pathway }];
  return { id: 1, name: "Cardiology", hospitalId: 2, hospitalName: "Northfield", pathways, ...own };
}

/** A node as the configuration screen hands it to its tabs. */
function selectedNode(service: ServiceRecord, keyPath: (string | number)[]): ConfigurationNode {
  const configuration = persist({ tree: service, hasChanges: false });
  const node = configuration.getIn(keyPath) as ReturnType<typeof persist<ServiceRecord>>;
  // The tree itself holds no link upwards. Without this one, inherited and overriden would both be
  // false for every setting.
  return node.merge({ parent: parentOf(configuration, keyPath) });
}

// Levels run from the service down; value and marks are those of the hub. With the parent's own
// list, WIDE comes down past the empty pathway and equals the hub's WIDE, so it is inherited, yet
// a filled list counts as overriden as well. The text "Random", repeated in the same way, is
// inherited alone.
test.each<
  [
    what: string,
    key: keyof ServiceSettings,
    levels: [service: unknown, pathway: unknown, triageHub: unknown],
    value: unknown,
    marks: { inherited: boolean; overriden: boolean },
  ]
>([
  ["absent", "minimumAttachments", [2, undefined, undefined], 2, { inherited: true, overriden: false }],
  ["null", "attachmentPrompt", ["Far", "Near", null], "Near", { inherited: true, overriden: false }],
  ["false", "supportsCall", [true, null, false], false, { inherited: false, overriden: true }],
  ["0", "minimumAttachments", [2, null, 0], 0, { inherited: false, overriden: true }],
  ["the empty text", "attachmentPrompt", ["Far", "Near", ""], "", { inherited: false, overriden: true }],
  [
    "the parent's own value",
    "callStrategy",
    ["Random", null, "Random"],
    "Random",
    { inherited: true, overriden: false },
  ],
  ["an empty list", "imageClassifications", [WIDE, [], []], WIDE, { inherited: true, overriden: false }],
  ["the parent's own list", "imageClassifications", [WIDE, [], WIDE], WIDE, { inherited: true, overriden: true }],
  ["another list", "imageClassifications", [WIDE, [], CLOSE_UP], CLOSE_UP, { inherited: false, overriden: true }],
  ["a list that no level fills", "imageClassifications", [[], [], []], [], { inherited: true, overriden: false }],
  [
    "a value that no level sets",
    "callStrategy",
    [undefined, null, undefined],
    undefined,
    { inherited: true, overriden: false },
  ],
])("a triage hub with %s", (_what, key, [ofService, ofPathway, ofTriageHub], value, marks) => {
  const service = serviceWith({ [key]: ofService }, { [key]: ofPathway }, { [key]: ofTriageHub });
  const triageHub = selectedNode(service, TRIAGE_HUB);

  expect(inheritedValue(triageHub, key)).toEqual(persist(value));
  expect({ inherited: inherited(triageHub, key), overriden: overriden(triageHub, key) }).toEqual(marks);
  expect(getDepartmentPropertyValue(service, key, 10, 100)).toEqual(persist(value));
  // A plain service and a persistent one must give the same answer.
  expect(getDepartmentPropertyValue(persist(service), key, 10, 100)).toEqual(persist(value));
});

test("a choice that the service does not hold falls back to the level above", () => {
  const service = serviceWith({ minimumAttachments: 1 }, { minimumAttachments: 2 }, { minimumAttachments: 3 });
  const minimum = (...choice: [pathwayId?: number | string | null, triageHubId?: number | null]) =>
    getDepartmentPropertyValue(service, "minimumAttachments", ...choice);

  expect([minimum(10, 100), minimum(10, 999), minimum(10)]).toEqual([3, 2, 2]);
  // Each level has its own number, so the result tells which one answered. Pathway 999 is not
  // found, so hub 100 is not even looked for and the service's 1 holds. Ids are compared strictly:
  // the text "10" does not find pathway 10.
  expect([minimum(999, 100), minimum("10"), minimum(null, 100), minimum()]).toEqual([1, 1, 1, 1]);
});

test("a pathway counts its triage hubs' settings only when asked to", () => {
  const service = serviceWith({ promptForReasonOfCall: false }, {}, { promptForReasonOfCall: true });
  const pathway = selectedNode(service, PATHWAY);

  // The pathway sets nothing itself; only its hub's true differs from the service's false. With
  // the keys narrowed to callStrategy, which no level sets, that difference no longer counts.
  expect(overridenPathway(pathway)).toBe(false);
  expect(overridenPathway(pathway, true)).toBe(true);
  expect(overridenPathway(pathway, true, ["callStrategy"], ["callStrategy"])).toBe(false);
  expect(overridenTriageHub(selectedNode(service, TRIAGE_HUB))).toBe(true);
});

test("the service inherits and overrides nothing", () => {
  // Nothing lies above "tree", so both marks are false although the service sets supportsCall.
  const service = selectedNode(serviceWith({ supportsCall: true }, {}, {}), ["tree"]);
  expect([inherited(service, "supportsCall"), overriden(service, "supportsCall")]).toEqual([false, false]);
});
