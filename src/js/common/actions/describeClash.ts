import { isList, isMap } from "immutable";
import type { WorkingHours } from "../records/services/ScheduleEntry";
import type { Persistent } from "../utils/store/persistent";
import type { Clash } from "../utils/store/withEdits";
import { humanise } from "../utils/texts/humanise";
import { html, type Markup } from "../utils/texts/markup";
import { hoursText } from "../utils/times/workingTime";
import classes from "./describeClash.module.css";

/**
 * What screens call the fields, where a name doesn't tell; those that tell nothing are empty. Also what they call a
 * value, under both: "parentCcg 3".
 */
export type Labels = Record<string, string>;

/** Both sides of what two people have changed. `count`: which of several this is. */
export function describeClash({ place, theirs, own }: Clash, labels: Labels = {}, count = ""): Markup {
  const names = place.map((name) => labels[name] ?? nameOf(name)).filter(Boolean);
  const isSecret = /pwd|password|pin$|secret|apikey/i.test(place.at(-1) ?? "");
  const isWhole = isMap(theirs) || isMap(own);
  const wordsOf = (value: unknown): string => {
    if (isWhole) return value === undefined ? "Deleted" : "Changed";
    return isSecret ? "Another one, which is not shown" : (labels[`${place.at(-1)} ${value}`] ?? textOf(value));
  };
  const side = (whose: string, value: unknown): Markup => html`<div><dt>${whose}</dt><dd>${wordsOf(value)}</dd></div>`;
  const heading = html`<p><strong>${names.join(": ")}</strong> <span>${count}</span></p>`;
  return html`<div class="${classes.clash}">${heading}<dl>${side("Theirs", theirs)}${side("Yours", own)}</dl></div>`;
}

/** A field's name is written as a key, that of an item as a person has written it. */
const nameOf = (name: string): string => (/^[a-z]+([A-Z][a-z]*)*$/.test(name) ? humanise(name) : unformatted(name));

/** A stored value in a few words. */
function textOf(value: unknown): string {
  if (typeof value === "boolean") return value ? "Yes" : "No";
  if (isList(value)) return value.map(textOf).join("\n") || EMPTY;
  if (areHours(value)) return hoursText(value.toJS());
  if (isMap(value)) return textOf(value.get("name") ?? value.get("fullName") ?? value.valueSeq().map(textOf).toList());
  return unformatted(String(value ?? "")) || EMPTY;
}

const areHours = (value: unknown): value is Persistent<WorkingHours> =>
  isMap(value) && typeof value.get("workingHourFromMins") === "number";

const EMPTY = "Left empty";

/** Prompts and explanations are rich text. */
function unformatted(text: string): string {
  if (!/<\/?[a-z]/i.test(text)) return text;
  return new DOMParser().parseFromString(text, "text/html").body.textContent.trim();
}
