/*
 * Draws the choice of GP system and, below it, the inputs that the chosen system needs: four for
 * EMIS, one key for SystemOne, none otherwise. It holds no state: values come from the given
 * fields, and an edit goes back through onChange as a partial set of fields. Choosing a system
 * sends what onSystem returns, which sets the connection fields to null along with the new type,
 * so the inputs that appear after a switch start blank.
 */
import { Radio } from "antd";
import type { ReactElement } from "react";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { classNames } from "../../../common/utils/screen/styled";
import { storedSecret } from "../../../common/utils/typing/storedSecret";
import { onSystem, type PracticeFields } from "../../utils/practiceForm";
import classes from "./PracticeConfigurationPanel.module.css";

/**
 * The values are what the form holds and practiceBody sends as type. Null stands for no system and
 * makes practiceBody send null instead of JSON text.
 */
const SYSTEMS = [
  { value: "EMIS", label: "EMIS Web" },
  { value: "SystemOne", label: "SystmOne" },
  { value: "Disabled", label: "Disabled" },
  { value: null, label: "None" },
] as const;

type GpSystemFieldsProps = { fields: PracticeFields; onChange: (fields: Partial<PracticeFields>) => void };

/** How the practice's own records are reached. */
export function GpSystemFields({ fields, onChange }: GpSystemFieldsProps): ReactElement {
  // Null and undefined show as an empty box, which keeps the input controlled; the field itself
  // stays as it was until somebody types.
  const text = (name: "organisationId" | "serverAddress" | "username", label: string): ReactElement => (
    <LabelledField label={label}>
      {(id) => (
        <TextBox id={id} value={fields[name] ?? ""} onChange={(event) => onChange({ [name]: event.target.value })} />
      )}
    </LabelledField>
  );
  // storedSecret is spread before value and onChange, so these two win over props of the same
  // name.
  const secret = (name: "apiPassword" | "apiKey", label: string): ReactElement => (
    <LabelledField label={label}>
      {(id) => (
        <TextBox
          id={id}
          {...storedSecret}
          value={fields[name] ?? ""}
          onChange={(event) => onChange({ [name]: event.target.value })}
        />
      )}
    </LabelledField>
  );
  return (
    <>
      <div className={classNames("wide", classes.system)}>
        <FieldGroup label="System">
          <Radio.Group
            options={[...SYSTEMS]}
            value={fields.systemConfigType}
            onChange={({ target }) => onChange(onSystem(target.value))}
          />
        </FieldGroup>
      </div>
      {fields.systemConfigType === "EMIS" && (
        <>
          {text("organisationId", "Organisation ID")}
          {text("serverAddress", "Server address")}
          {text("username", "Username")}
          {secret("apiPassword", "API password")}
        </>
      )}
      {fields.systemConfigType === "SystemOne" && secret("apiKey", "API key")}
    </>
  );
}
