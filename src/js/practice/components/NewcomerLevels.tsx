/*
 * Lets the levels of a newcomer be chosen together with the right to send cases, which goes only
 * with Secretary. No choice is kept here: each change hands both values to onChange.
 */
import { type ReactElement, useId } from "react";
import { Checkbox } from "../../common/components/controls/Checkbox";
import { RequiredFlag } from "../../common/components/controls/FormField/RequiredFlag";
import type { ChosenLevels } from "../actions/PracticeActions/newcomers";
import classes from "./NewcomerLevels.module.css";
import { PermissionLevelSelect } from "./PermissionLevelSelect";

type NewcomerLevelsProps = ChosenLevels & { onChange: (chosen: ChosenLevels) => void };

/** What somebody who is added to the practice will be there. */
export function NewcomerLevels({ levels, canCreateCase, onChange }: NewcomerLevelsProps): ReactElement {
  // Ties the visible label to the select, which is named by it.
  const labelId = useId();
  // Dropping Secretary also clears canCreateCase, since the checkbox is then disabled and could
  // not be unticked. Picking Secretary again leaves it false until it is ticked anew.
  return (
    <div className={classes.levels}>
      <div id={labelId} className={classes.label}>
        Permission level
        <RequiredFlag />
      </div>
      <PermissionLevelSelect
        labelId={labelId}
        levels={levels}
        onChange={(chosen) =>
          onChange({ levels: chosen, canCreateCase: canCreateCase && chosen.includes("Secretary") })
        }
      />
      <Checkbox
        disabled={!levels.includes("Secretary")}
        checked={canCreateCase}
        onChange={({ target }) => onChange({ levels, canCreateCase: target.checked })}
      >
        Allow this user to send cases on behalf of a clinician
      </Checkbox>
    </div>
  );
}
