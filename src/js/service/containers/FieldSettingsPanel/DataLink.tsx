import { Select } from "antd";
import type { List } from "immutable";
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/LabelledField";
import type { ReferralFormField } from "../../../common/records/ReferralForm";
import type { Persistent } from "../../../common/utils/persistent";
import classes from "./FieldSettingsPanel.module.css";

type Field = Persistent<ReferralFormField>;

type DataLinkProps = {
  field: Field;
  fields: List<Field>;
  templateKeys: Iterable<string>;
  onChange: (changes: Partial<ReferralFormField>) => void;
};

/** What a field's first answer is taken from; each key fills one field. */
export function DataLink({ field, fields, templateKeys, onChange }: DataLinkProps): ReactElement {
  const used = fields.map((other) => other.get("thirdPartyDataKey")).toSet();
  const value = field.get("thirdPartyDataKey") ?? "";
  return (
    <div>
      <LabelledField label="Link to EeRS field">
        {(id) => (
          <Select<string | undefined>
            id={id}
            className={classes.link}
            showSearch={{ optionFilterProp: "label" }}
            virtual={false}
            allowClear={value !== ""}
            value={value}
            options={[
              { value: "", label: "- Please select -" },
              ...[...templateKeys].filter((key) => !used.has(key)).map((key) => ({ value: key, label: key })),
            ]}
            // It scrolls with the panel.
            getPopupContainer={(trigger) => trigger.parentElement}
            onChange={(key) => onChange({ thirdPartyDataKey: key ?? null })}
          />
        )}
      </LabelledField>
      <p className={classes.note}>For fields using the EeRS API data</p>
    </div>
  );
}
