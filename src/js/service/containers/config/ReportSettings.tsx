/*
 * Draws the settings for reminders and for notices about cases. `settingsOf` turns the props into
 * a function that gives the value and the change handler of a named field, and most controls
 * simply have these spread into them. Some fields appear only once another setting calls for them:
 * the delays and the template with the text message reminder, the address with the shared mailbox,
 * the number of days with a reminder that is on.
 */
import type { ReactElement } from "react";
import { TextBox } from "../../../common/components/controls/TextBox";
import { ConfigurationField } from "./ConfigurationField";
import { SettingsGrid } from "./SettingsGrid";
import { NumberSetting } from "./settings/NumberSetting";
import { RadioSetting, YES_OR_NO } from "./settings/RadioSetting";
import classes from "./settings/settings.module.css";
import { settingsOf } from "./settings/settingsOf";
import { countOrNone, TextSetting } from "./settings/TextSetting";
import type { TabProps } from "./tabs/tabs";

/**
 * For a field that is stored as the words "true" and "false". `YES_OR_NO` is for fields that hold
 * real booleans, so the two cannot be swapped.
 */
const AS_TEXT = [
  { value: "true", label: "Yes" },
  { value: "false", label: "No" },
] as const;

/**
 * These values belong to e-mail alone. Push notifications have their own for the same labels, such
 * as "AllSpecialistsApp" beside "AllSpecialistsEmail", and know no shared mailbox.
 */
const MAILED = [
  { value: "AllSpecialistsEmail", label: "all specialists" },
  { value: "HospitalDepartmentEmail", label: "shared mailbox" },
  { value: "SpecialistsMayChooseOnEmail", label: "specialist may choose" },
  { value: "AllOnCallSpecialistsOnEmail", label: "all on call specialists" },
  { value: "", label: "no one" },
] as const;

const NOTIFIED = [
  { value: "AllSpecialistsApp", label: "all specialists" },
  { value: "SpecialistsMayChoose", label: "specialist may choose" },
  { value: "AllOnCallSpecialists", label: "all on call specialists" },
  { value: "", label: "no one" },
] as const;

/**
 * The answers are stored as words, since a boolean has no room for the third one.
 */
const TOLD_OF_REDIRECTS = [
  { value: "Yes", label: "Yes" },
  { value: "No", label: "No" },
  { value: "SpecialistsMayChoose", label: "Specialist may choose" },
] as const;

/** Of what the service reminds its specialists, and whom it tells about cases. */
export function ReportSettings(props: TabProps): ReactElement {
  const { selected } = props;
  const setting = settingsOf(props);
  // The value may be missing, a boolean or a word, as the control's `String(... ?? false)` allows
  // for: true and "true" both select "Yes", and a missing value selects "No". A change stores the
  // word.
  const shiftMail = setting("sendNewShiftNotification");
  // The e-mail and push settings are kept in variables because their values are needed apart from
  // the spread. In the controls below, `value` must come after the spread, or the fallback for a
  // missing value would be overwritten.
  const mail = setting("newCaseNotificationMethod");
  const push = setting("newCaseAppNotificationMethod");
  // Hiding a field does not clear it. Whoever turns the text message reminder off and on again
  // finds the former delays and template, and the mailbox address likewise outlasts another choice
  // of recipients.
  return (
    <SettingsGrid>
      <h3>Specialist reminders</h3>
      <RadioSetting
        label="Send case summary e-mail at the start of a shift"
        options={AS_TEXT}
        value={String(shiftMail.value ?? false) as "true" | "false"}
        onChange={shiftMail.onChange}
      />
      <RadioSetting
        label="Send text message to remind specialist to complete report"
        options={YES_OR_NO}
        {...setting("reportReminder")}
      />
      {selected.get("reportReminder") && (
        <>
          <ConfigurationField>
            <div className={classes.sentence}>
              Send first reminder after{" "}
              <Minutes
                label="Minutes until the first reminder"
                {...setting("reportReminderInitialDelay", countOrNone)}
              />{" "}
              minutes and every{" "}
              <Minutes label="Minutes between reminders" {...setting("reportReminderPeriod", countOrNone)} /> minutes
              there after.
            </div>
          </ConfigurationField>
          <TextSetting
            label="Reminder message template (use $ID as the case ID placeholder)"
            multiline
            {...setting("reportReminderTemplate")}
          />
        </>
      )}
      <h3>New dEvedude case notifications</h3>
      <RadioSetting label="Send e-mail notifications to" options={MAILED} {...mail} value={mail.value ?? ""} />
      {mail.value === "HospitalDepartmentEmail" && (
        <TextSetting label="Shared mailbox" type="email" {...setting("newCaseNotificationEmail")} />
      )}
      <RadioSetting label="Send push notifications to" options={NOTIFIED} {...push} value={push.value ?? ""} />
      <RadioSetting
        label="Send SMS for redirected/reassigned case to specified specialist?"
        options={TOLD_OF_REDIRECTS}
        {...setting("redirectCaseSmsNotificationMethod")}
      />
      <RadioSetting
        label="Send e-mail for redirected/reassigned case to specified specialist?"
        options={TOLD_OF_REDIRECTS}
        {...setting("redirectCaseEmailNotificationMethod")}
      />
      <DaysSetting label="Send reminders for new cases" {...setting("newCaseReleaseDay")} />
      <DaysSetting label="Send reminders for redirected cases" {...setting("redirectedCaseReleaseDay")} />
    </SettingsGrid>
  );
}

type CountProps = {
  label: string;
  value: number | null | undefined;
};

/**
 * Passes on the text as typed. Turning it into a number, or into null when the box is emptied, is
 * left to the handler, which is why both callers make theirs with `countOrNone`.
 */
function Minutes({ label, value, onChange }: CountProps & { onChange: (text: string) => void }): ReactElement {
  return (
    <TextBox
      className={classes.number}
      aria-label={label}
      type="number"
      min={0}
      value={value ?? ""}
      onChange={({ target }) => onChange(target.value)}
    />
  );
}

/**
 * It has to contain 1, the number that `DaysSetting` starts with when a reminder is switched on.
 */
const DAYS = [1, 2, 3, 4, 5, 6, 7];

/** After how many days somebody is reminded, if at all. */
function DaysSetting({
  label,
  value,
  onChange,
}: CountProps & { onChange: (days: number | null) => void }): ReactElement {
  // There is no separate field for on and off: a number of days means yes, and null, a missing
  // value or 0 means no. "Yes" stores 1, "No" stores null and so forgets the number: after 7, "No"
  // and "Yes" again, it stands at 1. The select is drawn only while there is a number to show.
  return (
    <>
      <RadioSetting
        label={label}
        options={YES_OR_NO}
        value={Boolean(value)}
        onChange={(isReminded) => onChange(isReminded ? 1 : null)}
      />
      {value ? (
        <NumberSetting
          label={label}
          hideLabel
          choices={DAYS}
          before="WithIn"
          after="days"
          value={value}
          onChange={onChange}
        />
      ) : null}
    </>
  );
}
