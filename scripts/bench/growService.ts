import type { Page } from "@playwright/test";
import type { PathwayRecord, ServiceRecord } from "../../src/js/common/records/services/ServiceRecord";
import { changeAnswers } from "./changeAnswers";

/** Where the pages of managers ask for their service. */
export const SERVICE_ADDRESSES = "**/api/admin/hospitals/*/departments/*?*";

const PATHWAYS = 40;
const TRIAGE_HUBS = 8;

/** Gives the service that the page configures forty pathways of eight triage hubs each. */
export async function growService(page: Page): Promise<void> {
  await changeAnswers<{ department: ServiceRecord }>(page, SERVICE_ADDRESSES, ({ department }) => {
    const [first] = department.pathways ?? [];
    department.pathways = Array.from({ length: PATHWAYS }, (_, index) => pathwayLike(first, index));
  });
}

function pathwayLike(pathway: PathwayRecord | undefined, index: number): PathwayRecord {
  const id = (index + 1) * 100;
  const triageHubs = Array.from({ length: TRIAGE_HUBS }, (_, position) => ({
    id: id + position + 1,
    name: `Triage hub ${position + 1}`,
  }));
  return { ...pathway, id, name: `Pathway ${index + 1}`, triageHubs };
}
