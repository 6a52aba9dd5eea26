const realPatientsBarred = (who: string): string =>
  `${who} mode, you cannot therefore use NHS numbers belonging to real patients.`;

/** Said in place of a real patient, by what keeps them from being used. */
export const REAL_PATIENTS_BARRED = {
  trial: realPatientsBarred("You are currently in training"),
  testing: realPatientsBarred("Your GP practice is currently in testing"),
  demo: realPatientsBarred("Your GP practice is currently in demo"),
};

/** Whoever only tries things out, or whose practice does, reaches test patients alone. */
export function trialOf(
  isInTraining: boolean | null | undefined,
  practice?: { demo?: boolean; testing?: boolean },
): keyof typeof REAL_PATIENTS_BARRED | undefined {
  if (isInTraining) return "trial";
  if (practice?.demo) return "demo";
  return practice?.testing ? "testing" : undefined;
}
