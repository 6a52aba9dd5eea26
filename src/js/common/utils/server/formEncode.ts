/** A request's fields; lists and nested records are allowed. */
export type RequestFields = Record<string, unknown>;

/**
 * The server's form encoding: lists as `name[]=`, nested values as `a[b]=`, an unset value as an empty field,
 * false as "false", an empty list as nothing.
 */
export function formEntries(fields: RequestFields): [string, string][] {
  return Object.entries(fields).flatMap(([name, value]) => entriesOf(name, value));
}

export function formEncode(fields: RequestFields): string {
  return new URLSearchParams(formEntries(fields)).toString();
}

function entriesOf(name: string, value: unknown): [string, string][] {
  if (value === null || value === undefined) return [[name, ""]];
  if (Array.isArray(value)) {
    // Records in a list keep their position, so that their fields stay together.
    return value.flatMap((item, index) => entriesOf(`${name}[${isRecord(item) ? index : ""}]`, item));
  }
  if (isRecord(value)) return Object.entries(value).flatMap(([key, entry]) => entriesOf(`${name}[${key}]`, entry));
  return [[name, String(value)]];
}

function isRecord(value: unknown): value is RequestFields {
  return typeof value === "object" && value !== null;
}
