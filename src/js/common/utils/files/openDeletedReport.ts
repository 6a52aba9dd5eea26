import type { Id } from "../../records/people/UserRecord";
import { openBrowser } from "../detectBroswer";
import { formEncode } from "../server/formEncode";
import { SERVER_ADDRESS } from "../server/settings";

/** The report of a deleted case, by the id under which it is kept. */
export function openDeletedReport(caseId: Id, downloadUser: Id | null | undefined): void {
  const query = formEncode({ caseId, downloadUser });
  openBrowser(`${SERVER_ADDRESS}/consultation/deletedReportZipDownload?${query}`, "_system");
}
