/** The selection without the value, or with it at the end. */
export function toggled<Value>(selected: readonly Value[], value: Value): Value[] {
  return selected.includes(value) ? selected.filter((item) => item !== value) : [...selected, value];
}
