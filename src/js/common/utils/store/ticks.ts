/** What is ticked in a list of filters. A selection that is null means everything, also what comes newly on offer. */
export function ticksOf<Value>(offered: readonly Value[], selected: Iterable<Value> | null | undefined): Value[] {
  const chosen = selected && new Set(selected);
  return offered.filter((value) => !chosen || chosen.has(value));
}

/** The other way round: as long as everything is ticked, nothing is left out. */
export function selectionOf<Value>(offered: readonly Value[], ticks: readonly Value[]): Value[] | null {
  return offered.every((value) => ticks.includes(value)) ? null : [...ticks];
}
