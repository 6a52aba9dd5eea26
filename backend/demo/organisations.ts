import type { Organisation } from "../state/organisations";
import type { State } from "../state/State";

const northmoor: Organisation = { kind: "ccg", id: 1, name: "Northmoor ICB" };
const eastvale: Organisation = { kind: "ccg", id: 2, name: "Eastvale ICB" };
const general = { hospitalId: 1, hospitalName: "Northmoor General Hospital" };
const infirmary = { hospitalId: 2, hospitalName: "Eastvale Royal Infirmary" };

export const ORGANISATIONS = {
  northmoor,
  eastvale,
  abbeyLane: { kind: "practice", id: 1, name: "Abbey Lane Surgery", ccgs: [northmoor] },
  brookStreet: { kind: "practice", id: 2, name: "Brook Street Practice", ccgs: [northmoor] },
  castleHill: { kind: "practice", id: 3, name: "Castle Hill Medical Centre", ccgs: [eastvale] },
  dermatology: { kind: "service", id: 1, name: "Dermatology", ...general, ccgs: [northmoor, eastvale] },
  cardiology: { kind: "service", id: 2, name: "Cardiology", ...general, ccgs: [northmoor] },
  paediatrics: { kind: "service", id: 3, name: "Paediatrics", ...infirmary, ccgs: [eastvale] },
} satisfies Record<string, Organisation>;

export function addOrganisations({ organisations }: State): void {
  for (const organisation of Object.values(ORGANISATIONS)) organisations.add(organisation);
}
