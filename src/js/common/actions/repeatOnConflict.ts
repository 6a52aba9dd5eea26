import { failureOf } from "../utils/http";

/** HTTP 409: the server is still at work on something that stands in the way. What failed is tried again later. */
export function repeatOnConflict(error: unknown, delay: number, repeat: () => void): void {
  if (failureOf(error).status === 409) setTimeout(repeat, delay);
}
