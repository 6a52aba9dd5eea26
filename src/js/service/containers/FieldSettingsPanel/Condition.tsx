/*
 * Lets a form field depend on another question's answer, with one select for the question and one
 * for the answer awaited. Both choices are stored on the field through onChange, and the options
 * of the second are read from the description of the question chosen in the first. Until such a
 * question is found, the second select is disabled.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import type { ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { awaitableFor, awaitedBy } from "../../../common/utils/cases/formConditions";
import { promptText } from "../../../common/utils/cases/promptText";
import { optionsOf } from "../../../common/utils/cases/referralForm";
import type { Persistent } from "../../../common/utils/store/persistent";

type Field = Persistent<ReferralFormField>;

type ConditionProps = {
  field: Field;
  /**
   * Searched both for the question awaited now and for those that could be awaited instead.
   */
  fields: List<Field>;
  onChange: (changes: Partial<ReferralFormField>) => void;
};

/** Another question's answer, without which this one is not asked. */
export function Condition({ field, fields, onChange }: ConditionProps): ReactElement {
  const awaited = awaitedBy(field, fields);
  // An unset answer becomes an empty text, which is put before the options as a blank one unless
  // they contain it.
  const value = field.get("dependentValue") ?? "";
  const options = optionsOf(awaited?.get("description"));

  function waitFor(id: string): void {
    // A select hands back text, so the ids are compared as text.
    const chosen = fields.find((other) => String(other.get("id")) === id);
    // Both go out in one change, because the old answer belonged to the old question and may not
    // exist in the new one. If the new question offers Yes and No, Yes is stored without a further
    // press; without any option it is null.
    onChange({ dependentFieldId: id, dependentValue: optionsOf(chosen?.get("description"))[0] ?? null });
  }

  return (
    <>
      <LabelledField label="Dependent field">
        {(id) => (
          <PlainSelect
            id={id}
            value={String(field.get("dependentFieldId") ?? "")}
            options={[
              { value: "", label: "- Please select -" },
              ...awaitableFor(field, fields).map((other) => ({
                value: String(other.get("id")),
                label: promptText(other),
              })),
            ]}
            onChange={waitFor}
          />
        )}
      </LabelledField>
      <LabelledField label="Dependent value">
        {(id) => (
          <PlainSelect
            id={id}
            disabled={!awaited}
            value={value}
            // An older form may wait for an option that has gone: the first one would seem to be chosen.
            options={(options.includes(value) ? options : [value, ...options]).map((option) => ({
              value: option,
              label: option,
            }))}
            onChange={(dependentValue) => onChange({ dependentValue })}
          />
        )}
      </LabelledField>
    </>
  );
}
