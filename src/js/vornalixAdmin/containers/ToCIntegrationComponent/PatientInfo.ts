export type TestPatient = {
  nhsNumber: string;
  firstName: string;
  lastName: string;
  /** YYYY-MM-DD */
  dob: string;
  gender: string;
  postalCode: string;
};

export const NOBODY: TestPatient = { nhsNumber: "", firstName: "", lastName: "", dob: "", gender: "", postalCode: "" };

/** With whom a patient who is entered by hand begins. */
export const INVENTED: TestPatient = person("", "Robin", "Testworth", "1985-06-15", "male");

const PATIENTS = [
  person("9990007004", "Alice", "Marlow", "1948-02-11", "female"),
  person("9990007373", "Brian", "Tansley", "1956-09-03", "male"),
  person("9990007748", "Chandra", "Velayudhan", "1967-12-24", "female"),
  person("9990008116", "Dominic", "Farrow", "1979-05-30", "male"),
  person("9990008485", "Esme", "Holloway", "1991-07-08", "female"),
  person("9990008868", "Felix", "Underhill", "2004-03-17", "male"),
];

/** Named after an error, with which the mailbox answers. */
const ERRORS = [
  ["20014", "error code"],
  ["10001", "error code"],
  ["30002", "business error code"],
  ["30003", "business error code"],
] as const;

/** Nobody has these numbers: they are for tests alone. */
export const PatientInfo: readonly (TestPatient & { key: string })[] = [
  ...PATIENTS.map((patient) => ({ key: patient.nhsNumber, ...patient })),
  ...ERRORS.map(([code, lastName]) => ({ ...NOBODY, ...PATIENTS[0], key: code, firstName: code, lastName })),
];

function person(nhsNumber: string, firstName: string, lastName: string, dob: string, gender: string): TestPatient {
  return { nhsNumber, firstName, lastName, dob, gender, postalCode: "NM0 0AA" };
}
