import { failureOf, type RequestOptions } from "../utils/http";

const OUTDATED = 412;

export const CHANGED_MEANWHILE =
  "Somebody else has saved changes meanwhile. They are in the form now, and what you have typed is still there: please check it and save again.";

/** A change that is sent with this undoes nothing that others have saved since its version. */
export const sinceVersion = (version: number | null | undefined): RequestOptions =>
  typeof version === "number" ? { headers: { "If-Match": `"${version}"` } } : {};

/** What the server has by now, where it has refused a change for that. */
export function storedMeanwhile<Stored>(error: unknown): Stored | undefined {
  const { status, answer } = failureOf(error);
  return status === OUTDATED && answer instanceof Object ? (answer as Stored) : undefined;
}
