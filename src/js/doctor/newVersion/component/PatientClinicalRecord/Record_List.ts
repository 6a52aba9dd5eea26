import dayjs, { type Dayjs } from "dayjs";

export type DateRange = { start: Dayjs | null; end: Dayjs | null };

type RecordSection = {
  label: string;
  code: string;
  display: string;
  /** Only a dated section has one: the range that it opens with. */
  range?: DateRange;
};

export const lastThreeYears = (): DateRange => ({ start: dayjs().subtract(3, "year"), end: dayjs() });

const range = lastThreeYears();

/** The sections of a GP record, in the order in which they are shown. */
export const Record_List: readonly RecordSection[] = [
  { label: "Summary", code: "SUM", display: "Summary" },
  { label: "Encounters", code: "ENC", display: "Encounters", range },
  { label: "Clinical Items", code: "CLI", display: "ClinicalItems", range },
  { label: "Problems and Issues", code: "PRB", display: "Problems", range },
  { label: "Allergies and Adverse Reactions", code: "ALL", display: "Allergies" },
  { label: "Medications", code: "MED", display: "Medication", range },
  { label: "Referrals", code: "REF", display: "Referral", range },
  { label: "Observations", code: "OBS", display: "Observation", range },
  { label: "Immunisations", code: "IMM", display: "Immunisation" },
  { label: "Administrative Items", code: "ADM", display: "AdminItem", range },
];
