/** A file as a form brought it. */
export type Upload = { name: string; type: string; bytes: Buffer };

export function isUpload(value: unknown): value is Upload {
  return typeof value === "object" && value !== null && "bytes" in value && Buffer.isBuffer(value.bytes);
}

export type FieldValue = string | Upload | FieldValue[] | Fields;
export type Fields = { [name: string]: FieldValue };

/** Deeper names are nobody's form. */
const MAX_DEPTH = 8;

/** The client's form encoding read back: `list[]=` and `list[0][id]=` become lists, `a[b]=` a record. */
export function nestFields(entries: Iterable<[string, string | Upload]>): Fields {
  const root: Branch = new Map();
  for (const [name, value] of entries) {
    const steps = stepsOf(name);
    const last = steps.pop() ?? name;
    let branch = root;
    for (const step of steps) branch = branchAt(branch, step);
    add(branch, last, value);
  }
  return recordOf(root);
}

export function parseForm(text: string): Fields {
  return nestFields(new URLSearchParams(text));
}

/** The named fields as text; whatever else came under such a name counts as empty. */
export function texts<Name extends string>(fields: unknown, ...names: Name[]): Record<Name, string> {
  const given = (fields ?? {}) as Record<string, unknown>;
  return Object.fromEntries(names.map((name) => [name, textOf(given[name])])) as Record<Name, string>;
}

/** The texts that came under one name, however many. */
export function textList(fields: unknown, name: string): string[] {
  const given = ((fields ?? {}) as Record<string, unknown>)[name];
  return (Array.isArray(given) ? given : [given]).filter((value) => typeof value === "string");
}

/** What was chosen from a list: nothing at all comes as one empty text. */
export const choicesIn = (fields: unknown, name: string): string[] => textList(fields, name).filter(Boolean);

/** JSON from outside; nothing for what is none. */
export function jsonIn(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

function textOf(value: unknown): string {
  return typeof value === "string" ? value : "";
}

type Branch = Map<string, string | Upload | Branch>;

function stepsOf(name: string): string[] {
  const [, first, rest] = /^([^[]+)((?:\[[^[\]]*\])+)$/.exec(name) ?? [];
  if (first === undefined || rest === undefined) return [name];
  return [first, ...rest.slice(1, -1).split("][")].slice(0, MAX_DEPTH);
}

/** A name that comes again makes a list, as `list[]` does. */
function add(branch: Branch, step: string, value: string | Upload): void {
  const key = keyIn(branch, step);
  const former = branch.get(key);
  if (former === undefined) {
    branch.set(key, value);
    return;
  }
  const list: Branch = former instanceof Map ? former : new Map([["0", former]]);
  list.set(String(list.size), value);
  branch.set(key, list);
}

function branchAt(parent: Branch, step: string): Branch {
  const key = keyIn(parent, step);
  const existing = parent.get(key);
  if (existing instanceof Map) return existing;
  const branch: Branch = new Map();
  parent.set(key, branch);
  return branch;
}

/** An empty step, as in `list[]`, is the list's next place. */
function keyIn(branch: Branch, step: string): string {
  return step === "" ? String(branch.size) : step;
}

function recordOf(branch: Branch): Fields {
  // A record without a prototype: a field may be called "__proto__".
  const record: Fields = Object.create(null);
  for (const [key, value] of branch) record[key] = value instanceof Map ? settled(value) : value;
  return record;
}

function settled(branch: Branch): FieldValue {
  const isList = [...branch.keys()].every((key, position) => key === String(position));
  return isList ? Object.values(recordOf(branch)) : recordOf(branch);
}
