/*
 * Changes the practice's logo, sends requests for changes to its other details and records that
 * two agreements are accepted. Each request goes through attempt, whose undefined result stands
 * for a failure and ends the handler before it dispatches anything. After a success the logo's
 * answer is dispatched as a fetched practice, while the change request and the agreements dispatch
 * their own action, so reducers hear of those only once the server has answered.
 */
import { attempt, type FailureText } from "../../../common/actions/attempt";
import { notSent } from "../../../common/actions/lostAnswers";
import { notAcceptedFile } from "../../../common/actions/notAcceptedFile";
import { notify } from "../../../common/actions/notify";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { PracticePageState } from "../../store";
import { ownPractice, ownPracticeAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

/** What can be asked to be changed. */
export type PracticeDetail =
  | "name"
  | "odsCode"
  | "address"
  | "directDialNumber"
  | "contactEmail"
  | "reportEmailAddress"
  | "primaryCareNetwork"
  | "locality";

/** What the practice says of itself. Its people change the logo; the rest is changed for them when they ask. */
export const detailsHandlers = {
  // Only the upload names a text for its failure, since only there can the file itself be the
  // reason.
  UploadPracticeLogo: (context: HandlerContext, picture: File): Promise<void> =>
    changeLogo(context, (address) => http.upload(address, { picture }), notAcceptedFile),

  RemovePracticeLogo: (context: HandlerContext): Promise<void> =>
    changeLogo(context, (address) => http.delete(address)),

  /** Opens the form in which a change is asked for. */
  RequestUpdate: SimpleAction(),
  UpdatePracticeChangeRequestFields: SimpleAction<Partial<Record<PracticeDetail, string>>>(),
  CancelRequestUpdate: SimpleAction(),

  // Sends the fields that practiceChangeRequest holds at this moment; the caller passes none.
  async SubmitUpdateRequest(context: HandlerContext): Promise<void> {
    const changes = context.currentState<PracticePageState>().get("practice").get("practiceChangeRequest");
    // Covers both a request that was never begun and one whose edits have all been taken back:
    // neither reaches the server.
    if (!changes?.size) return tell("No changes were made.");
    const address = path`/api/admin/practices/practiceUpdateRequest/${ownPractice(context)}`;
    const answer = await attempt(context, () => http.post(address, changes.toObject()), notSent);
    // The changes stay in the slice after a failure, so the form keeps what was written.
    if (answer === undefined) return;
    await context.dispatchMe();
    await tell("Request sent");
  },

  ShowSoftwareLicenceModal: SimpleAction(),
  HideSoftwareLicenceModal: SimpleAction(),
  // accept is handed this handler's own context, so its dispatchMe dispatches this very action and
  // one function can serve both agreements.
  AcceptSoftwareLicenceModal: (context: HandlerContext): Promise<void> => accept(context, "acceptSoftwareLicense"),

  ShowDataProtectionProtocolLicenceModal: SimpleAction(),
  HideDataProtectionProtocolLicenceModal: SimpleAction(),
  AcceptDataProtectionProtocolLicenceModal: (context: HandlerContext): Promise<void> =>
    accept(context, "acceptDataProtectionProtocolLicence"),
};

/** The practice comes back with its new logo, or without one. */
async function changeLogo(
  context: HandlerContext,
  request: (address: string) => Promise<PracticeRecord>,
  failure?: FailureText,
): Promise<void> {
  // One address for both: an upload puts the logo there, a delete removes it.
  const address = `${ownPracticeAddress(context)}/logos`;
  const practice = await attempt(context, () => request(address), failure);
  // The answer is a whole practice record, so it takes the same way into the store as one that was
  // fetched.
  if (practice) await context.dispatch(PracticeActions.Actions.FetchedPractice(practice));
}

/** For the whole practice. */
async function accept(context: HandlerContext, agreement: string): Promise<void> {
  // The agreement is a part of the address: acceptSoftwareLicense for practice 6 gives
  // /api/admin/practices/acceptSoftwareLicense/6.
  const address = path`/api/admin/practices/${agreement}/${ownPractice(context)}`;
  const answer = await attempt(context, () => http.post(address));
  // Compared with undefined and not tested for truth, so that an empty answer such as null still
  // counts as accepted.
  if (answer !== undefined) await context.dispatchMe();
}

const tell = (text: string): Promise<void> =>
  notify("success", text, {
    key: "send-practice-info-update-request-notification",
    corner: "topRight",
    seconds: 1,
  });
