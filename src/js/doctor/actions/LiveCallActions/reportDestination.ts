import type { ReportDestination, SummaryDecision } from "../../../common/records/ReportDestination";
import { SimpleAction } from "../../../common/utils/buildActions";

type Mailbox = { mailbox?: string | null; decision?: SummaryDecision | null };

/** Where the specialist's report is to go. */
export const reportDestinationHandlers = {
  UpdateSummaryMailbox: SimpleAction<Mailbox & Pick<ReportDestination, "optionalSummaryDecisions">>(),
  UpdateSummaryMailboxWithSelectOption: SimpleAction<
    Mailbox & Omit<ReportDestination, "summaryMailbox" | "summaryDecision">
  >(),
};
