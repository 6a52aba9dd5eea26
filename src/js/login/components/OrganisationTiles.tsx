/*
 * Shows the organisations as radio tiles. It keeps no choice of its own: a click reports the key
 * through onChoose, and a tile is checked once the parent hands that key back.
 */
import type { ReactElement } from "react";
import { type ChooserEntry, entryKey } from "../utils/organisations";
import { OrganisationName } from "./OrganisationName";
import classes from "./OrganisationTiles.module.css";

export type OrganisationChoice = {
  entries: ChooserEntry[];
  /**
   * Null as long as nothing is chosen.
   */
  chosenKey: string | null;
  onChoose: (key: string) => void;
};

export function OrganisationTiles({ entries, chosenKey, onChoose }: OrganisationChoice): ReactElement {
  return (
    <div role="radiogroup" aria-label="Organisation" className={classes.tiles}>
      {entries.map((entry) => {
        // The key identifies the tile for React and is also the value reported, so two entries
        // must not share one.
        const key = entryKey(entry);
        return (
          <label key={key} className={classes.tile}>
            <input type="radio" name="organisation" checked={key === chosenKey} onChange={() => onChoose(key)} />
            <OrganisationName {...entry} />
          </label>
        );
      })}
    </div>
  );
}
