import { failureOf } from "../utils/server/http";
import { mustSucceed, Refusal } from "../utils/server/mustSucceed";
import { reportFailure } from "./attempt";
import { isLost } from "./lostAnswers";

/**
 * For what a request makes: without an answer it may be there all the same, and the next try is refused because of it.
 * `find` looks for one that has everything that was typed; once found, it counts as made.
 */
export async function madeOrFound<Answer>(
  make: () => Promise<Answer>,
  find: () => Promise<Answer | undefined>,
): Promise<Answer> {
  try {
    return mustSucceed(await make());
  } catch (error) {
    const mayBeThere = isLost(error) || error instanceof Refusal || failureOf(error).status === 409;
    const found = mayBeThere && (await find().catch(reportFailure));
    if (!found) throw error;
    reportFailure(error);
    return found;
  }
}

/** Whether the record has all of these fields. Blanks around a text don't count, nor what was left empty. */
export function holdsTyped<Fields extends object>(record: Fields, typed: Partial<Fields>): boolean {
  const told = (value: unknown): unknown => (typeof value === "string" ? value.trim() : value) || undefined;
  return Object.entries(typed).every(([name, value]) => told(value) === told(record[name as keyof Fields]));
}
