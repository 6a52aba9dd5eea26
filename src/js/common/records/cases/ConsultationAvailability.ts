/** Which ways of contact a service offers at the moment of asking. */
export type ConsultationAvailability = {
  callAvailable: boolean;
  videoAvailable: boolean;
  callbackAvailable: boolean;
  textAvailable: boolean;
  chatAvailable: boolean;
  bookingAvailable: boolean;
  videoBookingAvailable: boolean;
  /** Everybody on call is busy: direct calls are offered, but refused for now. */
  callCapacityReached?: boolean;
  /** Minutes. */
  averageCallTime?: number;
  /** Today's opening hours, in minutes after midnight. */
  workingHourFromMins?: number;
  workingHourToMins?: number;
  /** Where nothing is offered, `signposting` (HTML) is shown instead. */
  enableSignposting: boolean;
  signposting?: string | null;
  signpostOutcomeId?: number;
};
