import type { HandlerContext } from "../utils/store/buildActions";
import { type Clash, isSame, type Settle, withEdits } from "../utils/store/withEdits";
import { attempt, type FailureText } from "./attempt";
import { describeClash, type Labels } from "./describeClash";
import { prompted } from "./prompted";

type Edits<Value> = {
  /** Asks for the record as others have left it; nothing when it has gone. */
  fetch: () => Promise<Value | undefined>;
  /** As it was when its edits began. */
  stored: Value | undefined;
  edited: Value;
  /** For a record with rules of its own. */
  merge?: (latest: Value, stored: Value | undefined, edited: Value, settle: Settle) => Value;
  failure?: FailureText;
  labels?: Labels;
};

/**
 * What to save of a record that others change, too: the latest one, and over it whatever was edited here. Where somebody
 * else has changed the same to something else, the user sees both and chooses. Nothing, if they would rather go back to
 * what they have typed, or if the latest one could not be fetched.
 */
export async function overLatest<Value>(
  context: Pick<HandlerContext, "dispatch">,
  { fetch, stored, edited, merge = withEdits, failure, labels }: Edits<Value>,
): Promise<Value | undefined> {
  const choices: { clash: Clash; isOwn: boolean }[] = [];
  // While somebody chooses, others go on.
  for (;;) {
    const latest = await attempt(context, fetch, failure);
    if (latest === undefined) return undefined;
    const open: Clash[] = [];
    const value = merge(latest, stored, edited, (clash) => {
      const choice = choices.find((one) => isSameClash(one.clash, clash));
      if (!choice) open.push(clash);
      return choice?.isOwn === false ? clash.theirs : clash.own;
    });
    if (open.length === 0) return value;
    for (const [index, clash] of open.entries()) {
      const isOwn = await prompted(context, {
        title: "Somebody else has changed this, too",
        message: describeClash(clash, labels, open.length > 1 ? `${index + 1} of ${open.length}` : ""),
        options: [
          { value: false, label: "Keep theirs" },
          { value: true, label: "Save mine" },
        ],
        cancelLabel: "Back",
      });
      if (typeof isOwn !== "boolean") return undefined;
      choices.push({ clash, isOwn });
    }
  }
}

const isSameClash = (one: Clash, other: Clash): boolean =>
  one.place.join("\n") === other.place.join("\n") && isSame(one.theirs, other.theirs);
