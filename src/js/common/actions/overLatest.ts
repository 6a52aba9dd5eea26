import { isList, isMap } from "immutable";
import type { WorkingHours } from "../records/services/ScheduleEntry";
import type { HandlerContext } from "../utils/store/buildActions";
import type { Persistent } from "../utils/store/persistent";
import { type Clash, isSame, withEdits } from "../utils/store/withEdits";
import { humanise } from "../utils/texts/humanise";
import { html, type Markup } from "../utils/texts/markup";
import { hoursText } from "../utils/times/workingTime";
import { attempt, type FailureText } from "./attempt";
import { prompted } from "./prompted";

/** What screens call the fields, where a name doesn't tell; those that tell nothing are empty. */
type Labels = Record<string, string>;

type Edits<Value> = {
  /** Asks for the record as others have left it. */
  fetch: () => Promise<Value>;
  /** As it was when its edits began. */
  stored: Value | undefined;
  edited: Value;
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
  { fetch, stored, edited, failure, labels = {} }: Edits<Value>,
): Promise<Value | undefined> {
  const choices: { clash: Clash; isOwn: boolean }[] = [];
  // While somebody chooses, others go on.
  for (;;) {
    const latest = await attempt(context, fetch, failure);
    if (latest === undefined) return undefined;
    const open: Clash[] = [];
    const value = withEdits(latest, stored, edited, (clash) => {
      const choice = choices.find((one) => isSameClash(one.clash, clash));
      if (!choice) open.push(clash);
      return choice?.isOwn === false ? clash.theirs : clash.own;
    });
    if (open.length === 0) return value;
    for (const clash of open) {
      const isOwn = await prompted(context, {
        title: "Somebody else has changed this, too",
        message: describe(clash, labels),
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

function describe({ place, theirs, own }: Clash, labels: Labels): Markup {
  const textOfName = (name: string) => (/^[a-z]+([A-Z][a-z]*)*$/.test(name) ? humanise(name) : name);
  const names = place.map((name) => labels[name] ?? textOfName(name)).filter(Boolean);
  const isSecret = /pwd|password|pin$|secret/i.test(place.at(-1) ?? "");
  const [saved, typed] = isSecret ? ["changed", "changed"] : [textOf(theirs), textOf(own)];
  return html`<p><b>${names.join(", ")}</b></p><p>Theirs: ${saved}</p><p>Yours: ${typed}</p>`;
}

/** A stored value in a few words. */
function textOf(value: unknown): string {
  if (typeof value === "boolean") return value ? "Yes" : "No";
  if (isList(value)) return value.map(textOf).join(", ") || NOTHING;
  if (areHours(value)) return hoursText(value.toJS());
  if (isMap(value)) return textOf(value.get("name") ?? value.get("fullName") ?? value.valueSeq().map(textOf).toList());
  return String(value ?? "") || NOTHING;
}

const areHours = (value: unknown): value is Persistent<WorkingHours> =>
  isMap(value) && typeof value.get("workingHourFromMins") === "number";

const NOTHING = "nothing";
