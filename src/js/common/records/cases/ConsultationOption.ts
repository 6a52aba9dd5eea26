/** The ways in which a referrer can reach a service. */
export type ConsultationOption =
  | "call"
  | "videocall"
  | "callBack"
  /** A written request ("dEvedude"). */
  | "text"
  /** A Live Chat slot. */
  | "textBooking"
  | "callBooking"
  | "videocallBooking";
