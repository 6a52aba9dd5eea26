/** The outcomes of NHS England's returns on electronic referrals. */
export const OUTCOME_OPTIONS = [
  { value: "10", label: "Return to Referrer with Advice - no onward referral/booking" },
  { value: "11", label: "Return to Referrer with Advice - onward referral/booking recommended" },
  { value: "12", label: "Return to Referrer with Advice - Other" },
  { value: "20", label: "Require Further Information" },
  { value: "30", label: "Convert to Referral or Booking" },
  { value: "40", label: "Rejected" },
  { value: "99", label: "Unknown" },
] as const;

/** As they are chosen and read: "40 - Rejected". A code that is not among them stands alone. */
export function outcomeOptionText(code: string): string {
  const option = OUTCOME_OPTIONS.find(({ value }) => value === code);
  return option ? `${code} - ${option.label}` : code;
}
