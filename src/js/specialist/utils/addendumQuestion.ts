/*
 * Builds the title and message of the addendum dialog, with a warning in front when the case has
 * an ersStatus.
 */
import type { CaseRecord } from "../../common/records/cases/CaseRecord";

/**
 * Ends in a space because the question follows directly.
 */
const ERS_WARNING =
  "Please be aware this case has been converted to eRS and the record in eRS will not be updated with this addendum. ";

/** Asked before something is added to a finished report. */
export function addendumQuestion({ id, ersStatus }: Pick<CaseRecord, "id" | "ersStatus">) {
  const question = `Do you want to create an addendum to the report of case ${id}?`;
  return { title: "Create addendum", message: ersStatus ? ERS_WARNING + question : question };
}
