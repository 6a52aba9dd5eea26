/*
 * Holds two groups of settings for a service: who it is and how to contact it, and how it works.
 * The fields take value and handler from settingsOf, with textOrNone for texts that may be left
 * blank. Intermediate services and working hours are handled apart, through actions of their own.
 */
import type { ReactElement } from "react";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { ServiceActions } from "../../../actions/ServiceActions";
import { ErocCode } from "../ErosCodeOptions";
import { RadioSetting } from "../settings/RadioSetting";
import { SelectSetting } from "../settings/SelectSetting";
import { SwitchSetting } from "../settings/SwitchSetting";
import { settingsOf } from "../settings/settingsOf";
import { TextSetting, textOrNone } from "../settings/TextSetting";
import type { TabProps } from "../tabs/tabs";
import classes from "./GeneralSettings.module.css";
import { IntermediateServices } from "./IntermediateServices";

const { ConfigureRoster } = ServiceActions.Actions;

const CARE_SETTINGS = [
  { value: "SecondaryCare", label: "Secondary Care" },
  { value: "NonSecondaryCare", label: "Non-Secondary Care (e.g. Community Service)" },
] as const;

/**
 * The option values are made strings, and the code is put in front of the label: a value of 100
 * labelled Cardiology would read "100 - Cardiology".
 */
const SERVICE_TYPES = ErocCode.map(({ value, label }) => ({ value: String(value), label: `${value} - ${label}` }));

/** Who the service is, and how it can be reached. */
export function ServiceDetails(props: TabProps): ReactElement {
  const setting = settingsOf(props);
  // Below, a falsy code is turned into null, so the select gets a single form of nothing chosen.
  // That value has to stay after the spread to replace the one from the setting.
  const erocCode = setting("erocCode");
  return (
    <>
      <IntermediateServices {...props} />
      <SelectSetting
        label="NHS England EROC Service type"
        hint="we use this standardised value in our reporting and analytics"
        options={SERVICE_TYPES}
        {...erocCode}
        value={erocCode.value || null}
      />
      <TextSetting label="Parent CCG" disabled value={props.selected.get("parentCcgName") || "N/A"} />
      <RadioSetting label="Setting" options={CARE_SETTINGS} {...setting("secondaryCareSetting")} />
      <TextSetting label="Contact number" {...setting("phoneNumber", textOrNone)} />
      <TextSetting label="Contact email" type="email" {...setting("contactEmail", textOrNone)} />
      <TextSetting label="Address" {...setting("address", textOrNone)} />
    </>
  );
}

/**
 * The codes that the reset links fill in. They are strings because SNOMED identifiers can run to
 * 18 digits, more than a JavaScript number holds exactly.
 */
const NEW_CASE = "371541002";
const COMPLETED_REPORT = "25741000000100";

/** How the service works, beyond how it is reached. */
export function ServicePreferences(props: TabProps): ReactElement {
  const setting = settingsOf(props);
  // Both are kept because they serve twice: spread into the field, and for its reset link. A reset
  // goes through the same onChange as typing, so it counts as an ordinary edit.
  const newCase = setting("snomedNewCase", textOrNone);
  const report = setting("snomedReport", textOrNone);
  return (
    <>
      <h3>Working Hours</h3>
      <TextLink onClick={() => props.dispatch(ConfigureRoster())}>Change Settings</TextLink>
      <h3>Display Settings</h3>
      <SwitchSetting label="Open by default" on="Open" off="Closed" {...setting("openByDefault")} />
      <h3>SNOMED Settings</h3>
      <p>SNOMED codes that are used to file patient records:</p>
      <div className={classes.pair}>
        <TextSetting label="New case" note={<Reset onReset={() => newCase.onChange(NEW_CASE)} />} {...newCase} />
        <TextSetting
          label="Completed Report"
          note={<Reset onReset={() => report.onChange(COMPLETED_REPORT)} />}
          {...report}
        />
      </div>
    </>
  );
}

/**
 * Knows nothing of the code it resets; the caller binds that in onReset, so one link serves both
 * fields.
 */
const Reset = ({ onReset }: { onReset: () => void }): ReactElement => <TextLink onClick={onReset}>(reset)</TextLink>;
