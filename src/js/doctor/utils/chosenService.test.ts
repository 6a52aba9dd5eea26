/*
 * Checks how a new case takes its attachment rules and outcomes from the service, pathway and
 * triage hub chosen for it. Each case fills in some of the three levels, and the expected value
 * shows which of them had the say.
 */
import { expect, test } from "vitest";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { PathwayOffer, ServiceOffer, TriageHubOffer } from "../../common/records/services/ServiceOffer";
import { persist } from "../../common/utils/store/persistent";
import { attachmentPrompt, getAttachmentParams, getOutcomes } from "./chosenService";

const image = (name: string, minimumUploads: number) => ({ id: name, name, minimumUploads, requiresTagging: false });

function choose(service: Partial<ServiceOffer>, pathway: Partial<PathwayOffer>, triageHub: Partial<TriageHubOffer>) {
  // The defaults come before the spread, so a row can replace null even with undefined, which the
  // rules treat differently.
  const triageHubs = [{ id: 3, name: "Adults", minimumAttachments: null, ...triageHub }];
  const pathways = [{ id: 2, name: "Rash", minimumAttachments: null, ...pathway, triageHubs }];
  const specialities = [
    { id: 1, name: "Skin", hospitalName: "", minimumAttachments: null, ...service, pathways },
  ] as ServiceOffer[];
  // The hub is chosen by the text "3" while its id is the number 3, so the choice is found only if
  // ids are compared across types.
  return persist<NewCall>({ step: 5, specialities, specialityId: 1, pathwayId: 2, triageHubId: "3" });
}

// The levels are listed from the service down to the hub, the reverse of the order in which they
// are asked. With minimums of 4, 2 and 0 the hub's 0 wins, as only null passes the question on.
test.each([
  ["blank gives way", [{ attachmentPrompt: "S" }, { attachmentPrompt: "P" }, { attachmentPrompt: " " }], "P", null],
  ["0 is an answer", [{ minimumAttachments: 4 }, { minimumAttachments: 2 }, { minimumAttachments: 0 }], "", 0],
  ["null asks further up", [{ minimumAttachments: 4 }, {}, {}], "", 4],
  ["an absent minimum is none", [{ minimumAttachments: 4 }, { minimumAttachments: undefined }, {}], "", null],
  [
    "labels stand behind the words",
    [
      { attachmentPrompt: "Pictures" },
      { imageClassifications: [image("Near", 2), image("Any", 0), image("Wide", 1)] },
      {},
    ],
    "Pictures (2 x Near, 1 x Wide)",
    null,
  ],
  [
    "labels alone",
    [{ imageClassifications: [image("Wide", 1)] }, {}, { imageClassifications: [] }],
    "(1 x Wide)",
    null,
  ],
] as const)("what is to be attached: %s", (_rule, [service, pathway, triageHub], prompt, minimum) => {
  const newCall = choose(
    service as Partial<ServiceOffer>,
    pathway as Partial<PathwayOffer>,
    triageHub as Partial<TriageHubOffer>,
  );
  expect(attachmentPrompt(newCall)).toBe(prompt);
  expect(getAttachmentParams(newCall).minimumAttachments).toBe(minimum);
});

test("an empty list of outcomes leaves the choice to the level above", () => {
  const outcomes = [{ id: 1, name: "Advice" }] as unknown as ServiceOffer["outcomes"];
  // Both lists below the service have a size of 0 and are passed over, which leaves the service's
  // single outcome.
  expect(getOutcomes(choose({ outcomes }, { outcomes: [] }, { outcomes: [] }))?.toJS()).toEqual(outcomes);
});
