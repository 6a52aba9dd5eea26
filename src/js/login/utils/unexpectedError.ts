import { failureOf } from "../../common/utils/server/http";

/** What to say when the server did not answer, or not as it should. */
export function unexpectedError(error: unknown): string {
  return `There was an unexpected error (${failureOf(error).status}). Please try again later.`;
}
