import type { Dayjs } from "dayjs";
import { ukTime } from "../../../../common/utils/times/ukTime";

export type DateRange = { start: Dayjs | null; end: Dayjs | null };

type RecordSection = {
  label: string;
  code: string;
  display: string;
  /** Holds what happened in a range of days. */
  isDated?: boolean;
};

/** Until today, whenever that is: a page stays open for days. */
export const lastThreeYears = (): DateRange => ({ start: ukTime().subtract(3, "year"), end: ukTime() });

/** The sections of a GP record, in the order in which they are shown. */
export const Record_List: readonly RecordSection[] = [
  { label: "Summary", code: "SUM", display: "Summary" },
  { label: "Encounters", code: "ENC", display: "Encounters", isDated: true },
  { label: "Clinical Items", code: "CLI", display: "ClinicalItems", isDated: true },
  { label: "Problems and Issues", code: "PRB", display: "Problems", isDated: true },
  { label: "Allergies and Adverse Reactions", code: "ALL", display: "Allergies" },
  { label: "Medications", code: "MED", display: "Medication", isDated: true },
  { label: "Referrals", code: "REF", display: "Referral", isDated: true },
  { label: "Observations", code: "OBS", display: "Observation", isDated: true },
  { label: "Immunisations", code: "IMM", display: "Immunisation" },
  { label: "Administrative Items", code: "ADM", display: "AdminItem", isDated: true },
];
