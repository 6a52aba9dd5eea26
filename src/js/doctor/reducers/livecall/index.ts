/*
 * Puts the slice's reducer together from `INITIAL_LIVECALL_STATE` and groups of reactions that
 * each answer for one part of the work. The groups from the neighbouring modules are tied to the
 * set name "ReferrerLiveCall"; the reactions after them listen to invitations, the patient list,
 * the message list and changes of view, so that those can reach the case too. All of them work on
 * one slice, where `newCall` is the case being built and `call` the active one. A new action for
 * this slice belongs in the group whose fields it changes.
 */
import type { InvitationActions } from "../../../common/actions/InvitationActions";
import { giveWay, type Views } from "../../../common/reducers/giveWay";
import { createReducer } from "../../../common/utils/store/createReducer";
import { patch } from "../../../common/utils/store/persistent";
import type { LiveCallActions } from "../../actions/LiveCallActions";
import type { MessageListActions } from "../../actions/MessageListActions";
import type { PatientListActions } from "../../actions/PatientListActions";
import { activeCaseReactions, leave, resumeAfterInvitation } from "./activeCase";
import { contactReactions } from "./contact";
import { fileReactions } from "./files";
import { INITIAL_LIVECALL_STATE } from "./LiveCallState";
import { build } from "./newCall";
import { patientReactions } from "./patient";
import { markPreviousReport, previousCaseReactions } from "./previousCases";
import { sendingReactions } from "./sending";
import { serviceReactions } from "./service";
import { stepReactions } from "./steps";
import { writtenCaseReactions } from "./writtenCase";

/** The case that the referrer is building, and the one under way with a service. */
export const livecall = createReducer(INITIAL_LIVECALL_STATE)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", stepReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", patientReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", serviceReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", contactReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", sendingReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", writtenCaseReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", fileReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", previousCaseReactions)
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", activeCaseReactions)
  .reactTo<typeof InvitationActions>({
    CanceledInvitation: resumeAfterInvitation,
    // The invitation's time is kept on the active call. When there is none, `call && …` hands the
    // empty value back, so a renewal that comes late doesn't bring a call into being.
    RenewInvitationTime: (state, nextInviteTime) =>
      state.update("call", (call) => call && patch(call, { nextInviteTime })),
  })
  .reactTo<typeof PatientListActions>({
    // This flag is among the fields that outlive a patient, so `forgetPatient` doesn't close the
    // dialog. Entering a number or opening the creation dialog does so expressly.
    SearchingPatient: (state) => build(state, { showPatientSearchModal: true }),
    // Only the dialog goes: the patient and whatever was gathered for the case stay when a search
    // is given up.
    CancelSearchPatient: (state) => build(state, { showPatientSearchModal: false }),
  })
  .reactTo<typeof MessageListActions>({ MarkReportAsRead: markPreviousReport })
  .reactTo<Views>(giveWay(leave, []))
  .build();
