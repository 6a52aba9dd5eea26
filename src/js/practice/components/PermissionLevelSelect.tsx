/*
 * A multiple choice of permission levels whose value stays with the caller. Levels that isExcluded
 * rules out beside those already chosen are still listed, but disabled.
 */
import type { ReactElement } from "react";
import { RequiredMirror } from "../../common/components/controls/FormField/RequiredMirror";
import { OptionSelect } from "../../common/components/controls/OptionSelect";
import { isExcluded, LEVEL_CHOICES, type PermissionLevel } from "../utils/permissionLevels";
import classes from "./PermissionLevelSelect.module.css";

type PermissionLevelSelectProps = {
  /**
   * Id of the element that names the select; the caller draws it.
   */
  labelId: string;
  levels: PermissionLevel[];
  onChange: (levels: PermissionLevel[]) => void;
};

/** What somebody is at the practice: one thing at least. */
export function PermissionLevelSelect({ labelId, levels, onChange }: PermissionLevelSelectProps): ReactElement {
  // RequiredMirror stands beside the select to carry the required state: it is told that the field
  // is unanswered while levels is empty.
  return (
    <div className={classes.select}>
      <RequiredMirror field={{ prefix: "user", id: "levels", required: true }} answered={levels.length > 0} />
      <OptionSelect
        mode="multiple"
        showSearch={false}
        aria-labelledby={labelId}
        aria-required
        placeholder="Select a permission level"
        options={LEVEL_CHOICES.map((level) => ({ value: level, label: level, disabled: isExcluded(level, levels) }))}
        value={levels}
        onChange={onChange}
      />
    </div>
  );
}
