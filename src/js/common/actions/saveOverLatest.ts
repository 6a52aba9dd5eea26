import { failureOf, type RequestOptions } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import type { HandlerContext } from "../utils/store/buildActions";
import { attempt, type FailureText } from "./attempt";
import type { Labels } from "./describeClash";
import { overLatest } from "./overLatest";

/** Another version after each change. */
type Versioned = { version?: number | null };

type Saving<Stored extends Versioned, Value, Answer> = {
  /** The record as the page has it by now. */
  latest: Stored;
  /** What is edited of a record. */
  editedOf: (record: Stored) => Value;
  /** The same as it was when its edits began. */
  stored: Value;
  edited: Value;
  /** With `since` it undoes nothing that others have saved meanwhile. */
  send: (value: Value, since: RequestOptions) => Promise<Answer>;
  failure?: FailureText;
  labels?: Labels;
};

const OUTDATED = 412;

/**
 * For records whose server refuses a change of an outdated version, and answers with what it has by now. That is brought
 * together with what was edited, as `overLatest` does it, and sent again. Nothing comes back when it was not saved.
 */
export async function saveOverLatest<Stored extends Versioned, Value, Answer>(
  context: Pick<HandlerContext, "dispatch">,
  { latest, editedOf, stored, edited, send, failure, labels }: Saving<Stored, Value, Answer>,
): Promise<Answer | undefined> {
  const value = await overLatest(context, { fetch: async () => editedOf(latest), stored, edited, labels });
  if (value === undefined) return undefined;
  const outcome = await attempt(
    context,
    async () => {
      try {
        return { answer: mustSucceed(await send(value, sinceVersion(latest))) };
      } catch (error) {
        const { status, answer } = failureOf(error);
        if (status === OUTDATED && answer instanceof Object) return { newer: answer as Stored };
        throw error;
      }
    },
    failure,
  );
  if (!outcome?.newer) return outcome?.answer;
  const next = { latest: outcome.newer, stored: editedOf(latest), edited: value };
  return saveOverLatest(context, { ...next, editedOf, send, failure, labels });
}

const sinceVersion = ({ version }: Versioned): RequestOptions =>
  typeof version === "number" ? { headers: { "If-Match": `"${version}"` } } : {};
