import type { ReactElement } from "react";
import { type ChooserEntry, entryKey } from "../utils/organisations";
import { OrganisationName } from "./OrganisationName";
import classes from "./OrganisationTiles.module.css";

export type OrganisationChoice = {
  entries: ChooserEntry[];
  chosen: ChooserEntry | null;
  onChoose: (entry: ChooserEntry) => void;
};

export function OrganisationTiles({ entries, chosen, onChoose }: OrganisationChoice): ReactElement {
  return (
    <div role="radiogroup" aria-label="Organisation" className={classes.tiles}>
      {entries.map((entry) => (
        <label key={entryKey(entry)} className={classes.tile}>
          <input type="radio" name="organisation" checked={entry === chosen} onChange={() => onChoose(entry)} />
          <OrganisationName {...entry} />
        </label>
      ))}
    </div>
  );
}
