/*
 * Edits the selected hospital in a form that keeps typed values apart from the stored record. Each
 * control passes its change to `type`, and saving sends the fields along with the stored values
 * they started from. The form is settled only once the save action reports success, so a failed
 * save leaves the typed values in place.
 */
import { Radio } from "antd";
import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { FieldGroup } from "../../common/components/controls/FieldGroup";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { SelectField } from "../../common/components/controls/SelectField";
import { TextBox } from "../../common/components/controls/TextBox";
import { OrganisationEditor } from "../../common/components/people/OrganisationEditor";
import type { HospitalRecord } from "../../common/records/administration/HospitalRecord";
import type { Id } from "../../common/records/people/UserRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { centred } from "../../common/utils/texts/markup";
import { useTypedOver } from "../../common/utils/typing/useTypedOver";
import { HospitalManagementActions } from "../actions/HospitalManagementActions";
import { getEditingDataBySelectedItem } from "../utils/getEditingDataBySelectedItem";

const YES_OR_NO = [
  { value: true, label: "Yes" },
  { value: false, label: "No" },
];

type HospitalConfigurationPanelProps = {
  selectedItem: Persistent<HospitalRecord>;
  /** To which it can belong. */
  ccgs: { id: Id; name: string }[];
  dispatch: Dispatch;
};

/** All that the system's administrators set of a hospital. */
export function HospitalConfigurationPanel(props: HospitalConfigurationPanelProps): ReactElement {
  const { selectedItem: hospital, ccgs, dispatch } = props;
  // The save action builds its bodies with the same getEditingDataBySelectedItem, so the form and
  // those bodies have the same fields. A field that is to be edited has to be added there, too.
  const form = useTypedOver(hospital.get("id"), getEditingDataBySelectedItem(hospital));
  const { fields, stored, type, settle } = form;

  // The group is checked before anything is sent, and without one the user gets an alert instead.
  // After a successful save, `settle` receives the fields as they were when saving began; whatever
  // was typed during the request is not among them.
  async function save(): Promise<void> {
    if (!fields.parentCcg) {
      dispatch(UIActions.Actions.ShowAlert(centred("Please select a parent CCG")));
    } else if (await dispatch(HospitalManagementActions.Actions.SaveHospital({ ...fields, stored }))) settle(fields);
  }

  // Group ids become strings for the select field, so a chosen group is typed as "2", not 2. An
  // `external` that was never set shows as "No". Switching to "No" hides the email and description
  // but changes `external` alone: their values stay in the fields and are still there after
  // switching back. The `work` text has the same form as the one in SearchPanel, "hospital 2" for
  // id 2, so keep the two alike.
  return (
    <OrganisationEditor name={hospital.get("name")} work={`hospital ${fields.id}`} form={form} onSave={save}>
      <LabelledField label="Hospital name" required>
        {(id) => (
          <TextBox id={id} required value={fields.name} onChange={(event) => type({ name: event.target.value })} />
        )}
      </LabelledField>
      <SelectField
        label="Parent CCG"
        required
        options={ccgs.map(({ id, name }) => ({ value: String(id), label: name }))}
        value={fields.parentCcg}
        onChange={(parentCcg) => type({ parentCcg })}
      />
      <FieldGroup label="Enable other NHS provider">
        <Radio.Group
          options={YES_OR_NO}
          value={Boolean(fields.external)}
          onChange={({ target }) => type({ external: target.value })}
        />
      </FieldGroup>
      {fields.external && (
        <>
          <LabelledField label="Default referral email">
            {(id) => (
              <TextBox
                id={id}
                type="email"
                value={fields.externalEmail}
                onChange={(event) => type({ externalEmail: event.target.value })}
              />
            )}
          </LabelledField>
          <LabelledField label="Description (Other NHS provider)">
            {(id) => (
              <TextBox
                id={id}
                value={fields.externalDescription}
                onChange={(event) => type({ externalDescription: event.target.value })}
              />
            )}
          </LabelledField>
        </>
      )}
    </OrganisationEditor>
  );
}
