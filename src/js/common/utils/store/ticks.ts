import type { Id } from "../../records/people/UserRecord";

/** What is ticked in a list of filters. A selection that is null means everything, also what comes newly on offer. */
export function ticksOf<Value>(offered: readonly Value[], selected: Iterable<Value> | null | undefined): Value[] {
  const chosen = selected && new Set(selected);
  return offered.filter((value) => !chosen || chosen.has(value));
}

/** The other way round: as long as everything is ticked, nothing is left out. */
export function selectionOf<Value>(offered: readonly Value[], ticks: readonly Value[]): Value[] | null {
  return offered.every((value) => ticks.includes(value)) ? null : [...ticks];
}

type Choices = Record<string, object[]>;
type Selected<Offered> = { [Kind in keyof Offered]?: Id[] | null };

/**
 * What a list can be narrowed to by its latest answer. What is new there comes ticked: whoever has left others out would
 * never see its cases. Those stay on offer, and so left out when they come back. `ticks`: the selections that have grown.
 */
export function offerAnew<Offered extends Choices>(
  former: Offered,
  latest: Offered,
  selected: Selected<Offered>,
  idOf = (choice: Offered[keyof Offered][number]): Id => (choice as { id: Id }).id,
): { offered: Offered; ticks: Selected<Offered> | null } {
  const offered: Choices = { ...latest };
  const ticks: Selected<Choices> = {};
  for (const [kind, choices] of Object.entries(former)) {
    const ticked = selected[kind];
    if (!ticked) continue;
    const known = choices.map(idOf);
    const added = latest[kind]?.filter((choice) => !known.includes(idOf(choice))) ?? [];
    offered[kind] = [...choices, ...added];
    if (added.length > 0) ticks[kind] = [...ticked, ...added.map(idOf)];
  }
  const hasGrown = Object.keys(ticks).length > 0;
  return { offered: offered as Offered, ticks: hasGrown ? (ticks as Selected<Offered>) : null };
}
