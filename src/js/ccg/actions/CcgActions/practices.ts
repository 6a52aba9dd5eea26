/*
 * Opens a practice's own page and edits a practice on behalf of the group. The editor's draft
 * lives in the store as editingPractice: EditingPractice starts it, UpdatePracticeFields changes
 * it, and SavePractice reads it from there instead of taking it as an argument. A save is answered
 * with the whole group, which changeCcg stores before the editor is closed.
 */
import { attempt, notCompleted, onConflict } from "../../../common/actions/attempt";
import { openOrOffer } from "../../../common/actions/offerLink";
import type { CcgRecord } from "../../../common/records/administration/CcgRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { pageAddress } from "../../../common/utils/pages/pages";
import { http } from "../../../common/utils/server/http";
import { mustBeConfirmed, Refusal } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ccgAddress, ccgState, ownCcgAddress } from "../../utils/managedCcg";
import { CcgActions } from ".";
import { changeCcg } from "./changeCcg";

/** What a group's manager may change about a practice. */
const EDITED_FIELDS = [
  "name",
  "description",
  "odsCode",
  "address",
  "cpdRecord",
  "reportEmailAddress",
  "enableLinkExpire",
  "enableReportExpire",
  "linkValidDays",
  "reportValidDays",
  "casePatientReportLinkExpireType",
  "casePatientReportLinkExpireDays",
] as const;

/**
 * The field names come from EDITED_FIELDS, so a field added to that list is both allowed in the
 * draft and sent to the server.
 */
export type EditedPractice = { id: Id } & { [Name in (typeof EDITED_FIELDS)[number]]?: unknown };

/** The practices that the group pays for. */
export const practiceHandlers = {
  /** To the page of the practice's own managers. */
  async GoPractice(context: HandlerContext, practiceId: Id): Promise<void> {
    context.dispatchMe();
    const address = ownCcgAddress(context) + path`/practices/${practiceId}/goPractice`;
    // The server has to agree before the page is opened. An answer such as { success: false }
    // becomes a Refusal and gets the text about permissions, while other failures get the general
    // one.
    const answer = await attempt(
      context,
      async () => mustBeConfirmed(await http.post(address)),
      (error) =>
        error instanceof Refusal ? "Your CCG permissions do not allow you to view this page. " : notCompleted(error),
    );
    if (!answer) return;
    // If the browser refuses the new window, the user is offered a link to the page, for which the
    // text in ready is meant.
    await openOrOffer({ address: pageAddress("practices", practiceId), ready: "to open the practice's page." });
  },

  EditingPractice: SimpleAction<EditedPractice>(),
  UpdatePracticeFields: SimpleAction<Partial<EditedPractice>>(),
  CancelEditingPractice: SimpleAction(),

  async SavePractice(context: HandlerContext<EditedPractice>): Promise<void> {
    // The group is taken from the loaded record and not from the managed id, so a practice cannot
    // be saved before its group has arrived.
    const [ccg, practice] = [ccgState(context).get("selected"), ccgState(context).get("editingPractice")];
    if (!ccg || !practice) return;
    context.dispatchMe(practice.toObject() as EditedPractice);
    const address = ccgAddress(ccg.get("id")) + path`/practices/${practice.get("id")}`;
    // Picks the listed fields alone, so anything else in the draft stays behind, and the id
    // travels in the address. A draft of { id: 6, name, odsCode } yields those two values and
    // undefined for the other ten fields.
    const fields = Object.fromEntries(EDITED_FIELDS.map((name) => [name, practice.get(name)]));
    // A conflict gets its own text because the user can resolve it by changing the code.
    const isSaved = await changeCcg(
      context,
      () => http.post<CcgRecord>(address, fields),
      onConflict("The ODS code is already registered with another practice."),
    );
    // After a failure the editor stays open with the draft as the user left it.
    if (isSaved) await context.dispatch(CcgActions.Actions.CancelEditingPractice());
  },
};
