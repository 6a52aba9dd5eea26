import type { FocusEvent, ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import type { ReferralFormField } from "../../../common/records/forms/ReferralForm";
import type { Persistent } from "../../../common/utils/store/persistent";
import classes from "./FieldSettingsPanel.module.css";
import { SteppedNumber } from "./SteppedNumber";

type BoundKey = "numericValueMin" | "numericValueMax";

type BoundsProps = {
  field: Persistent<ReferralFormField>;
  onChange: (changes: Partial<ReferralFormField>) => void;
};

/** Between which numbers an answer lies, or how many files it has. */
export function Bounds({ field, onChange }: BoundsProps): ReactElement {
  const [lowest, highest] = [field.get("numericValueMin"), field.get("numericValueMax")];
  const isUpload = field.get("componentType") === "FileUpload";

  /** Nobody could answer between a minimum and a lower maximum: whichever was left is meant, and the other follows. */
  function settle(left: BoundKey): void {
    const [least, most] = isUpload ? [lowest || 1, highest || 1] : [lowest, highest];
    if (isNumber(least) && isNumber(most) && Number(least) > Number(most)) {
      onChange(left === "numericValueMin" ? { numericValueMax: least } : { numericValueMin: most });
    }
  }
  const leaving = (key: BoundKey) => ({
    onBlur({ currentTarget, relatedTarget }: FocusEvent): void {
      if (!currentTarget.contains(relatedTarget)) settle(key);
    },
  });

  if (isUpload) {
    return (
      <>
        {UPLOAD_BOUNDS.map(([key, label]) => (
          <div key={key} {...leaving(key)}>
            <SteppedNumber
              label={label}
              value={field.get(key)}
              less={{ name: "One file less", icon: "minus" }}
              more={{ name: "One file more", icon: "plus" }}
              onChange={(value) => onChange({ [key]: value })}
            />
          </div>
        ))}
      </>
    );
  }
  return (
    <div className={classes.pair}>
      {NUMBER_BOUNDS.map(([key, label]) => (
        <LabelledField key={key} label={label}>
          {(id) => (
            <TextBox
              id={id}
              type="number"
              step="any"
              value={field.get(key) || ""}
              onChange={({ target }) => onChange({ [key]: target.value })}
              {...leaving(key)}
            />
          )}
        </LabelledField>
      ))}
    </div>
  );
}

const NUMBER_BOUNDS = [
  ["numericValueMin", "Min Value"],
  ["numericValueMax", "Max Value"],
] as const;

const UPLOAD_BOUNDS = [
  ["numericValueMin", "Minimum Number of Uploadable Files"],
  ["numericValueMax", "Maximum Number of Uploadable Files"],
] as const;

const isNumber = (bound: number | string | null | undefined): bound is number | string =>
  bound !== "" && bound !== null && Number.isFinite(Number(bound));
