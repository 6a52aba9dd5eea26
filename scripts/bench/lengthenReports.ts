/*
 * Rewrites the answers that carry cases, giving each summary a template of forty long text fields
 * and a value for each of them; cases without a summary are left alone.
 */
import type { Page } from "@playwright/test";
import type { CaseRecord } from "../../src/js/common/records/cases/CaseRecord";
import type { ReferralForm } from "../../src/js/common/records/forms/ReferralForm";
import { changeAnswers } from "./changeAnswers";

/**
 * Used for both the template and the values, so each value refers to a field that the template
 * has.
 */
const FIELDS = Array.from({ length: 40 }, (_, index): ReferralForm["fields"][number] => ({
  id: index + 1,
  name: `<p>Question ${index + 1}</p>`,
  componentType: "LongText",
  row: index,
}));

const ANSWER = "Cream twice daily for two weeks, then every other day. Ask again when it spreads. ".repeat(3);

/** Gives every report of the lists that the page fetches forty answers. */
export async function lengthenReports(page: Page): Promise<void> {
  await changeAnswers<{ cases: CaseRecord[] }>(page, "**/consultation?*", ({ cases }) => {
    for (const { summary } of cases) {
      if (!summary) continue;
      summary.template = { id: 1, name: "A long report", fields: FIELDS };
      summary.fieldValues = FIELDS.map((field) => ({ field, value: ANSWER }));
    }
  });
}
