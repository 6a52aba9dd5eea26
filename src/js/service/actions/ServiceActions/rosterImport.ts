/*
 * Takes on-call times from an Excel workbook into the roster. The file is uploaded and comes back
 * as a sheet, the user picks columns and options through plain store actions, and the finished
 * sheet is sent to create the schedules. Opening, cancelling and choosing a file share one claim,
 * and the latest claim decides whether a sheet may still be shown.
 */
import { attempt, faultOf } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterSheet, SheetImport } from "../../../common/records/services/RosterSheet";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ownServiceAddress } from "../../utils/managedService";
import { change } from "../change";
import { ServiceActions } from ".";

/** A sheet belongs to the dialog and the file for which it was read. */
const claimSheet = placeOnScreen();

/** Many times on duty at once, out of a workbook. */
export const rosterImportHandlers = {
  ImportingRoster(context: HandlerContext): void {
    claimSheet();
    context.dispatchMe();
  },

  CancelImportingRoster(context: HandlerContext): void {
    // Claimed for its effect alone: a sheet still being read for the closed dialog becomes
    // outdated.
    claimSheet();
    context.dispatchMe();
  },

  async ImportRosterFromExcel(context: HandlerContext<{ file: File }>, { file }: { file: File }): Promise<void> {
    // Taken before the upload, so that a second file chosen meanwhile wins, even if the first one
    // is answered later.
    const isLatest = claimSheet();
    context.dispatchMe({ file });
    const sheet = await attempt(context, () =>
      http.upload<RosterSheet>(`${ownServiceAddress(context)}/rosters/excel`, { file }),
    );
    // There is no sheet when the upload failed, and a sheet that is no longer the latest is
    // dropped silently.
    if (sheet && isLatest()) context.dispatch(ServiceActions.Actions.ImportedRosterFromExcel(sheet));
  },

  ImportedRosterFromExcel: SimpleAction<RosterSheet>(),
  SelectRosterExcelColumn: SimpleAction<{ dateColumn: string } | { rosterColumns: string[] }>(),
  SelectIfOverWrite: SimpleAction<{ overwrite: boolean }>(),
  SelectRosterExcelFirstOnCall: SimpleAction<{ date: string; specialistId: Id }>(),

  async BulkCreateSchedules(context: HandlerContext<SheetImport>, sheet: SheetImport): Promise<void> {
    context.dispatchMe(sheet);
    const { CancelImportingRoster, FetchRoster, FetchService } = ServiceActions.Actions;
    // The roster comes with the service.
    const followUps = [FetchService(), CancelImportingRoster()];
    const send = () => http.postJson("/specialist/createBulkSchedule", sheet);
    // A false result does not prove that nothing was created, hence the look at the roster below.
    const isImported = await change(context, send, followUps, faultOf);
    // Only the answer may have been lost.
    if (!isImported) await context.dispatch(FetchRoster());
  },
};
