import { is, isList, type List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { type Persistent, patch } from "../store/persistent";
import { type Clash, isSame, type Settle, withEdits } from "../store/withEdits";
import { inAskingOrder, withLivingConditions } from "./formConditions";
import {
  type FormLayout,
  isOver,
  isPlaced,
  lowestRow,
  PLACEMENT_KEYS,
  TRACK_KEYS,
  tracksOf,
  withRows,
} from "./referralForm";

type Form = Persistent<ReferralForm>;
type Field = Persistent<ReferralFormField>;
type Fields = List<Field>;
type Place = Partial<Record<"row" | "col", number | null>>;

/** A form as others have left it, as it was when its edits began, and with these. */
type Versions = { latest: Form; stored: Form; own: Form };

const LAYOUTS: FormLayout[] = ["desktop", "mobile"];

/**
 * The latest form with whatever was edited of the stored one. No question comes to lie on another one's place, and each
 * condition can still be met. Whose layout stays is asked once, not for each row and column.
 */
export function withFormEdits(latest: Form, stored: Form | undefined, edited: Form, settle: Settle): Form {
  if (!stored || isSame(latest, stored)) return edited;
  const versions = { latest, stored, own: withStoredQuestions(edited, latest, stored) };
  const contested = new Set<FormLayout>();
  const merged = withEdits(latest, stored, versions.own, (clash) => {
    if (isOrder(clash)) return clash.theirs;
    const layout = layoutOf(clash);
    if (!layout) return settle({ ...clash, place: clash.place.map(asOnScreen) });
    const tracks = clash.place.length === 1 && longerTracks(clash, stored);
    if (!tracks) contested.add(layout);
    return tracks || clash.theirs;
  });
  const laidOut = LAYOUTS.reduce((form, layout) => {
    const whole = contested.has(layout) ? inChosenLayout(form, versions, layout, settle) : form;
    return withRoomForAll(whole, versions, layout);
  }, merged);
  return laidOut.update("fields", (fields) => inAskingOrder(withMetConditions(fields, versions)));
}

const sameIn = (form: Form, field: Field): Field | undefined =>
  form.get("fields").find((one) => one.get("id") === field.get("id"));

/** What the server adds to a new question, or keeps in another way than it was given. */
const SERVERS_OWN = ["id", "fieldKey", "type", "valueField", "cleanedName", "dependentFieldId"];
const PICTURES = ["pictureDesktop", "pictureMobile"];

const isTypedSame = (field: Field, one: Field): boolean =>
  field.every(
    (value, name) => [...SERVERS_OWN, ...PICTURES].includes(String(name)) || isSame(value, one.get(name as "name")),
  );

/** New questions get their ids when they are saved. Of a save without an answer they may be there already. */
function withStoredQuestions(edited: Form, latest: Form, stored: Form): Form {
  const added = latest.get("fields").filter((field) => !sameIn(stored, field));
  const found = new Map<string, Field>();
  for (const field of edited.get("fields")) {
    const isNew = !sameIn(stored, field) && !sameIn(latest, field);
    const same = isNew && added.find((one) => ![...found.values()].includes(one) && isTypedSame(field, one));
    if (same) found.set(String(field.get("id")), same);
  }
  if (found.size === 0) return edited;
  return edited.update("fields", (fields) =>
    fields.map((field) => {
      const awaited = found.get(String(field.get("dependentFieldId")));
      return found.get(String(field.get("id"))) ?? (awaited ? field.set("dependentFieldId", awaited.get("id")) : field);
    }),
  );
}

/**
 * Whether the server has saved what was sent and got no answer. `before`: its form until then. That it has changed tells
 * of pictures, which it keeps in another way; that it holds all that was typed tells whose change it is.
 */
export function isFormStored(latest: Form, before: Form, sent: Form): boolean {
  const own = withStoredQuestions(sent, latest, before);
  const names = ["name", ...LAYOUTS.flatMap((layout) => Object.values(TRACK_KEYS[layout]))] as const;
  const isThere = (field: Field): boolean => {
    const one = sameIn(latest, field);
    return (
      one !== undefined &&
      isTypedSame(field, one) &&
      String(field.get("dependentFieldId") ?? "") === String(one.get("dependentFieldId") ?? "")
    );
  };
  return (
    !is(latest, before) &&
    names.every((name) => isSame(own.get(name), latest.get(name))) &&
    own.get("fields").size === latest.get("fields").size &&
    own.get("fields").every(isThere)
  );
}

/** What a form calls its name is a question's prompt. */
const asOnScreen = (name: string, depth: number): string => (depth === 2 && name === "name" ? "prompt" : name);

/** Their order follows from what they wait for. */
const isOrder = ({ place, theirs }: Clash): boolean => place.at(-1) === "order" && isList(theirs);

/** Of a track list, or of a question's place: a question that was deleted is known by its prompt alone. */
function layoutOf({ place }: Clash): FormLayout | undefined {
  const keys = { 1: TRACK_KEYS, 3: PLACEMENT_KEYS }[place.length];
  return keys && LAYOUTS.find((layout) => Object.values<string>(keys[layout]).includes(place.at(-1) ?? ""));
}

/** Whoever has only added rows at the end leaves the others' as they are. */
function longerTracks({ place, theirs, own }: Clash, stored: Form): unknown {
  const listed = (tracks: unknown): string => `${tracksOf(tracks as string | null).join(" ")} `;
  const former = listed(stored.get(place[0] as "gridTemplateRows"));
  const [areTheirs, areOwn] = [theirs, own].map((tracks) => listed(tracks).startsWith(former));
  if (areTheirs && areOwn) return listed(theirs).length < listed(own).length ? own : theirs;
  return (areOwn && theirs) || (areTheirs && own);
}

const LAYOUT_NAMES = { desktop: "Layout on wide screens", mobile: "Layout on phones" };

function inChosenLayout(form: Form, { latest, stored, own }: Versions, layout: FormLayout, settle: Settle): Form {
  const [theirs, mine] = [describeLayout(latest, own, layout), describeLayout(own, latest, layout)];
  const isOwn = settle({ place: [LAYOUT_NAMES[layout]], theirs, own: mine }) === mine;
  const chosen = isOwn ? own : latest;
  const { rows, columns } = TRACK_KEYS[layout];
  const fields = form.get("fields").map((field) => {
    const placed = sameIn(stored, field) && sameIn(chosen, field);
    return placed ? patch(field, placeOf(placed, layout)) : field;
  });
  return patch(form, { fields, [rows]: chosen.get(rows), [columns]: chosen.get(columns) });
}

function placeOf(field: Field, layout: FormLayout): Place {
  return Object.fromEntries(Object.values(PLACEMENT_KEYS[layout]).map((key) => [key, field.get(key) ?? null]));
}

/** In what it differs from the other one. */
function describeLayout(form: Form, other: Form, layout: FormLayout): string {
  const { rows, columns } = TRACK_KEYS[layout];
  const { row, col, rowSpan, colSpan } = PLACEMENT_KEYS[layout];
  const tracks = [
    ["Rows", rows],
    ["Columns", columns],
  ] as const;
  const placeIn = (field: Field): string => {
    if (!isPlaced(field, layout)) return "no place";
    const size = [field.get(rowSpan) ?? 1, field.get(colSpan) ?? 1];
    return `row ${field.get(row)}, column ${field.get(col)}${size.some((span) => span > 1) ? `, over ${size.join(" × ")}` : ""}`;
  };
  return [
    ...tracks
      .filter(([, key]) => !isSame(form.get(key), other.get(key)))
      .map(([name, key]) => `${name}: ${tracksOf(form.get(key)).join(" ")}`),
    ...form
      .get("fields")
      .filter((field) => {
        const moved = sameIn(other, field);
        return moved && placeIn(moved) !== placeIn(field);
      })
      .map((field) => `${field.get("cleanedName") || field.get("name")}: ${placeIn(field)}`),
  ].join("\n");
}

/** Two designers may have put questions into the same cells: the later one goes on down to the next free ones. */
function withRoomForAll(form: Form, { latest, stored, own }: Versions, layout: FormLayout): Form {
  const { row } = PLACEMENT_KEYS[layout];
  /** Somebody has laid the one over the other on purpose. */
  const areMeant = (field: Field, other: Field): boolean =>
    [latest, own].some((one) => {
      const [first, second] = [sameIn(one, field), sameIn(one, other)];
      return first !== undefined && second !== undefined && isOver(first, second, layout);
    });
  const rankOf = (field: Field): number => {
    const theirs = sameIn(latest, field);
    const isWhereItWas = theirs && isSame(patch(field, placeOf(theirs, layout)), patch(field, placeOf(field, layout)));
    return (sameIn(stored, field) ? 0 : 2) + (isWhereItWas ? 0 : 1);
  };
  const placed: Field[] = [];
  for (const field of form.get("fields").sortBy(rankOf)) {
    if (!isPlaced(field, layout)) continue;
    const isTaken = (one: Field): boolean =>
      placed.some((other) => isOver(one, other, layout) && !(one === field && areMeant(one, other)));
    let free = field;
    while (isTaken(free)) free = free.update(row, (former) => (former ?? 0) + 1);
    placed.push(free);
  }
  const fields = form.get("fields").map((field) => placed.find((one) => one.get("id") === field.get("id")) ?? field);
  return withRows(form.set("fields", fields), layout, lowestRow(placed, layout));
}

/** Each condition follows the options that its own writer knew. */
function withMetConditions(fields: Fields, { latest, own }: Versions): Fields {
  const [theirs, mine] = [latest, own].map((form) => withLivingConditions(fields, form.get("fields")));
  return fields.map((field, index) => {
    const former = sameIn(latest, field);
    const isTheirs =
      former &&
      isSame(former.get("dependentFieldId"), field.get("dependentFieldId")) &&
      isSame(former.get("dependentValue"), field.get("dependentValue"));
    return (isTheirs ? theirs : mine)?.get(index) ?? field;
  });
}
