/*
 * Decides whether a person's system-wide rights allow a task, either as a yes or no or by throwing
 * a 403 refusal. Both forms for practices, and both for users, draw on one shared list, so the
 * answer and the refusal can't disagree.
 */
import type { Person, SystemRight } from "../people/people";
import { Refusal } from "../Refusal";

type Holder = Pick<Person, "rights">;

/** One of these rights is enough. */
export const hasSystemRight = ({ rights }: Holder, ...wanted: SystemRight[]): boolean =>
  wanted.some((right) => rights.includes(right));

/**
 * Without any wanted right it refuses everybody, since `some` finds nothing in an empty list.
 */
export function demandSystemRight(person: Person, ...wanted: SystemRight[]): void {
  if (!hasSystemRight(person, ...wanted)) throw new Refusal(403, "You do not have the right to do this.");
}

/** They find them, or delete them. */
export const administersCases = (person: Person): boolean =>
  hasSystemRight(person, "canAdministerSystem", "canDeleteCase");

const PRACTICES = ["canManageSystemPractices", "canAdministerSystem"] as const;

export const administersPractices = (person: Person): boolean => hasSystemRight(person, ...PRACTICES);

export const demandPracticeAdministration = (person: Person): void => demandSystemRight(person, ...PRACTICES);

const USERS = ["canManageSystemUsers", "canAdministerSystem"] as const;

/**
 * It needs nothing of a person but their rights.
 */
export const administersUsers = (person: Holder): boolean => hasSystemRight(person, ...USERS);

export const demandUserAdministration = (person: Person): void => demandSystemRight(person, ...USERS);
