/*
 * Builds the options of a dialog that reports a deleted case and leaves nothing to decide: Cancel
 * is hidden and the remaining button says Close.
 */
import type { ConfirmationOptions } from "../../common/records/dialogs";
import type { Id } from "../../common/records/people/UserRecord";
import { centred } from "../../common/utils/texts/markup";

/**
 * The case number appears in both title and text.
 */
export function deletedCaseNotice(caseId: Id) {
  return {
    title: `Case ${caseId} has been deleted`,
    message: centred(
      `Case [${caseId}] has been deleted. A copy of the case report has been sent to the practice's email address. You can find more information about this case in Service administration under Audit trail.`,
    ),
    okLabel: "Close",
    okStyle: "danger",
    hideCancel: true,
  } satisfies ConfirmationOptions;
}
