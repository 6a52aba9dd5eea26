import { get } from "immutable";
import type { FieldValue, ReferralFormField } from "../records/forms/ReferralForm";
import type { Held } from "./store/fieldsOf";

type FieldOrAnswer = Held<ReferralFormField> | Held<FieldValue>;

const read = (record: object, key: string): unknown => get(record as Record<string, unknown>, key, undefined);

/** Ids and answers come as numbers or as texts; apart from that they must be the same to the letter. */
function comparable(value: unknown): unknown {
  return typeof value === "number" ? String(value) : (value ?? null);
}

function idOf(entry: FieldOrAnswer): unknown {
  const field = read(entry, "field");
  return (field && read(field, "id")) ?? read(entry, "id");
}

/** Whether a field is shown and counts, given the answers to the fields of its form. */
export function checkIfShowByDependentField(item: FieldOrAnswer, list: Iterable<FieldOrAnswer>): boolean {
  const dependent = read(item, "dependentFieldId") ? item : (read(item, "field") ?? item);
  const dependentFieldId = read(dependent, "dependentFieldId");
  if (!dependentFieldId) return true;

  for (const entry of list) {
    if (comparable(idOf(entry)) !== comparable(dependentFieldId)) continue;
    return comparable(read(entry, "value")) === comparable(read(dependent, "dependentValue"));
  }
  return false;
}
