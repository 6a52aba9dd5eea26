/*
 * Opens the server's rendering of a case's message in a browser window, as type "T02" unless the
 * caller names another. A window that does not open ends in an alert.
 */
import { UIActions } from "../../../common/actions/UIActions";
import type { TieMessageType } from "../../../common/records/administration/HospitalTieMessageConfig";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { WINDOW_REFUSED } from "../../../common/utils/pages/textWindow";
import { path } from "../../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";
import type { Dispatch } from "../../../common/utils/store/buildActions";

/** In a window of its own, where the server shows what the hospital would get. */
export function showMessage(dispatch: Dispatch, caseId: string, msgType: TieMessageType = "T02"): void {
  const page = openBrowser(SERVER_ADDRESS + path`/api/admin/showTieMessage/${caseId}/${msgType}`);
  // A browser may refuse the window, and without the alert nothing would show for the click.
  if (!page) dispatch(UIActions.Actions.ShowAlert(WINDOW_REFUSED));
}
