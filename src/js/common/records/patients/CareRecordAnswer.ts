/** One section of a patient's GP record, as HTML. */
export type CareRecordAnswer = { success: true; html: string } | CareRecordRefusal;

export type CareRecordRefusal = {
  success: false;
  /** "gpc-unavailable" and "service-unauthorised" are told to the user. */
  code: string;
  error: string;
};
