/** What holds from a day on, until something else does; by what it belongs to. Days are "YYYY-MM-DD". */
export class Timelines<Key, Value> {
  readonly #lines = new Map<Key, Map<string, Value>>();

  set(key: Key, day: string, value: Value): void {
    const line = this.#lines.get(key) ?? new Map<string, Value>();
    this.#lines.set(key, line.set(day, value));
  }

  on(key: Key, day: string): Value | undefined {
    const line = this.#lines.get(key);
    const latest = [...(line?.keys() ?? [])].toSorted().findLast((from) => from <= day);
    return latest === undefined ? undefined : line?.get(latest);
  }
}
