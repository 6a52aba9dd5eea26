/*
 * Puts care records into the state under the patient's NHS number. A value is either a word for
 * why the record can't be had or an object of sections under three-letter codes. The sections are
 * built by one helper from column titles and rows, and their dates are counted back from today, so
 * the record keeps its age whenever the state is filled.
 */
import dayjs from "dayjs";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { CareRecordSection } from "../state/patients/careRecords";
import type { State } from "../state/State";
import { NHS_NUMBERS } from "./register";

/**
 * The age comes first and the rest are cells, one for each column title. The type does not check
 * that number, so a row with a cell too few or too many would still compile.
 */
type Entry = [monthsAgo: number, ...cells: string[]];

/**
 * Keeps the rows in the order given and does not sort them; the lists below are written with the
 * newest first. The date is kept apart from the cells, which is why no column is named for it.
 */
function section(columns: string[], ...entries: Entry[]): CareRecordSection {
  // Three days are taken off as well as the months: on 20 June a row with 1 gets 17 May.
  return {
    columns,
    entries: entries.map(([monthsAgo, ...cells]) => ({
      day: dayjs().subtract(monthsAgo, "month").subtract(3, "day").format(ISO_DATE),
      cells,
    })),
  };
}

/** One patient's record can be read; of those who are not named here, the practice shares none. */
export function addCareRecords({ careRecords }: State): void {
  // These two patients stand for the ways in which fetching a record fails, one for each word.
  careRecords.set("9000000009", "service-unauthorised");
  careRecords.set("9000000017", "unreachable");
  // One event may appear in several sections and should keep the same age in each: the
  // hypertension is 14 months old in SUM, ENC and PRB, and the penicillin allergy 62 in SUM and
  // ALL.
  careRecords.set(NHS_NUMBERS.usual, {
    SUM: section(
      ["Latest", "Details"],
      [1, "Encounter", "Rash on the left forearm, no better after two weeks of emollient"],
      [14, "Problem", "Essential hypertension (active)"],
      [62, "Allergy", "Penicillin: urticaria"],
    ),
    ENC: section(
      ["Seen by", "Details"],
      [1, "Dr A. Hartley", "Itchy rash on the left forearm for five weeks. No fever, no new medicines."],
      [7, "Nurse J. Pike", "Blood pressure review: 138/82 mmHg. Continue treatment."],
      [14, "Dr A. Hartley", "Home readings average 156/94 mmHg. Amlodipine started."],
      [49, "Dr S. Iqbal", "Knee pain after a fall. Full range of movement, no effusion."],
    ),
    CLI: section(
      ["Item", "Details"],
      [7, "Smoking status", "Never smoked"],
      [7, "Alcohol", "4 units a week"],
      [40, "Family history", "Mother: type 2 diabetes"],
    ),
    PRB: section(
      ["Problem", "Status", "Significance"],
      [1, "Eczema of forearm", "Active", "Minor"],
      [14, "Essential hypertension", "Active", "Major"],
      [49, "Contusion of knee", "Inactive", "Minor"],
    ),
    ALL: section(["Allergy", "Reaction"], [62, "Penicillin", "Urticaria"]),
    MED: section(
      ["Medication", "Dosage", "Quantity"],
      [1, "Emollient cream", "Apply three times a day", "500 g"],
      [1, "Amlodipine 5 mg tablets", "One a day", "28 tablets"],
      [49, "Ibuprofen 400 mg tablets", "One three times a day with food", "21 tablets"],
    ),
    REF: section(["To", "Reason"], [26, "Ophthalmology", "Gradual loss of vision in the right eye"]),
    OBS: section(
      ["Observation", "Value", "Range"],
      [7, "Blood pressure", "138/82 mmHg", ""],
      [7, "Serum creatinine", "74 µmol/L", "45 - 84"],
      [7, "HbA1c", "39 mmol/mol", "20 - 41"],
      [14, "Body mass index", "26.1 kg/m²", ""],
    ),
    IMM: section(["Vaccination", "Details"], [3, "Influenza", "Left deltoid"], [70, "Pneumococcal", "Right deltoid"]),
    ADM: section(["Item", "Details"], [7, "Recall", "Blood pressure review in twelve months"]),
  });
}
