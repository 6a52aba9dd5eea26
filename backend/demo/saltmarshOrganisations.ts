/*
 * Holds the organisations of one town as constants: a ccg, and three practices that refer to it
 * through the 3 in their ccgIds. The satisfies clause checks the entries against Organisation but
 * keeps their exact keys and kinds, so that saltmarshServices can read the id of saltmarsh
 * directly.
 */
import type { Organisation } from "../state/people/organisations";

/**
 * Quayside and Seafarers' hold this very object, not copies: changing it in place would move both.
 */
const waterside = { lat: 54.6604, lng: -1.2051, address: "1 Quayside, Saltmarsh SM1 1QS" };

/** A town that has been with the system for longer than the others: its figures tell of many months. */
export const SALTMARSH_ORGANISATIONS = {
  saltmarsh: { kind: "ccg", id: 3, name: "Saltmarsh ICB" },
  quayside: {
    kind: "practice",
    id: 8,
    name: "Quayside Surgery",
    address: "Quayside Surgery, 1 Quayside, Saltmarsh SM1 1QS",
    location: waterside,
    odsCode: "N81908",
    directDialNumber: "01632960888",
    ccgIds: [3],
    reportDeliverySetting: "ThisPractice",
    reportEmailAddress: "quayside.reports@nhs.net",
    emisReportMode: "RequiresApproval",
    systemOneReportMode: "RequiresApproval",
  },
  /** In the same house. */
  seafarers: {
    kind: "practice",
    id: 9,
    name: "Seafarers' Practice",
    address: "Seafarers' Practice, 1 Quayside, Saltmarsh SM1 1QS",
    location: waterside,
    odsCode: "N81909",
    ccgIds: [3],
    reportDeliverySetting: "ThisPractice",
  },
  lighthouse: {
    kind: "practice",
    id: 10,
    name: "Lighthouse Lane Surgery",
    address: "Lighthouse Lane Surgery, 20 Lighthouse Lane, Saltmarsh SM2 8LL",
    location: { lat: 54.6688, lng: -1.1907, address: "20 Lighthouse Lane, Saltmarsh SM2 8LL" },
    odsCode: "N81910",
    ccgIds: [3],
    reportDeliverySetting: "ThisPractice",
  },
} satisfies Record<string, Organisation>;
