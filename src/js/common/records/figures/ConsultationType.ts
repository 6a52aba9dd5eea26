/** The types of consultation as analytics counts them, in the order in which screens list them. */
export const TYPES = ["call", "callback", "text", "video", "email", "patientQuestionnaire"] as const;

export type ConsultationType = (typeof TYPES)[number];

export const TYPE_LABELS: Record<ConsultationType | "pinCall", string> = {
  call: "Direct Call",
  pinCall: "PIN Call",
  callback: "Call Me Back",
  text: "dEvedude",
  video: "Video Call",
  email: "Email to external provider",
  patientQuestionnaire: "Patient questionnaire",
};

/** The types that a list of cases can be narrowed to. */
export const CASE_TYPES = ["CALLALL", "CALL", "CALLBACK", "VIDEO", "TEXT", "EMAIL"] as const;

export type CaseType = (typeof CASE_TYPES)[number];

/** What became of it: whether somebody took it, or its caller gave up before. */
export const CASE_STATES = ["assigned", "unassigned", "cancelled"] as const;

export type CaseState = (typeof CASE_STATES)[number];
