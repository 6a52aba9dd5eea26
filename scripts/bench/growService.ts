import type { Page } from "@playwright/test";
import type { PathwayRecord, ServiceRecord } from "../../src/js/common/records/ServiceRecord";

const PATHWAYS = 40;
const TRIAGE_HUBS = 8;

/** Gives the service that the page configures forty pathways of eight triage hubs each. */
export async function growService(page: Page): Promise<void> {
  await page.route("**/api/admin/hospitals/*/departments/*?*", async (route) => {
    const response = await route.fetch();
    const answer: { department: ServiceRecord } = await response.json();
    const [first] = answer.department.pathways ?? [];
    answer.department.pathways = Array.from({ length: PATHWAYS }, (_, index) => pathwayLike(first, index));
    await route.fulfill({ response, json: answer });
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
