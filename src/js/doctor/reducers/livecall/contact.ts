/*
 * Turns what a service offers into fields of the case being built, and records the chosen way of
 * contact and the mailbox for the report. Both offering actions go through `offer`, which drops
 * the active call and opens step 3, while a plain update of availability changes the flags and
 * hours alone. The reactions end in `build`, which lays fields over `newCall`, so a field that
 * isn't named keeps its value.
 */
import type { ConsultationAvailability } from "../../../common/records/cases/ConsultationAvailability";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { LiveCallSlice } from "./LiveCallState";
import { build, type LiveCallReactions } from "./newCall";
import { filesToCopy } from "./steps";

/**
 * The offer says what can be had, the case what can't, so each flag is turned round:
 * `callAvailable: true` gives `noCallAvailability: false`. A flag that is missing counts as not
 * available.
 */
const unavailable = (offered: ConsultationAvailability): Partial<NewCall> => ({
  noCallAvailability: !offered.callAvailable,
  noVideoAvailability: !offered.videoAvailable,
  noCallbackAvailability: !offered.callbackAvailable,
  noMailAvailability: !offered.textAvailable,
  noChatAvailability: !offered.chatAvailable,
  noBookingAvailability: !offered.bookingAvailable,
  noVideoBookingAvailability: !offered.videoBookingAvailable,
  workingHourFromMins: offered.workingHourFromMins,
  workingHourToMins: offered.workingHourToMins,
});

function offer(state: LiveCallSlice, offered: ConsultationAvailability): LiveCallSlice {
  const { callCapacityReached, averageCallTime, enableSignposting, signposting, signpostOutcomeId } = offered;
  // An outcome id is laid down only when the offer has one; otherwise the id from an earlier offer
  // stays.
  return build(state.set("call", null), {
    ...unavailable(offered),
    step: 3,
    requiresSummaryMailbox: false,
    callCapacityReached,
    averageCallTime,
    enableSignposting,
    signposting,
    ...(signpostOutcomeId && { signpostOutcomeId }),
  });
}

/** The way of contact, and where the report goes. */
export const contactReactions: LiveCallReactions = {
  UpdateAvailability: (state, offered) => build(state, unavailable(offered)),
  PromptForConsultationOption: offer,
  // The files must be picked from the state as it came in, because `offer` then sets `call` to
  // null.
  OfferAgain: (state, offered) => offer(state.set("stagedFiles", filesToCopy(state)), offered),
  PreSelectConsultationOption: (state, preOption) => build(state, { preOption, requiresSummaryMailbox: true, step: 3 }),
  SelectConsultationOption: (state, option) => {
    // These begin without a case, and take the place of a call that was created before and left.
    const leavesCall = ["text", "textBooking", "callBack"].includes(option);
    // Spreading `false` adds no field, so with another option `pendingCall` stays as it was. The
    // transcriptions are emptied either way.
    return build(state, { transcriptions: [], ...(leavesCall && { pendingCall: null }) });
  },
  UpdateReasonOfCall: (state, reasonOfCall) => build(state, { reasonOfCall }),

  UpdateSummaryMailbox: (state, { mailbox, decision, optionalSummaryDecisions }) =>
    build(state, {
      summaryMailbox: mailbox,
      summaryDecision: decision,
      optionalSummaryDecisions,
      requiresSummaryMailbox: false,
      step: 2,
    }),
  // Unlike the reaction above, this one doesn't set the step or lower `requiresSummaryMailbox`;
  // the rest of what the action carries is laid over the case as it is.
  UpdateSummaryMailboxWithSelectOption: (state, { mailbox, decision, ...destination }) =>
    build(state, { ...destination, summaryMailbox: mailbox, summaryDecision: decision }),
};
