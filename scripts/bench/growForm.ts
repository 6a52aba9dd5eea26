/*
 * Rebuilds the first form in the service's answer with a hundred fields in two columns by
 * repeating the fields it already has; other forms pass through, and a service without forms stays
 * as it is.
 */
import type { Page } from "@playwright/test";
import type { ReferralForm } from "../../src/js/common/records/forms/ReferralForm";
import type { ServiceRecord } from "../../src/js/common/records/services/ServiceRecord";
import { changeAnswers } from "./changeAnswers";
import { SERVICE_ADDRESSES } from "./growService";

const FIELDS = 100;
const COLUMNS = 2;

/** Gives the form that the page designs a hundred fields, of the kinds that it has. */
export async function growForm(page: Page): Promise<void> {
  await changeAnswers<{ department: ServiceRecord }>(page, SERVICE_ADDRESSES, ({ department }) => {
    const [first, ...others] = department.forms ?? [];
    if (first) department.forms = [grown(first), ...others];
  });
}

/**
 * Cycles through the given fields, with new ids and one cell each: index 5 becomes id 6 in row 3,
 * column 2.
 */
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
