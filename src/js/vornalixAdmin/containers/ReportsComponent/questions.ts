/*
 * Each function here puts a question to the user first and dispatches its report action once
 * `confirmed` gives a truthy answer; otherwise it ends without dispatching that action. Both await
 * the dispatch, so a caller that awaits them resumes after it has settled.
 */
import { confirmed } from "../../../common/actions/confirmed";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { html } from "../../../common/utils/texts/markup";
import { getConfigPeriod } from "../../../common/utils/times/getConfigPeriod";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { StoredReport } from "../../reducers/reports";

const { RemoveReportConfigPage, sendByReportConfig } = VornalixAdminActions.Actions;

export async function askToDelete(dispatch: Dispatch, id: Id): Promise<void> {
  const message = "Please confirm you would like to delete the report";
  if (await confirmed({ dispatch }, { message })) await dispatch(RemoveReportConfigPage({ id }));
}

/** Now, whenever it is due. */
export async function askToSend(dispatch: Dispatch, report: Persistent<StoredReport>): Promise<void> {
  // The period is worked out from the report's own settings, so the question can name both ends
  // before anything is sent.
  const [first, last] = getConfigPeriod(report);
  const message = html`Report generation is typically done overnight to protect computing resources, are you sure you would like to send a report now?<br/>(Report date range between <b>${first}</b> and <b>${last}</b>)`;
  // The whole record was needed for the dates above, while the action itself carries just the id.
  if (await confirmed({ dispatch }, { message })) await dispatch(sendByReportConfig({ id: report.get("id") }));
}
