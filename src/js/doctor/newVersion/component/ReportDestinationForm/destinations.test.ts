/*
 * Checks the rules that decide which destinations are offered, in which order addresses are sent
 * and confirmed, and which address a request starts with. The functions are pure, so plain objects
 * stand for the form's state and no page or store is needed. Tables cover the delivery settings
 * and the address texts, while single tests follow orders and fallbacks.
 */
import { expect, test } from "vitest";
import type { ReportDelivery } from "../../../../common/records/cases/ReportDestination";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import {
  addressesToConfirm,
  addressesToSend,
  addressWithoutName,
  lacksPractice,
  offeredPractices,
  requestAddresses,
} from "./destinations";

const OWN = { ReferrerPractice: "own@nhs.net" };
/**
 * Leaving a key out stands for a practice without an inbox, which is what makes an offer unticked
 * and fixed.
 */
const PATIENTS = { PatientPractice: "elm@nhs.net" };
const BOTH = { ...OWN, ...PATIENTS };

/** For the referrer's own practice, the patient's and another one: "+" ticked, "-" not, "!" fixed, "" not offered. */
test.each<[ReportDelivery["reportDeliverySetting"], inboxes: typeof BOTH | object, rows: string[]]>([
  ["ThisPractice", BOTH, ["+!", "", ""]],
  ["ThisPractice", {}, ["-!", "", ""]],
  ["PatientPractice", BOTH, ["", "+!", ""]],
  ["PatientPractice", OWN, ["", "-!", "+!"]],
  ["PatientAndThisPractice", BOTH, ["+!", "+!", "-"]],
  ["PatientAndThisPractice", {}, ["-!", "-!", "-"]],
  ["PromptMailbox", BOTH, ["+", "+", "-"]],
  ["PromptMailbox", PATIENTS, ["-!", "+", "-"]],
  ["PromptMailbox", OWN, ["+", "-!", "-"]],
  [undefined, BOTH, ["", "", ""]],
])("the setting %s with the inboxes %j offers %j", (setting, inboxes, rows) => {
  const offered = offeredPractices(setting, inboxes);
  const shown = (["ReferrerPractice", "PatientPractice", "SelectedPractice"] as const).map((decision) => {
    const offer = offered[decision];
    // An offer that is unticked and fixed becomes "-!", and one that is absent becomes an empty
    // string, so a row of the table reads like the form.
    return offer ? (offer.isTicked ? "+" : "-") + (offer.isFixed ? "!" : "") : "";
  });
  expect(shown).toEqual(rows);
});

test("the patient's practice comes first, and a mailbox that two share is confirmed once", () => {
  const ticked = { PatientPractice: true, SelectedPractice: true, ReferrerMailbox: true, ReferrerPractice: true };
  // The patient's practice shares the mailbox of the referrer's own. The selected practice is
  // ticked but has no address, so it drops out of both lists.
  const addresses = { ...OWN, PatientPractice: "own@nhs.net", ReferrerMailbox: "gp@nhs.net" };
  expect(addressesToSend({ ticked, addresses }).map(({ decision }) => decision)).toEqual([
    "PatientPractice",
    "ReferrerMailbox",
    "ReferrerPractice",
  ]);
  expect(addressesToConfirm({ ticked, addresses }).map(({ decision }) => decision)).toEqual([
    "ReferrerPractice",
    "ReferrerMailbox",
  ]);
  // With the own practice unticked there is nothing to merge with, so the patient's practice is
  // named again beside the referrer's mailbox.
  const unticked = { ...ticked, ReferrerPractice: false };
  expect(addressesToConfirm({ ticked: unticked, addresses })).toHaveLength(2);
});

test("the referrer's own mailbox is enough only where no practice is asked for", () => {
  const mailbox = [{ decision: "ReferrerMailbox" as const, email: "gp@nhs.net" }];
  const practice = [...mailbox, { decision: "ReferrerPractice" as const, email: "own@nhs.net" }];
  const settings = ["PromptMailbox", "PatientPractice", "PatientAndThisPractice", "ThisPractice", undefined] as const;
  // The results follow the order of the settings above: only the first two insist on a practice.
  expect(settings.map((setting) => lacksPractice(setting, mailbox))).toEqual([true, true, false, false, false]);
  expect(settings.some((setting) => lacksPractice(setting, practice))).toBe(false);
});

test("a request goes to the service's own address and to those of the nearest choice that has some", () => {
  const service: ServiceOffer = {
    id: 5,
    name: "Eyes",
    hospitalName: "Harbour",
    externalEmailAddresses: ["Eyes@nhs.net"],
    pathways: [
      {
        id: 51,
        name: "Cataract",
        externalEmailAddresses: ["cataract@nhs.net"],
        triageHubs: [
          { id: 511, name: "North", externalEmailAddresses: ["north@nhs.net", "ward@nhs.net"] },
          { id: 512, name: "South", externalEmailAddresses: [] },
        ],
      },
    ],
  };
  const addresses = (choice: object, own?: string) => requestAddresses(service, own, choice);
  // The own address leads, in lower case, followed by those of the hub alone; the pathway's and
  // the service's are not added.
  expect(addresses({ pathwayId: 51, triageHubId: 511 }, "Main@nhs.net")).toEqual([
    "main@nhs.net",
    "north@nhs.net",
    "ward@nhs.net",
  ]);
  // This hub has an empty list, so the pathway's address is used. The unknown pathway 52 below
  // falls through to the service.
  expect(addresses({ pathwayId: 51, triageHubId: 512 })).toEqual(["cataract@nhs.net"]);
  expect(addresses({ pathwayId: 52 })).toEqual(["eyes@nhs.net"]);
  // Without any address one empty entry remains, so the form still has a first field.
  expect(requestAddresses({}, "", {})).toEqual([""]);
});

test.each([
  ["Elm Surgery, 2 High Street", " 2 High Street"],
  ["2 High Street", "2 High Street"],
  [undefined, ""],
])("the address %j is shown as %j below the practice's name", (address, shown) => {
  // One character after the name is cut as well, here the comma, which is why the first result
  // keeps its leading space.
  expect(addressWithoutName(address, "Elm Surgery")).toBe(shown);
});
