/** What the e-Referral Service calls its specialties, or its clinic types. Any status but 200 is a refusal. */
export type ErsReferenceData = {
  status: number;
  concept?: { code: string; display: string }[];
  error?: { code: string; text: string };
};
