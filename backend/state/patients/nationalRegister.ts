import type { PdsPatient } from "../../../src/js/common/records/patients/PdsPatient";
import { searchText } from "../../../src/js/common/utils/texts/searchText";

/** Somebody as the national demographics service knows them. */
export type RegisteredPerson = PdsPatient & {
  /** Digits alone. */
  nhsNumber: string;
  firstName: string;
  surname: string;
  /** "YYYY-MM-DD". */
  dateOfBirth: string;
  /** The number that took this one's place. */
  replacedBy?: string;
  /** It did because the person was on record twice. */
  merged?: boolean;
  /** The number must no longer be used, and none took its place. */
  invalidated?: boolean;
  /** The practice where the person is registered. */
  practiceId?: number;
  /** Why nobody can begin a case about this person: it stands in for what does not happen here by itself. */
  barred?: "requiresApproval" | "testing" | "demo" | "pdsApiError";
};

export type Demographics = Partial<Record<"firstName" | "surname" | "dob" | "gender" | "email" | "phone", string>>;

export class NationalRegister {
  readonly #people = new Map<string, RegisteredPerson>();

  add(person: RegisteredPerson): void {
    this.#people.set(person.nhsNumber, person);
  }

  find(nhsNumber: string): RegisteredPerson | undefined {
    return this.#people.get(nhsNumber);
  }

  /** Whoever fits everything that was given; a name may be the beginning of one when the search is fuzzy. */
  search({ firstName, surname, dob, gender, email, phone }: Demographics, fuzzy: boolean): RegisteredPerson[] {
    const isNamed = (name: string, given = "") => {
      const [known, asked] = [searchText(name), searchText(given)];
      const isBeginning = fuzzy || asked.endsWith("*");
      return isBeginning ? known.startsWith(asked.replace("*", "")) : !asked || known === asked;
    };
    return [...this.#people.values()].filter(
      (person) =>
        !person.replacedBy &&
        !person.invalidated &&
        isNamed(person.firstName, firstName) &&
        isNamed(person.surname, surname) &&
        isBornOn(person, dob) &&
        (!gender || person.gender === gender) &&
        (!email || person.email === email) &&
        (!phone || (person.allPhoneNumbers?.split(",").includes(phone.replace(/\s/g, "")) ?? false)),
    );
  }
}

/** A date that was not given fits everybody. */
export function isBornOn({ dateOfBirth = "" }: { dateOfBirth?: string }, date = ""): boolean {
  const [, day, month, year] = /^(\d\d)\/(\d\d)\/(\d{4})$/.exec(date) ?? [];
  const digits = year ? `${year}${month}${day}` : date.replaceAll("-", "");
  return !digits || digits === dateOfBirth.replaceAll("-", "");
}
