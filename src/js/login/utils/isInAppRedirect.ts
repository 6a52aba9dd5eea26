import type { OrganisationEntry } from "../../common/records/people/UserRecord";
import { openPage } from "../../common/utils/pages/openPage";
import { pageAddress } from "../../common/utils/pages/pages";
import type { RequestFields } from "../../common/utils/server/formEncode";
import { http } from "../../common/utils/server/http";
import { refuseAdministrators } from "../../common/utils/session/refuseAdministrators";
import { browserBoxes } from "../../platform/browserBoxes";
import { unexpectedError } from "./unexpectedError";

/**
 * The phone application's way to work for an organisation: the session has to know it before the page opens.
 * True when a page opens; otherwise the user was told why not.
 */
export async function isInAppRedirect(entry: OrganisationEntry | undefined): Promise<boolean> {
  if (entry?.isDoctor || entry?.isDoctorAssistant) {
    return openAfter("/user/setCurrentPractice", { practiceId: entry.id }, "doctor");
  }
  if (entry?.isSpecialist) {
    return openAfter("/user/setCurrentManagingService", { departmentId: entry.id }, "specialist");
  }
  refuseAdministrators();
  return false;
}

async function openAfter(request: string, fields: RequestFields, page: string): Promise<boolean> {
  try {
    await http.post(request, fields);
    openPage(pageAddress(page));
    return true;
  } catch (error) {
    browserBoxes().alert(unexpectedError(error));
    return false;
  }
}
