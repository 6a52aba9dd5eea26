import type { Organisation, OrganisationKey } from "../state/organisations";
import type { State } from "../state/State";

export const ORGANISATIONS = {
  northmoor: { kind: "ccg", id: 1, name: "Northmoor ICB" },
  eastvale: { kind: "ccg", id: 2, name: "Eastvale ICB" },
  abbeyLane: { kind: "practice", id: 1, name: "Abbey Lane Surgery", ccgIds: [1] },
  brookStreet: { kind: "practice", id: 2, name: "Brook Street Practice", ccgIds: [1] },
  castleHill: { kind: "practice", id: 3, name: "Castle Hill Medical Centre", ccgIds: [2] },
} satisfies Record<string, Organisation>;

/** Services are organisations, too, by their own records. */
export const SERVICES = {
  dermatology: { kind: "service", id: 1 },
  cardiology: { kind: "service", id: 2 },
  paediatrics: { kind: "service", id: 3 },
} satisfies Record<string, OrganisationKey>;

export function addOrganisations({ organisations }: State): void {
  for (const organisation of Object.values(structuredClone(ORGANISATIONS))) organisations.add(organisation);
}
