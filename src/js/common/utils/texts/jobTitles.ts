/**
 * Holds the job titles with their codes and translates between the two. TITLES fixes the wording
 * and the order; JOB_TITLES is built from it once, and both lookups search that list. Titles
 * without registration sit in a table of their own that is spread into TITLES, so one entry there
 * both offers the title and exempts its code.
 */
export type JobTitle = { code: string; title: string };

/** The titles that need no professional registration, by NHS job-role code. */
const noneRegulatorsJob = {
  R1520: "Technician - Additional Clinical Services (inc. Medical Photography)",
  R1730: "Receptionist",
  R1740: "Secretary",
  R1760: "Medical Secretary",
  R6030: "Ward Clerk",
  R1780: "Manager (non-clinical)",
};

/** In the order in which they are offered. */
const TITLES: Record<string, string> = {
  R0260: "General Medical Practitioner",
  R6200: "GP Registrar",
  R1280: "Optometrist",
  R0050: "Consultant",
  R0110: "Specialist Registrar",
  R0080: "Staff Grade",
  R0070: "Associate Specialist",
  R0100: "Clinical Assistant",
  R0140: "Senior House Officer",
  R0150: "House Officer - Pre Registration",
  R0160: "House Officer - Post Registration",
  R0610: "Sister/Charge Nurse",
  R0620: "Staff Nurse",
  R0570: "Nurse Consultant",
  R0600: "Specialist Nurse Practitioner",
  R0700: "Community Nurse",
  R1480: "Healthcare Assistant",
  R0640: "Midwife - Consultant",
  R0650: "Midwife - Specialist Practitioner",
  R0660: "Midwife - Manager",
  R0670: "Midwife - Sister/Charge Nurse",
  R1070: "Paramedic",
  R1080: "Paramedic Consultant",
  R1090: "Paramedic Manager",
  R1100: "Paramedic Specialist Practitioner",
  ...noneRegulatorsJob,
  R0680: "Midwife",
  R0250: "General Dental Practitioner",
  R0018: "Audiologist",
  R0790: "Dietitian",
  R0990: "Orthoptist",
  R1110: "Physiotherapist",
  R0012: "Radiographer",
  R0016: "Reporting Radiographer",
  R1030: "Orthotist",
  R0955: "Speech & Language Therapist",
  R9550: "Occupational Therapist",
  R1290: "Pharmacist",
  R1979: "Medical Technical Officer - Pharmacy",
  R1310: "Clinical Psychologist",
  R1330: "Social Worker",
  R1420: "Biomedical Scientist",
  R1550: "Counsellor",
  R0750: "Chiropodist / Podiatrist",
  R1300: "Psychotherapist",
};

/**
 * The written order survives because the codes start with a letter; keys that are whole numbers
 * would be moved to the front.
 */
const JOB_TITLES: readonly JobTitle[] = Object.entries(TITLES).map(([code, title]) => ({ code, title }));

export const getJobTitles = (): readonly JobTitle[] => JOB_TITLES;

/** Records keep the title's text, forms work on codes. */
export function getJobTitleCode(text: string | null | undefined): string | undefined {
  // Missing text stays undefined and so equals no title. "consultant" finds R0050.
  const wanted = text?.toLowerCase();
  return JOB_TITLES.find(({ title }) => title.toLowerCase() === wanted)?.code;
}

/**
 * The code has to match exactly, capital letter included; an unknown one gives undefined.
 */
export function getJobTitleValue(code: string): string | undefined {
  return JOB_TITLES.find((job) => job.code === code)?.title;
}

/**
 * Unknown and empty codes count as needing a regulator. With `in` instead of the own-key check,
 * "toString" would pass as exempt.
 */
export const requireRegulators = (code: string): boolean => !Object.hasOwn(noneRegulatorsJob, code);
