import type { Page } from "@playwright/test";
import type { ReferralForm } from "../../src/js/common/records/ReferralForm";
import type { ServiceRecord } from "../../src/js/common/records/ServiceRecord";

const FIELDS = 100;
const COLUMNS = 2;

/** Gives the form that the page designs a hundred fields, of the kinds that it has. */
export async function growForm(page: Page): Promise<void> {
  await page.route("**/api/admin/hospitals/*/departments/*?*", async (route) => {
    const response = await route.fetch();
    const answer: { department: ServiceRecord } = await response.json();
    const [first, ...others] = answer.department.forms ?? [];
    if (first) answer.department.forms = [grown(first), ...others];
    await route.fulfill({ response, json: answer });
  });
}

function grown({ fields, ...form }: ReferralForm): ReferralForm {
  return {
    ...form,
    gridTemplateCols: "1fr ".repeat(COLUMNS),
    gridTemplateRows: "0fr ".repeat(FIELDS / COLUMNS),
    fields: Array.from({ length: FIELDS }, (_, index) => ({
      ...fields[index % fields.length],
      id: index + 1,
      row: Math.floor(index / COLUMNS) + 1,
      col: (index % COLUMNS) + 1,
      rowSpan: 1,
      colSpan: 1,
    })),
  };
}
