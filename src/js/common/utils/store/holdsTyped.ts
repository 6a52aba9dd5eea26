/** Whether the record has all of these fields. Blanks around a text don't count, nor what was left empty. */
export function holdsTyped<Fields extends object>(record: Fields, typed: Partial<Fields>): boolean {
  const told = (value: unknown): unknown => (typeof value === "string" ? value.trim() : value) || undefined;
  return Object.entries(typed).every(([name, value]) => told(value) === told(record[name as keyof Fields]));
}
