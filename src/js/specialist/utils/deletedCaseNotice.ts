import type { ConfirmationOptions } from "../../common/records/dialogs";
import type { Id } from "../../common/records/people/UserRecord";
import { html } from "../../common/utils/texts/markup";

export function deletedCaseNotice(caseId: Id) {
  return {
    title: `Case ${caseId} has been deleted`,
    message: html`<div class="text-center">Case [${caseId}] has been deleted. A copy of the case report has been sent to the practice's email address. You can find more information about this case in Service administration under Audit trail.</div>`,
    okLabel: "Close",
    okStyle: "danger",
    hideCancel: true,
  } satisfies ConfirmationOptions;
}
