/*
 * Lets a user pick a regulator and, unless `regulatorOnly` is set, enter a registration number.
 * RegulatorSelect is only the list and shows what its parent passes; RegulatorSelections holds
 * both values and reports them together whenever one changes. The options are built once, when the
 * module loads.
 */
import { Select } from "antd";
import { type ReactElement, useState } from "react";
import { getRegulators, type Regulator } from "../../../utils/texts/regulators";
import classes from "./JobTitleSelections.module.css";
import { Labelled } from "./Labelled";
import { RegistrationNumber } from "./RegistrationNumber";

/** The abbreviation above the full name. */
export function renderRegulatorOption(regulator: Regulator) {
  const label = (
    <div className={classes.regulator}>
      <span>{regulator.value}</span>
      <small>{regulator.description}</small>
    </div>
  );
  // The key is what the select stores and reports. The whole regulator goes along, so that code
  // given the option can reach its other fields.
  return { value: regulator.key, label, regulator };
}

const REGULATORS = getRegulators().map(renderRegulatorOption);

type RegulatorSelectProps = { regulator: string; hideLabel?: boolean; onChange: (key: string) => void };

/**
 * The parent has to pass the chosen key back in, or the choice does not show. An empty string
 * becomes null, because the select would take "" for a value and leave out its placeholder. Once
 * closed it shows the bare key, such as GOC; the two-line label is for the open list.
 */
export function RegulatorSelect({ regulator, hideLabel, onChange }: RegulatorSelectProps): ReactElement {
  return (
    <Labelled label="Regulator" hideLabel={hideLabel}>
      {(naming) => (
        <Select
          {...naming}
          className={classes.select}
          placeholder="Select a regulator"
          options={REGULATORS}
          labelRender={({ value }) => value}
          value={regulator || null}
          onChange={onChange}
        />
      )}
    </Labelled>
  );
}

type RegulatorChange = {
  regulator: string;
  /** Absent where it is not asked for. */
  professionalId?: string;
};

type RegulatorSelectionsProps = {
  /** This and the next are read at the start only. */
  regulator?: string;
  professionalId?: string;
  /**
   * Leaves out the number's field, and the number from the report.
   */
  regulatorOnly?: boolean;
  hideLabel?: boolean;
  onChange: (change: RegulatorChange) => void;
};

/** Where somebody is registered, whatever they work as. */
export function RegulatorSelections({
  regulatorOnly,
  hideLabel,
  onChange,
  ...start
}: RegulatorSelectionsProps): ReactElement {
  // Copied into state once: props that change later are ignored. To start with another person, the
  // component has to be mounted anew, for example under another `key`.
  const [regulator, setRegulator] = useState(start.regulator ?? "");
  const [professionalId, setProfessionalId] = useState(start.professionalId ?? "");

  function chooseRegulator(key: string): void {
    setRegulator(key);
    // Uses `key` and not the state, which still holds the previous regulator until the next
    // render.
    onChange(regulatorOnly ? { regulator: key } : { regulator: key, professionalId });
  }

  function enterNumber(text: string): void {
    setProfessionalId(text);
    onChange({ regulator, professionalId: text });
  }

  return (
    <div className={classes.parts}>
      <RegulatorSelect regulator={regulator} hideLabel={hideLabel} onChange={chooseRegulator} />
      {!regulatorOnly && <RegistrationNumber professionalId={professionalId} onChange={enterNumber} />}
    </div>
  );
}
