/*
 * Fills the national register with demo people, each standing for a case that a look-up can meet,
 * and lets other modules add patients of their own. person builds an entry from a few facts and
 * derives the rest; addRegister adds the fixed list, and addPatientsOf adds given entries together
 * with the practice's records. NHS_NUMBERS names the special cases, so that other modules refer to
 * them by meaning and not by digits.
 */
import dayjs from "dayjs";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { RegisteredPerson } from "../state/patients/nationalRegister";
import { recordPatient } from "../state/patients/patientLookUp";
import type { Organisation } from "../state/people/organisations";
import type { State } from "../state/State";
import { ORGANISATIONS } from "./organisations";

const { brookStreet, castleHill } = ORGANISATIONS;

type Particulars = Partial<RegisteredPerson>;

/**
 * The particulars can replace any field, including the derived ones, and are the way to mark an
 * entry as deceased, merged, barred and so on.
 */
export function person(
  nhsNumber: string,
  [firstName, surname]: [string, string],
  dateOfBirth: string,
  gender: "female" | "male",
  address: string,
  particulars: Particulars = {},
): RegisteredPerson {
  // Takes the last two words of the address, so one that ends in "NM4 1AB" gives just that. An
  // empty address does not match; exec then returns null, the empty list stands in for it, and the
  // postcode is undefined.
  const [postalCode] = /\S+ \S+$/.exec(address) ?? [];
  // Made from the last six digits of the NHS number, so 9434765870 gives 07700765870. Numbers that
  // differ in those digits get different phones.
  const allPhoneNumbers = `07700${nhsNumber.slice(-6)}`;
  const usual = { postalCode, allPhoneNumbers, practiceId: ORGANISATIONS.abbeyLane.id };
  // The order of the spreads decides: particulars come last and win over the usual values. An
  // explicit undefined wins too, which is how an entry with allPhoneNumbers set to undefined ends
  // up without a phone.
  return { nhsNumber, firstName, surname, dateOfBirth, gender, address, ...usual, ...particulars };
}

/**
 * The extra 40 days put the last birthday safely in the past: yearsAgo(6) is a child who turned
 * six 40 days ago, whatever the day on which the demonstration starts. A fixed date of birth would
 * let the child grow older with time.
 */
export const yearsAgo = (years: number) => dayjs().subtract(years, "year").subtract(40, "day").format(ISO_DATE);

/** Patients by the case that they stand for; the others are like the first. */
export const NHS_NUMBERS = {
  usual: "9434765919",
  deceased: "9000000106",
  sensitive: "9000000114",
  withoutPhone: "9000000122",
  replaced: "9000000130",
  invalidated: "9000000149",
  test: "9000000157",
  /** Changed since the practice saw them last. */
  nowDeceased: "9000000165",
  genderChanged: "9000000173",
  /** On no practice's record yet. */
  unknownToPractices: "9000000181",
  merged: "9000000238",
  incomplete: "9000000246",
  awaitingApproval: "9000000254",
  inTesting: "9000000262",
  inDemo: "9000000270",
  registerUnreachable: "9000000289",
  /** Another patient has the same surname and date of birth. */
  namesakes: ["9000000297", "9000000319"],
};

/** The people whom the national look-up knows. */
export function addRegister({ register }: State): void {
  // The list is built anew on each call, so dates counted back from today are right at that
  // moment. A number given in replacedBy has an entry of its own here, so following it leads to a
  // person: the replaced and the merged entry each repeat the name and date of birth of the one
  // they point to.
  for (const entry of [
    person(NHS_NUMBERS.usual, ["Margaret", "Ellison"], "1951-04-12", "female", "14 Orchard Road, Northmoor NM4 2PQ", {
      email: "margaret.ellison@example.test",
      allPhoneNumbers: "07700900301,01632960301",
    }),
    person("9434765870", ["Thomas", "Okafor"], "1978-11-03", "male", "8 Mill Lane, Northmoor NM4 1AB"),
    person("9000000009", ["Priya", "Raman"], "1990-06-21", "female", "Flat 3, 27 Station Road, Northmoor NM1 5TT"),
    person("9000000017", ["George", "Whitlock"], "1944-01-30", "male", "2 Church Row, Little Moor NM9 8DL"),
    person("9000000025", ["Chloe", "Bennett"], yearsAgo(6), "female", "51 Hawthorn Drive, Northmoor NM3 7RE"),
    person("9000000033", ["Daniel", "Marsh"], "1985-09-14", "male", "19 Ferry Street, Northmoor NM1 2LW"),
    person("9000000041", ["Aisha", "Karim"], "1969-02-08", "female", "6 Abbey Close, Northmoor NM4 3HN"),
    person("9000000068", ["William", "Tudor"], "1957-12-19", "male", "33 Quarry Hill, Northmoor NM2 9BX"),
    person("9000000076", ["Eleanor", "Frost"], "2001-07-27", "female", "10 College Terrace, Northmoor NM1 4SD"),
    person("9000000084", ["Marcus", "Lindley"], yearsAgo(1), "male", "77 Park Avenue, Northmoor NM3 6FG"),
    person(NHS_NUMBERS.deceased, ["Henry", "Caldwell"], "1936-05-05", "male", "4 The Green, Little Moor NM9 8DA", {
      dateOfDeath: dayjs().subtract(20, "day").format(ISO_DATE),
    }),
    person(NHS_NUMBERS.sensitive, ["Ruth", "Ansell"], "1993-10-11", "female", "", {
      sensitive: "R",
      allPhoneNumbers: undefined,
    }),
    person(NHS_NUMBERS.withoutPhone, ["Ivy", "Thorne"], "1948-08-16", "female", "1 Weir Cottages, Northmoor NM5 1JJ", {
      allPhoneNumbers: undefined,
    }),
    person(NHS_NUMBERS.replaced, ["Nora", "Whelan"], "1982-03-02", "female", "22 Tannery Yard, Northmoor NM1 3CQ", {
      replacedBy: "9434765927",
    }),
    person("9434765927", ["Nora", "Whelan"], "1982-03-02", "female", "22 Tannery Yard, Northmoor NM1 3CQ"),
    person(NHS_NUMBERS.invalidated, ["Alan", "Pryce"], "1965-01-23", "male", "9 Dock Road, Northmoor NM6 4EE", {
      invalidated: true,
    }),
    person(NHS_NUMBERS.test, ["Test", "Patient"], "1980-01-01", "female", "1 Training Way, Northmoor NM0 0AA", {
      test: true,
    }),
    person(NHS_NUMBERS.nowDeceased, ["Jack", "Deverell"], "1940-09-09", "male", "15 Sexton Lane, Northmoor NM4 5UV", {
      dateOfDeath: dayjs().subtract(3, "day").format(ISO_DATE),
    }),
    person(NHS_NUMBERS.genderChanged, ["Sam", "Rowntree"], "1998-04-18", "male", "40 Canal Street, Northmoor NM1 6KP"),
    person(
      NHS_NUMBERS.unknownToPractices,
      ["Olivia", "Brandt"],
      "1987-12-01",
      "female",
      "3 Elm Park, Eastvale EV2 1RS",
    ),
    person("9000000203", ["Leon", "Achebe"], "1974-06-06", "male", "12 Brook Street, Northmoor NM7 2DD", {
      practiceId: brookStreet.id,
    }),
    person("9000000211", ["Maeve", "Doyle"], "1960-02-29", "female", "5 Castle Mount, Eastvale EV1 4GH", {
      practiceId: castleHill.id,
    }),
    person(NHS_NUMBERS.merged, ["Thomas", "Okafor"], "1978-11-03", "male", "8 Mill Lane, Northmoor NM4 1AB", {
      merged: true,
      replacedBy: "9434765870",
    }),
    person(NHS_NUMBERS.incomplete, ["Luca", "Ferri"], "1991-05-17", "male", ""),
    person(
      NHS_NUMBERS.awaitingApproval,
      ["Harriet", "Vane"],
      "1972-10-30",
      "female",
      "7 Quay Side, Northmoor NM1 2QS",
      {
        barred: "requiresApproval",
      },
    ),
    person(NHS_NUMBERS.inTesting, ["Edwin", "Sharp"], "1963-03-12", "male", "18 Forge Lane, Northmoor NM2 8FL", {
      barred: "testing",
    }),
    person(NHS_NUMBERS.inDemo, ["Lotte", "Brandvold"], "1989-08-08", "female", "2 Harbour View, Northmoor NM6 1HV", {
      barred: "demo",
    }),
    person(
      NHS_NUMBERS.registerUnreachable,
      ["Oscar", "Penrose"],
      "1955-12-24",
      "male",
      "30 Hill Rise, Northmoor NM3 3HR",
      {
        barred: "pdsApiError",
      },
    ),
    person("9000000297", ["Joanna", "Farrow"], "1968-07-15", "female", "11 Lime Walk, Northmoor NM4 7LW"),
    person("9000000319", ["Joan", "Farrow"], "1968-07-15", "female", "11 Lime Walk, Northmoor NM4 7LW"),
  ]) {
    register.add(entry);
  }
}

/** The practice has a record of each of them. */
export function addPatientsOf(state: State, practice: Organisation, patients: RegisteredPerson[]): void {
  for (const entry of patients) {
    // Adds a copy with the practice's own id, because person sets abbeyLane unless told otherwise;
    // the entry passed in stays unchanged. The register comes first, so that the number is known
    // there by the time the practice records it.
    state.register.add({ ...entry, practiceId: practice.id });
    recordPatient(state, practice, entry.nhsNumber, {});
  }
}
