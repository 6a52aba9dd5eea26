/*
 * Checks the line that tells how the e-mail of a case fared, and the dialog behind it. Each case
 * is rendered inside a clickable parent, then the dialog is opened and closed again, and none of
 * these clicks may reach the parent.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseListEntry, ExternalEmailEntry } from "../../records/cases/CaseRecord";
import { styled } from "../../utils/screen/styled";
import { persist } from "../../utils/store/persistent";
import { ExternalCaseEmailComponent } from "./ExternalCaseEmailComponent";

/**
 * Stands for a table row that opens the case when it is clicked.
 */
const Row = styled("div", undefined);
const MAIN: ExternalEmailEntry = { email: "eyes@nhs.net", type: "TO" };

// The case counts as much as the e-mail: a delivered one still reads "Sending" without a summary,
// and so does a successful one once the case is clarified. With no e-mail at all the text ends
// without an address.
test.each<[ExternalEmailEntry[], Partial<CaseListEntry>, text: string]>([
  [[{ ...MAIN, status: "Delivered" }], { summary: {} }, "Sent by secure email to eyes@nhs.net"],
  [[{ ...MAIN, status: "Undelivered" }], { summary: {} }, "Unable to deliver to eyes@nhs.net"],
  [[{ ...MAIN, status: "Delivered" }], {}, "Sending by secure email to eyes@nhs.net"],
  [[{ ...MAIN, success: true }], { summary: {}, clarified: true }, "Sending by secure email to eyes@nhs.net"],
  [[], { summary: {} }, "Unable to deliver to"],
])("the e-mails %j of a case with %j are told as %j", async (externalHospitalEmails, fields, text) => {
  const openCase = vi.fn();
  const call = persist<CaseListEntry>({ id: 7, type: "TEXT", status: "COMPLETED", externalHospitalEmails, ...fields });
  await render(
    <Row onClick={openCase}>
      <ExternalCaseEmailComponent call={call} externalHospitalEmails={externalHospitalEmails} />
    </Row>,
  );
  await page.getByRole("button", { name: text }).click();
  await expect.element(page.getByRole("columnheader", { name: "Delivered?" })).toBeVisible();
  await page.getByRole("button", { name: "OK" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(openCase).not.toHaveBeenCalled();
});
