export type Regulator = {
  key: string;
  /** The abbreviation. */
  value: string;
  /** The full name. */
  description: string;
};

const REGULATORS: readonly Regulator[] = Object.entries({
  GMC: "General Medical Council",
  NMC: "Nursing and Midwifery Council",
  HCPC: "Health and Care Professions Council",
  GOC: "General Optical Council",
  GDC: "General Dental Council",
  GPHC: "General Pharmaceutical Council",
}).map(([key, description]) => ({ key, value: key, description }));

/** Who keeps the registers of the health professions. */
export const getRegulators = (): readonly Regulator[] => REGULATORS;
