/*
 * Renders a searchable dropdown that ties a form field to one key of the e-RS data, or to none. A
 * choice goes back through `onChange` as a change of `thirdPartyDataKey`, and clearing the box,
 * which yields undefined, is passed on as null. The parent builds a new `keys` list at each
 * render, so a comparison by identity would find the props different each time; hence
 * `haveEqualProps`.
 */
import { Select } from "antd";
import type { List } from "immutable";
import { memo, type ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import type { ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { haveEqualProps } from "../../../common/utils/store/haveEqualProps";
import { SEARCHED_BY_LABEL } from "../../../common/utils/texts/searchText";
import classes from "./FieldSettingsPanel.module.css";

type DataLinkProps = {
  /**
   * Empty for a field without a link, which matches the "- Please select -" option and hides the
   * clear button.
   */
  value: string;
  /** Those that no field is linked to yet. */
  keys: List<string>;
  onChange: (changes: Partial<ReferralFormField>) => void;
};

/** What a field's first answer is taken from; each key fills one field. */
export const DataLink = memo(function DataLink({ value, keys, onChange }: DataLinkProps): ReactElement {
  return (
    <div>
      <LabelledField label="Link to EeRS field">
        {(id) => (
          <Select<string | undefined>
            id={id}
            className={classes.link}
            showSearch={SEARCHED_BY_LABEL}
            virtual={false}
            allowClear={value !== ""}
            value={value}
            options={[{ value: "", label: "- Please select -" }, ...keys.map((key) => ({ value: key, label: key }))]}
            // It scrolls with the panel.
            getPopupContainer={(trigger) => trigger.parentElement}
            onChange={(key) => onChange({ thirdPartyDataKey: key ?? null })}
          />
        )}
      </LabelledField>
      <p className={classes.note}>For fields using the EeRS API data</p>
    </div>
  );
}, haveEqualProps);
