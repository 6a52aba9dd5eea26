/*
 * Draws the editor of one practice and saves it. getEditingDataBySelectedItem turns the selected
 * record into flat form fields, which go to useTypedOver together with the practice's id; the
 * inputs read fields and report edits through type. Saving checks the fields with practiceFault,
 * sends what practiceBody builds, and settles the form once Save has succeeded. The logo goes its
 * own way: its upload and removal are dispatched at once, apart from the form's save.
 */
import { Radio } from "antd";
import type { ReactElement } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { MultilineTextBox } from "../../../common/components/controls/MultilineTextBox";
import { SelectField } from "../../../common/components/controls/SelectField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { OrganisationEditor } from "../../../common/components/people/OrganisationEditor";
import { PracticeLogo } from "../../../common/components/people/PracticeLogo";
import type { AdministeredPractice } from "../../../common/records/practices/PracticeRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { useTypedOver } from "../../../common/utils/typing/useTypedOver";
import { PracticeManagementActions } from "../../actions/PracticeManagementActions";
import {
  getEditingDataBySelectedItem,
  getPracticeType,
  ofType,
  type PracticeFields,
  practiceBody,
  practiceFault,
} from "../../utils/practiceForm";
import { GpSystemFields } from "./GpSystemFields";
import classes from "./PracticeConfigurationPanel.module.css";

const { RemovePracticeLogo, Save, UploadPracticeLogo } = PracticeManagementActions.Actions;

/**
 * These values are not stored as such: ofType turns them into the demo and testing flags, and
 * getPracticeType reads them back, with demo winning where both are set.
 */
const TYPES = [
  { value: "live", label: "Live" },
  { value: "demo", label: "Demo" },
  { value: "testing", label: "Testing" },
] as const;

/**
 * The label is also the stored value, so rewording an entry changes what is saved and no longer
 * matches records that hold the old text.
 */
const ORGANISATION_TYPES = [
  "Community optometry practice",
  "GP practice",
  "Minor Injury Unit",
  "MoD GP Service",
  "Ambulance Service",
  "Community Hospital",
  "Community Diagnostic Centre",
  "Pharmacy",
].map((value) => ({ value, label: value }));

/**
 * The names of the fields whose type is plainly string. Other names become never, which drops out
 * of the union: locality stays, while demo, a boolean, and username, which may be undefined, do
 * not. This is why the text boxes below can take a field's value without a fallback.
 */
type TextName = {
  [Name in keyof PracticeFields]: PracticeFields[Name] extends string ? Name : never;
}[keyof PracticeFields];

type PracticeConfigurationPanelProps = { selectedItem: Persistent<AdministeredPractice>; dispatch: Dispatch };

/** All that the system's administrators set of a practice. */
export function PracticeConfigurationPanel(props: PracticeConfigurationPanelProps): ReactElement {
  const { selectedItem: practice, dispatch } = props;
  const practiceId = practice.get("id");
  // The id tells whose edits are held. The record's fields are computed anew at each render, so a
  // field that nobody typed in follows the store.
  const form = useTypedOver(practiceId, getEditingDataBySelectedItem(practice));
  const { fields, stored, type, settle } = form;
  // A record without ccgs leaves the Parent CCG select with nothing to offer.
  const ccgs = practice.get("ccgs")?.toArray() ?? [];

  async function save(): Promise<void> {
    const fault = practiceFault(fields);
    // A fault is shown and nothing is sent. Otherwise stored goes along, the same kind of body
    // built from the record's own fields. After a falsy answer settle is not called, so what was
    // typed stays in the form as unsaved.
    if (fault) dispatch(UIActions.Actions.ShowAlert(fault));
    else if (await dispatch(Save({ ...practiceBody(fields), stored: practiceBody(stored) }))) settle(fields);
  }

  // Binds a text box to one field: the computed key makes a partial such as { locality:
  // "Northmoor" }. The required mark matters for name and odsCode, since practiceFault does not
  // look at them.
  const text = (name: TextName, label: string, required = false): ReactElement => (
    <LabelledField label={label} required={required}>
      {(id) => (
        <TextBox
          id={id}
          required={required}
          value={fields[name]}
          onChange={(event) => type({ [name]: event.target.value })}
        />
      )}
    </LabelledField>
  );
  // The CCG options carry their ids as text, 2 as "2", because parentCcg is text in the form, too;
  // a number would match no option. The address is kept untrimmed while it is typed, or a line
  // break at its end would vanish before the next line could be begun.
  return (
    <OrganisationEditor name={practice.get("name")} work={`practice ${practiceId}`} form={form} onSave={save}>
      {text("name", "Practice name", true)}
      <FieldGroup label="Practice type">
        <Radio.Group
          options={[...TYPES]}
          value={getPracticeType(fields)}
          onChange={({ target }) => type(ofType(target.value))}
        />
      </FieldGroup>
      <SelectField
        label="Organisation Type"
        required
        options={ORGANISATION_TYPES}
        value={fields.organisationType}
        onChange={(organisationType) => type({ organisationType })}
      />
      {text("odsCode", "ODS code", true)}
      <SelectField
        label="Parent CCG"
        required
        options={ccgs.map((ccg) => ({ value: String(ccg.get("id")), label: ccg.get("name") }))}
        value={fields.parentCcg}
        onChange={(parentCcg) => type({ parentCcg })}
      />
      <div className="wide">
        <LabelledField label="Address" required>
          {(id) => (
            <MultilineTextBox
              id={id}
              rows={5}
              required
              value={fields.address}
              // Blanks alone are no address.
              onChange={({ target }) => type({ address: target.value.trim() && target.value })}
            />
          )}
        </LabelledField>
      </div>
      {text("directDialNumber", "Direct dial number")}
      {text("reportEmailAddress", "Report destination email")}
      {text("contactEmail", "Contact email")}
      <FieldGroup label="Practice logo" className={classes.logo}>
        <PracticeLogo
          practice={practice}
          canWrite
          onUpload={(picture) => dispatch(UploadPracticeLogo({ practiceId, picture }))}
          onRemove={() => dispatch(RemovePracticeLogo({ practiceId }))}
        />
      </FieldGroup>
      {text("primaryCareNetwork", "Primary care network (PCN)")}
      {text("locality", "Locality")}
      <GpSystemFields fields={fields} onChange={type} />
    </OrganisationEditor>
  );
}
