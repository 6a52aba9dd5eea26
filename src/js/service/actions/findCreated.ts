/*
 * Looks among the people of a service for an account that has all that was typed for a new one.
 * They are fetched afresh, and the first match is returned, or undefined when there is none.
 */
import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import { holdsTyped } from "../../common/utils/store/holdsTyped";
import { searchText } from "../../common/utils/texts/searchText";
import { latestPeople } from "./latestPeople";
import type { NewServiceUser } from "./ServiceActions/people";

type Typed = Omit<NewServiceUser, "hospitalId" | "departmentId"> & { roles: Iterable<Id> };

/**
 * Takes a boolean as well as its text: true and "true" are a yes, anything else is a no.
 */
const isYes = (chosen: boolean | string): boolean => String(chosen) === "true";

/** Whoever belongs to the service at this address with all that was typed for a new account. */
export async function findCreated(address: string, typed: Typed): Promise<ServiceUserEntry | undefined> {
  const isSpecialist = isYes(typed.specialist);
  // Roles count for specialists alone; for others none are expected, whatever was chosen.
  const roleIds = isSpecialist ? [...typed.roles] : [];
  // Roles match in whatever order they come: 3 and 5 typed fit 5 and 3, but not 5 alone, as the
  // lengths differ.
  return (await latestPeople(address)).find(
    (person) =>
      searchText(person.username) === searchText(typed.email) &&
      person.fullname.includes(typed.firstName.trim()) &&
      holdsTyped(person, {
        surname: typed.surname,
        introduction: typed.introduction,
        isSpecialist,
        isServiceAdmin: isYes(typed.administrative),
        canReport: isYes(typed.reporting),
        canGenerateReportWithPID: isYes(typed.pid),
      }) &&
      person.roles?.length === roleIds.length &&
      person.roles.every(({ id }) => roleIds.includes(id)) &&
      Boolean(person.lastInvitationDate) === isYes(typed.invitation),
  );
}
