import { failureOf, type RequestOptions } from "../utils/server/http";
import { type FailureText, notCompleted, wordOn } from "./attempt";

const OUTDATED = 412;

const CHANGED_MEANWHILE =
  "Somebody else has saved changes meanwhile. They are in the form now, and what you have typed is still there: please check it and save again.";

/** A change that is sent with this undoes nothing that others have saved since its version. */
export const sinceVersion = (version: number | null | undefined): RequestOptions =>
  typeof version === "number" ? { headers: { "If-Match": `"${version}"` } } : {};

/** Where the server has refused a change for that, `show` brings what it has by now into the form. */
export function changedMeanwhile<Stored>(
  show: (stored: Stored) => unknown,
  otherwise: FailureText = notCompleted,
): FailureText {
  return (error) => {
    const { status, answer } = failureOf(error);
    if (status !== OUTDATED || !(answer instanceof Object)) return wordOn(error, otherwise);
    show(answer as Stored);
    return CHANGED_MEANWHILE;
  };
}
