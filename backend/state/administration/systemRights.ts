import type { Person, SystemRight } from "../people/people";
import { Refusal } from "../Refusal";

/** One of these rights is enough. */
export function demandSystemRight({ rights }: Person, ...wanted: SystemRight[]): void {
  if (!wanted.some((right) => rights.includes(right))) throw new Refusal(403, "You do not have the right to do this.");
}
