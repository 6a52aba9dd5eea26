import type { List } from "immutable";
import type { FieldKind, ReferralFormField } from "../../records/forms/ReferralForm";
import type { Persistent } from "../store/persistent";
import { optionsOf } from "./referralForm";

type Field = Persistent<ReferralFormField>;
type Fields = List<Field>;

/** They have one answer out of a few, for which another question can wait. */
const AWAITED_KINDS: readonly FieldKind[] = ["Radios", "Select"];

const isAwaitable = (field: Field): boolean => AWAITED_KINDS.includes(field.get("componentType"));

/** The field whose answer decides whether this one is shown. Its id may be noted as a text. */
export function awaitedBy(field: Field, fields: Fields): Field | undefined {
  const id = field.get("dependentFieldId");
  return id ? fields.find((other) => String(other.get("id")) === String(id)) : undefined;
}

/** Those for which the field can wait, or does already: fields that wait for each other would never be shown. */
export function awaitableFor(field: Field, fields: Fields): Fields {
  const isWaitingForIt = (other: Field): boolean => {
    const seen = new Set<Field>();
    let awaited: Field | undefined = other;
    while (awaited && !seen.has(awaited)) {
      if (awaited.get("id") === field.get("id")) return true;
      seen.add(awaited);
      awaited = awaitedBy(awaited, fields);
    }
    return false;
  };
  const present = awaitedBy(field, fields);
  return fields.filter((other) => other === present || (isAwaitable(other) && !isWaitingForIt(other)));
}

/**
 * A condition follows its option to a new name. When the option has gone, or its field, or that has become another kind,
 * the condition falls: the question would stay hidden for good. `before`: the fields while every condition could be met.
 */
export function withLivingConditions(fields: Fields, before: Fields): Fields {
  if (fields === before) return fields;
  return fields.map((field) => {
    const value = field.get("dependentValue");
    const [awaited, former] = [awaitedBy(field, fields), awaitedBy(field, before)];
    if (!field.get("dependentFieldId") || (awaited && awaited === former)) return field;
    const option =
      awaited && isAwaitable(awaited)
        ? followed(String(value ?? ""), optionsOf(former?.get("description")), optionsOf(awaited.get("description")))
        : undefined;
    if (option === undefined) return field.merge({ dependentFieldId: null, dependentValue: null }) as Field;
    return option === value ? field : field.set("dependentValue", option);
  });
}

/** What the option is called now: it has the place that it had between the same two others. */
function followed(option: string, before: string[], after: string[]): string | undefined {
  if (after.includes(option)) return option;
  const place = before.indexOf(option);
  if (place < 0) return undefined;
  const isKept = (one: string): boolean => before.includes(one) && after.includes(one);
  const last = before.slice(0, place).findLast(isKept);
  const changedAfter = (options: string[]): string[] => {
    const rest = options.slice(last === undefined ? 0 : options.indexOf(last) + 1);
    const end = rest.findIndex(isKept);
    return end < 0 ? rest : rest.slice(0, end);
  };
  const [lost, added] = [changedAfter(before), changedAfter(after)];
  const name = added[lost.indexOf(option)];
  return lost.length === added.length && name?.trim() ? name : undefined;
}

/** Patients are asked one question after the other: first the awaited one, then those that wait, the closing text last. */
export function inAskingOrder(fields: Fields): Fields {
  const asked = new Set<Field>();
  const waiting = new Set<Field>();
  const ask = (field: Field): void => {
    asked.add(field);
    waiting.delete(field);
    for (const other of waiting) if (awaitedBy(other, fields) === field) ask(other);
  };
  for (const field of fields) {
    const awaited = awaitedBy(field, fields);
    if (awaited && !asked.has(awaited)) waiting.add(field);
    else ask(field);
  }
  const isClosing = (field: Field): boolean => field.get("componentType") === "ThankPageText";
  const all = [...asked, ...waiting];
  const order = [...all.filter((field) => !isClosing(field)), ...all.filter(isClosing)];
  return fields.map((field, index) => order[index] ?? field);
}
