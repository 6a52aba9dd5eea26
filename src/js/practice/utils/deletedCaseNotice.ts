/*
 * Builds the options for a dialog that only informs: the case's id goes into the title, and since
 * cancelling is hidden, "Close" is the one choice offered.
 */
import type { ConfirmationOptions } from "../../common/records/dialogs";
import type { Id } from "../../common/records/people/UserRecord";
import { centred } from "../../common/utils/texts/markup";

export function deletedCaseNotice(caseId: Id) {
  return {
    title: `Case ${caseId} has been deleted`,
    message: centred(
      "A copy of the case report has been sent to your practice's email address. Administrators can find more information about this case in Practice administration under Audit trail.",
    ),
    okLabel: "Close",
    okStyle: "danger",
    hideCancel: true,
  } satisfies ConfirmationOptions;
}
