/** What shared actions may expect of the page that runs them, whichever it is. */
export type Ability =
  /** `ui.view` names the one view that is shown. Without it, the slices of the views give way to each other. */
  | "namedViews"
  /** Referrers begin and follow their own cases here: in the new-case view at "/live", in lists, with counters. */
  | "ownCases";

let abilities: readonly Ability[] = [];

/** For the page's start. */
export function registerAbilities(own: readonly Ability[]): void {
  abilities = own;
}

export function pageHas(ability: Ability): boolean {
  return abilities.includes(ability);
}
