/*
 * Checks which drops become a move and which give null, first among siblings and then between
 * nodes that aren't. Each row of the first table runs twice, for pathways and for triage hubs of
 * one pathway, since only the last step of a path may differ.
 */
import { expect, test } from "vitest";
import { pathwayPath, SERVICE_PATH, triageHubPath } from "../../../utils/configurationNode";
import { dropMove } from "./dropMove";

// The new position is counted with the dragged node taken out: 1 dropped before 3 lands at 2.
test.each([
  [1, 3, -1, { from: 1, to: 2 }],
  [1, 3, 0, { from: 1, to: 3 }],
  [1, 3, 1, { from: 1, to: 3 }],
  [1, 2, -1, null],
  [3, 1, -1, { from: 3, to: 1 }],
  [3, 1, 0, { from: 3, to: 1 }],
  [3, 1, 1, { from: 3, to: 2 }],
  [2, 1, 1, null],
  [2, 2, 0, null],
] as const)("pathway %i dropped on %i, at the side %i, moves by %o; so do triage hubs", (from, at, side, move) => {
  expect(dropMove(pathwayPath(from), pathwayPath(at), side)).toEqual(move);
  expect(dropMove(triageHubPath(5, from), triageHubPath(5, at), side)).toEqual(move);
});

test.each([
  ["a hub, into another pathway", triageHubPath(0, 1), triageHubPath(1, 0)],
  ["a hub, onto a pathway", triageHubPath(0, 1), pathwayPath(0)],
  ["a pathway, onto a hub", pathwayPath(1), triageHubPath(0, 0)],
  ["a pathway, onto the service", pathwayPath(1), SERVICE_PATH],
  ["the service", SERVICE_PATH, pathwayPath(1)],
])("%s can't be dropped", (_what, dragged, target) => {
  expect(dropMove(dragged, target, 0)).toBeNull();
});
