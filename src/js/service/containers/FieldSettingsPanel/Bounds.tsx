/*
 * Edits the smallest and largest value of a form field, shown as steppers for a file upload and as
 * text fields otherwise. Each change is reported at once through onChange, with the field itself
 * held by the parent. The two bounds are brought into order only when the focus leaves one of
 * them.
 */
import { type ChangeEvent, type FocusEvent, type ReactElement, useState } from "react";
import { isBegunNumber, isNumber, NO_NUMBER } from "../../../common/components/controls/FormField/numberText";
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
    // An upload's bound that is unset or zero counts as one file here; a number's bounds are taken
    // as they are, and an unset one has nothing to contradict.
    const [least, most] = isUpload ? [lowest || 1, highest || 1] : [lowest, highest];
    // The bounds may be texts, which would compare letter by letter: "10" comes before "9", so a
    // wrong order would be missed without Number.
    if (isSet(least) && isSet(most) && Number(least) > Number(most)) {
      // With a minimum of 10 and a maximum of 9, leaving the minimum raises the maximum to 10, and
      // leaving the maximum lowers the minimum to 9.
      onChange(left === "numericValueMin" ? { numericValueMax: least } : { numericValueMin: most });
    }
  }
  // Settling waits for the blur because half-typed numbers mislead: with a minimum of 5, typing 12
  // as maximum passes through 1, which would pull the minimum down.
  const leaving = (key: BoundKey) => ({
    onBlur({ currentTarget, relatedTarget }: FocusEvent): void {
      // The handler sits on the wrapper, where blurs from within arrive too. Moving between a
      // stepper's parts stays inside and is ignored; if nothing gains the focus, relatedTarget is
      // null and the bound is settled.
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
        <div key={key} {...leaving(key)}>
          <Bound label={label} value={field.get(key) || ""} onChange={(value) => onChange({ [key]: value })} />
        </div>
      ))}
    </div>
  );
}

type BoundProps = { label: string; value: number | string; onChange: (value: string) => void };

/**
 * What is no number stays in the field until it is mended, and bounds nothing. The browser's own number field would drop
 * a comma without a word: 6,5 would be 65.
 */
function Bound({ label, value, onChange }: BoundProps): ReactElement {
  // Holds the typed text while it can't be read as a number, and null while the parent's value is
  // shown. An error appears unless the text may still become a number.
  const [unread, setUnread] = useState<string | null>(null);
  function read({ target }: ChangeEvent<HTMLInputElement>): void {
    const text = target.value.trim();
    // An emptied field is a valid answer: it removes the bound.
    const isRead = text === "" || isNumber(text);
    setUnread(isRead ? null : target.value);
    // Unreadable text clears the bound in the parent, so an earlier number does not go on applying
    // while the field shows something else.
    onChange(isRead ? text : "");
  }
  return (
    <LabelledField label={label} error={unread !== null && !isBegunNumber(unread.trim()) && NO_NUMBER}>
      {(id) => <TextBox id={id} value={unread ?? value} onChange={read} />}
    </LabelledField>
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

/**
 * Number turns both an empty text and null into 0, so these are ruled out first; undefined and
 * other text become NaN and fail the finite check.
 */
const isSet = (bound: number | string | null | undefined): bound is number | string =>
  bound !== "" && bound !== null && Number.isFinite(Number(bound));
