import type { InvitationActions } from "../../../common/actions/InvitationActions";
import { giveWay, type Views } from "../../../common/reducers/giveWay";
import { createReducer } from "../../../common/utils/createReducer";
import { patch } from "../../../common/utils/persistent";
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
  .reactTo<typeof LiveCallActions>(stepReactions)
  .reactTo<typeof LiveCallActions>(patientReactions)
  .reactTo<typeof LiveCallActions>(serviceReactions)
  .reactTo<typeof LiveCallActions>(contactReactions)
  .reactTo<typeof LiveCallActions>(sendingReactions)
  .reactTo<typeof LiveCallActions>(writtenCaseReactions)
  .reactTo<typeof LiveCallActions>(fileReactions)
  .reactTo<typeof LiveCallActions>(previousCaseReactions)
  .reactTo<typeof LiveCallActions>(activeCaseReactions)
  .reactTo<typeof InvitationActions>({
    CanceledInvitation: resumeAfterInvitation,
    RenewInvitationTime: (state, nextInviteTime) =>
      state.update("call", (call) => call && patch(call, { nextInviteTime })),
  })
  .reactTo<typeof PatientListActions>({
    SearchingPatient: (state) => build(state, { showPatientSearchModal: true }),
    CancelSearchPatient: (state) => build(state, { showPatientSearchModal: false }),
  })
  .reactTo<typeof MessageListActions>({ MarkReportAsRead: markPreviousReport })
  .reactTo<Views>(giveWay(leave, []))
  .build();
