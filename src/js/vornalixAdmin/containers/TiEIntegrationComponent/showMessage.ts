import { UIActions } from "../../../common/actions/UIActions";
import type { TieMessageType } from "../../../common/records/HospitalTieMessageConfig";
import type { Dispatch } from "../../../common/utils/buildActions";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { path } from "../../../common/utils/path";
import { SERVER_ADDRESS } from "../../../common/utils/settings";
import { WINDOW_REFUSED } from "../../../common/utils/textWindow";

/** In a window of its own, where the server shows what the hospital would get. */
export function showMessage(dispatch: Dispatch, caseId: string, msgType: TieMessageType = "T02"): void {
  const page = openBrowser(SERVER_ADDRESS + path`/api/admin/showTieMessage/${caseId}/${msgType}`);
  if (!page) dispatch(UIActions.Actions.ShowAlert(WINDOW_REFUSED));
}
